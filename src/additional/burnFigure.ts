/*
 * Builds one SVG outline for each burn region by joining named parts of the drawn body, and finds
 * the point where its degree is written. The shapes are computed once, when the module loads,
 * under the same keys as the regions and their colours in the state.
 */
import {around, pathOf, type Side} from './outlines';

export const BURN_FIGURE_BOX = '0 0 141 412';
/** A region as it is drawn, with its middle, where its degree stands. */
interface BurnShape {
  readonly path: string;
  readonly x: number;
  readonly y: number;
}
const shape = (set: string, parts: string, side?: Side): BurnShape => {
  // The centre 70.5 is half the box's width of 141. Without a side no filter is passed on, as for
  // the head.
  const outlines = around({centre: 70.5}, set, parts, side && [side]);
  // The middle of the extent, not the average of the points: 10, 20 and 60 give 35, not 30.
  const middle = (along: 'x' | 'y') => {
    const places = outlines.flat().map(point => point[along]);
    return (Math.min(...places) + Math.max(...places)) / 2;
  };
  return {path: pathOf(...outlines), x: middle('x'), y: middle('y')};
};
/**
 * The patient's left arm is drawn on the 'right' from the front, but on the 'left' from behind.
 */
const arm = 'shoulder upperArm forearm wrist hand';
const leg = 'upperLeg knee lowerLeg ankle foot';
const armBehind = 'upperArm elbow forearm front/hand';
const legBehind = 'hip leg sole';

/** Each joins several parts of the drawn body. */
export const BURN_SHAPES: Readonly<Record<string, BurnShape>> = {
  AdultFHead: shape('front', 'head face neck'),
  AdultFChestLung: shape('front', 'chest'),
  AdultFPelvis: shape('front', 'abdomen pelvis'),
  AdultFArmL: shape('front', arm, 'right'),
  AdultFArmR: shape('front', arm, 'left'),
  AdultFLegL: shape('front', leg, 'right'),
  AdultFLegR: shape('front', leg, 'left'),
  AdultFGenitalia: shape('front', 'genitalia'),
  AdultBHead: shape('back', 'head cervical'),
  AdultBPelvis: shape('back', 'sacral sacralSide'),
  AdultBBack: shape('back', 'thoracic general lumbar lumbarSide'),
  AdultBArmL: shape('back', armBehind, 'left'),
  AdultBArmR: shape('back', armBehind, 'right'),
  AdultBLegL: shape('back', legBehind, 'left'),
  AdultBLegR: shape('back', legBehind, 'right'),
};
