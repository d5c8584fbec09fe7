/*
 * Builds the pictures of the body that findings are entered on, as lists of records that tie
 * location ids and names to SVG paths. Named outlines are placed in a frame, turned into path
 * strings and used for the front and back figures, the enlarged front regions and the plain
 * silhouettes. Ids alone link a region to its enlargement: its childrenIds, the parentId of the
 * parts and the key in BODY_PART_ZOOM_SETS have to agree. The pictures are computed once, as the
 * module loads, so the helpers must stand before them.
 */
import {around, type Frame, joined, type Outline, pathOf, placed, type Side} from './outlines';

/** A part of the body that is drawn, or offered by its name. Its id is the location that findings carry. */
export interface BodyPartRecord {
  /**
   * Absent on mere outlines. Not unique within a picture: location 86 has two records in the back
   * figure, so an id alone cannot tell records apart.
   */
  readonly id?: number;
  readonly name: string;
  /** Absent: only its name is offered, beside the picture. */
  readonly path?: string;
  /** The region of the front that a part of an enlarged one belongs to. */
  readonly parentId?: number;
  /** Drawn for orientation. */
  readonly isDisabled?: true;
  readonly isZoomedPart?: true;
  /** It can be enlarged: its own parts are examined, never the region as a whole. */
  readonly hasZoom?: true;
  /** Itself and the parts of its enlarged pictures. */
  readonly childrenIds?: readonly number[];
}
/** Each is drawn over those before it. */
type Picture = readonly BodyPartRecord[];

/**
 * The middle of FIGURE_BOX: half of its width of 152.
 */
const FIGURE = {centre: 76};
const front = (name: string, side?: Side) => pathOf(placed(`front ${name}`, FIGURE, side));
const back = (name: string, side?: Side) => pathOf(placed(`back ${name}`, FIGURE, side));
/** The patient's right is seen on the left. */
const frontPair = (right: number, left: number, name: string, drawn: string): Picture => [
  {id: right, name: `Right ${name}`, path: front(drawn, 'left')},
  {id: left, name: `Left ${name}`, path: front(drawn, 'right')},
];
/** The patient has turned away. */
const backPair = (left: number, right: number, name: string, draw: (side: Side) => string): Picture => [
  {id: left, name: `Left ${name}`, path: draw('left')},
  {id: right, name: `Right ${name}`, path: draw('right')},
];
/**
 * Waits for the side, because backPair calls `draw` once for each. The dorsal hand passes its own
 * function instead, as it uses the front's outline.
 */
const backParts = (drawn: string) => (side: Side) => back(drawn, side);
/**
 * The region's own id comes first, so a finding stored at the region itself marks it as
 * documented, just like one at a part: the face gets [3, 32, 33, 34]. looksBy and regionOf both
 * search this list.
 */
const zoomable = (region: BodyPartRecord | undefined, ...childrenIds: readonly number[]): BodyPartRecord => ({
  ...(region as BodyPartRecord),
  hasZoom: true,
  childrenIds: [region?.id as number, ...childrenIds],
});
const [rightFoot, leftFoot] = frontPair(95, 96, 'Whole Foot', 'foot');
const [rightHand, leftHand] = frontPair(93, 94, 'Whole Hand', 'hand');

/**
 * The ids passed to zoomable must be parts of that region's enlarged pictures, in any order. For
 * the chest this covers both views, so 101, 102 and 106 from behind are listed, too. A tap on a
 * zoomable region offers to enlarge it instead of choosing it.
 */
export const BODY_FRONT_PARTS: Picture = [
  {id: 8, name: 'Pelvis/Genitourinary', path: front('pelvis')},
  zoomable({id: 19, name: 'Abdomen', path: front('abdomen')}, 16, 85, 15, 18, 17, 14),
  {id: 4, name: 'Neck', path: front('neck')},
  ...frontPair(68, 67, 'Shoulder', 'shoulder'),
  zoomable({id: 5, name: 'Chest/Lung', path: front('chest')}, 98, 90, 97, 91, 92, 105, 99, 100, 103, 104, 101, 102, 106),
  ...frontPair(38, 37, 'Upper Arm', 'upperArm'),
  ...frontPair(54, 53, 'Forearm', 'forearm'),
  ...frontPair(82, 81, 'Wrist', 'wrist'),
  zoomable({id: 3, name: 'Face', path: front('face')}, 32, 33, 34),
  {id: 2, name: 'Head', path: front('head')},
  ...frontPair(66, 65, 'Upper Leg', 'upperLeg'),
  ...frontPair(62, 61, 'Knee', 'knee'),
  ...frontPair(64, 63, 'Lower Leg', 'lowerLeg'),
  ...frontPair(36, 35, 'Ankle', 'ankle'),
  zoomable(rightFoot, 72, 76, 78, 80, 74, 50),
  zoomable(leftFoot, 71, 75, 77, 79, 73, 49),
  zoomable(rightHand, 70, 42, 44, 46, 58, 48),
  zoomable(leftHand, 69, 41, 43, 45, 57, 47),
];

/**
 * Nothing here can be enlarged. The head has the same id as in front, 2, so a finding there shows
 * on both figures. backPair takes the left id first, frontPair the right one: ids in the wrong
 * order would put findings on the opposite side.
 */
export const BODY_BACK_PARTS: Picture = [
  ...backPair(29, 31, 'Sacral Back', backParts('sacralSide')),
  {id: 2, name: 'Head', path: back('head')},
  ...backPair(51, 52, 'Planter Foot', backParts('sole')),
  ...backPair(55, 56, 'Dorsal Hand', side => front('hand', side)),
  {id: 24, name: 'Thoracic Back', path: back('thoracic')},
  {id: 84, name: 'General Back', path: back('general', 'left') + back('general', 'right')},
  {id: 30, name: 'Sacral Back', path: back('sacral')},
  ...backPair(26, 28, 'Lumbar Back', backParts('lumbarSide')),
  {id: 27, name: 'Lumbar Back', path: back('lumbar')},
  ...backPair(59, 60, 'Hip', backParts('hip')),
  ...backPair(39, 40, 'Elbow', backParts('elbow')),
  {id: 21, name: 'Cervical Back', path: back('cervical')},
  ...backPair(88, 89, 'Leg', backParts('leg')),
  // Two shapes of one location each: the elbow lies between them.
  {id: 86, name: 'Left Arm/Hand', path: back('upperArm', 'left')},
  {id: 86, name: 'Left Arm/Hand', path: back('forearm', 'left')},
  {id: 87, name: 'Right Arm/Hand', path: back('upperArm', 'right')},
  {id: 87, name: 'Right Arm/Hand', path: back('forearm', 'right')},
];
export const FIGURE_BOX = '0 0 152 411';
/** Narrow parts: a finger beside their edge means them, too. */
export const NARROW_PARTS: readonly (number | undefined)[] = [4, 82, 81, 36, 35, 24, 30, 27, 39, 40, 21];

/** The letters beside a figure: which of its sides is seen on the left, and which on the right. */
export const FRONT_SIDE_CHIPS = {firstChip: 'R', secondChip: 'L'};
export const BACK_SIDE_CHIPS = {firstChip: 'L', secondChip: 'R'};

export interface ChestLungMode {
  readonly id: number;
  readonly name: string;
}
export const CHEST_LUNG_MODES: readonly [front: ChestLungMode, back: ChestLungMode] = [
  {id: 1, name: 'Front'},
  {id: 2, name: 'Back'},
];
/** These show the chest from behind. */
export const POSTERIOR_CHEST: readonly number[] = [101, 102, 106];

const isZoomedPart = true;
/** The parts of a region that is enlarged, and what is drawn around them. */
const zoom = (parentId: number) => ({
  // Without a path the part is offered by name alone; several paths become one shape, as for both
  // eyes together.
  part: (id: number, name: string, ...path: readonly string[]): BodyPartRecord => ({
    id,
    name,
    parentId,
    isZoomedPart,
    ...(path.length ? {path: path.join('')} : {}),
  }),
  edge: (path: string): BodyPartRecord => ({name: 'outline', path, parentId, isZoomedPart}),
});
const outline = (path: string, name = 'outline'): BodyPartRecord => ({name, path, isZoomedPart});
/**
 * A real location shown for context: isDisabled makes `tapped` ignore it, and it stays out of the
 * region's childrenIds.
 */
const beside = (id: number, name: string, path: string): BodyPartRecord => ({id, name, path, isDisabled: true, isZoomedPart});
/** Draws the front, or what `set` names, in an enlarged picture. */
const enlarged = (frame: Frame) => {
  // A name with a space already says its set: 'parts eye' stays as it is, while 'chest' becomes
  // 'front chest'.
  const drawn = (name: string, side?: Side) => pathOf(placed(name.includes(' ') ? name : `front ${name}`, frame, side));
  const shoulders = [beside(68, 'Right Shoulder', drawn('shoulder', 'left')), beside(67, 'Left Shoulder', drawn('shoulder', 'right'))];
  // Takes bare names from the `parts` set, separated by spaces, where `drawn` needs the set before
  // the name.
  const edge = (names: string) => pathOf(...around(frame, 'parts', names));
  return {drawn, edge, shoulders, neck: beside(4, 'Neck', drawn('neck'))};
};

/**
 * The centre is half the width of the region's viewBox, 247 / 2 = 123.5; for chest and face it is
 * 299 / 2 = 149.5. Change frame and viewBox together.
 */
const belly = enlarged({centre: 123.5, top: 54, scale: 2.4});
const abdomen = zoom(19);
/**
 * The first record has no hasZoom, unlike the region on the figure, so from here `tapped` chooses
 * the abdomen as a whole. Neighbours and the outline precede the quadrants, which are therefore
 * drawn over them.
 */
export const ABDOMEN_ZOOM_PARTS: Picture = [
  abdomen.part(19, 'Abdomen (Generalized)'),
  beside(8, 'Pelvis/Genitourinary', belly.drawn('pelvis')),
  outline(belly.edge('upperQuadrant epigastric lowerQuadrant periumbilical')),
  belly.neck,
  ...belly.shoulders,
  beside(98, 'General Chest', belly.drawn('chest')),
  abdomen.part(16, 'Right Upper Quadrant', belly.drawn('parts upperQuadrant', 'left')),
  abdomen.part(85, 'Epigastric', belly.drawn('parts epigastric')),
  abdomen.part(15, 'Left Upper Quadrant', belly.drawn('parts upperQuadrant', 'right')),
  abdomen.part(18, 'Right Lower Quadrant', belly.drawn('parts lowerQuadrant', 'left')),
  abdomen.part(14, 'Periumbilical', belly.drawn('parts periumbilical')),
  abdomen.part(17, 'Left Lower Quadrant', belly.drawn('parts lowerQuadrant', 'right')),
];

/**
 * One frame for both views, so that front and back line up in the viewBox they share.
 */
const CHEST = {centre: 149.5, top: 54, scale: 2.7};
const trunk = enlarged(CHEST);
const chest = zoom(5);
export const ANTERIOR_CHEST_ZOOM_PARTS: Picture = [
  chest.part(98, 'General Chest'),
  chest.part(90, 'General Lung'),
  trunk.neck,
  ...trunk.shoulders,
  chest.edge(trunk.edge('chestMiddle lungsMiddle lung anterior lateral')),
  chest.part(105, 'Generalized Anterior Chest', trunk.drawn('parts chestMiddle')),
  chest.part(97, 'Bilateral Lung', trunk.drawn('parts lungsMiddle')),
  chest.part(91, 'Right Lung', trunk.drawn('parts lung', 'left')),
  chest.part(92, 'Left Lung', trunk.drawn('parts lung', 'right')),
  chest.part(99, 'Right Anterior Chest', trunk.drawn('parts anterior', 'left')),
  chest.part(100, 'Left Anterior Chest', trunk.drawn('parts anterior', 'right')),
  chest.part(103, 'Right Lateral Chest', trunk.drawn('parts lateral', 'left')),
  chest.part(104, 'Left Lateral Chest', trunk.drawn('parts lateral', 'right')),
];
const chestBack = [placed('back general', CHEST, 'left'), placed('back thoracic', CHEST), placed('back general', CHEST, 'right')];
/**
 * Relies on the order above, left to right as seen. The outline placed on the left becomes the
 * patient's right, the reverse of the back figure: arm 86 is drawn there with 'left' and below
 * with 'right'.
 */
const [rightBack = [], middleBack = [], leftBack = []] = chestBack;
/** As in front, the patient's right is on the left, so that no finding changes sides with the view. */
export const POSTERIOR_CHEST_ZOOM_PARTS: Picture = [
  outline(pathOf(...joined(chestBack)), 'Back Base'),
  chest.part(101, 'Right Posterior Chest', pathOf(rightBack)),
  chest.part(106, 'Generalized Posterior Chest', pathOf(middleBack)),
  chest.part(102, 'Left Posterior Chest', pathOf(leftBack)),
  beside(21, 'Cervical Back', trunk.drawn('back cervical')),
  beside(86, 'Left Arm/Hand', trunk.drawn('back upperArm', 'right')),
  beside(87, 'Right Arm/Hand', trunk.drawn('back upperArm', 'left')),
];

const looks = enlarged({centre: 149.5, scale: 4.4});
const face = zoom(3);
/**
 * Each eye is used twice: by itself and within the path of location 34, which thereby marks both
 * eyes under an id of its own.
 */
const eyes = [looks.drawn('parts eye', 'left'), looks.drawn('parts eye', 'right')] as const;
export const FACE_ZOOM_PARTS: Picture = [
  face.part(3, 'Face'),
  looks.neck,
  ...looks.shoulders,
  beside(98, 'General Chest', looks.drawn('chest')),
  face.edge(looks.drawn('face')),
  beside(2, 'Head', looks.drawn('head')),
  face.part(32, 'Right Eye', eyes[0]),
  face.part(33, 'Left Eye', eyes[1]),
  face.part(34, 'Bi Lateral Eye', looks.drawn('parts eyes'), ...eyes),
];

/** Hands and feet are drawn as left ones; `width` is that of the picture in which the right one is mirrored. */
const limb = (set: string, width: number, isLeft: boolean) => (name: string) =>
  placed(`${set} ${name}`, {centre: isLeft ? 0 : width}, isLeft ? 'right' : 'left');
type Parts = readonly (readonly [id: number, name: string, drawn: string])[];
/**
 * Puts together the picture of a hand or foot. `at` returns outlines, not path strings, because
 * `joined` works on outlines to make the edge around the parts. The whole limb comes first,
 * without a path, and its id becomes the parentId of the parts.
 */
function limbParts(
  whole: readonly [id: number, name: string],
  at: (name: string) => Outline,
  parts: Parts,
  context: Picture = [],
): Picture {
  const {part} = zoom(whole[0]);
  return [
    part(...whole),
    ...context,
    outline(pathOf(...joined(parts.map(([, , drawn]) => at(drawn))))),
    ...parts.map(([id, name, drawn]) => part(id, name, pathOf(at(drawn)))),
  ];
}
/**
 * The width 124 is that of the feet's viewBoxes. A right foot gets centre 124 and side 'left', a
 * left one centre 0 and side 'right'.
 */
const foot = (
  id: number,
  side: string,
  [big, second, third, fourth, small, dorsal]: readonly [number, number, number, number, number, number],
) =>
  limbParts([id, `${side} Whole Foot`], limb('foot', 124, side === 'Left'), [
    [big, `${side} Big Toe`, 'bigToe'],
    [second, `${side} 2nd Toe`, 'toe2'],
    [third, `${side} 3rd Toe`, 'toe3'],
    [fourth, `${side} 4th Toe`, 'toe4'],
    [small, `${side} Small Toe`, 'smallToe'],
    [dorsal, `${side} Dorsal Foot`, 'dorsal'],
  ]);
/**
 * Here the order decides which toe an id means: 74 stands second, so it becomes 'Right 2nd Toe'
 * and is drawn as toe2. In the region's childrenIds the order has no effect.
 */
export const RIGHT_FOOT_ZOOM_PARTS = foot(95, 'Right', [72, 74, 76, 78, 80, 50]);
export const LEFT_FOOT_ZOOM_PARTS = foot(96, 'Left', [71, 73, 75, 77, 79, 49]);

/**
 * The width of both hands' viewBoxes, so the two have to change together.
 */
const HAND = 191;
const rightHandAt = limb('hand', HAND, false);
const leftHandAt = limb('hand', HAND, true);
export const RIGHT_HAND_ZOOM_PARTS = limbParts(
  [93, 'Right Whole Hand'],
  rightHandAt,
  [
    [70, 'Right Thumb', 'thumb'],
    [42, 'Right Index', 'index'],
    [44, 'Right Middle', 'middle'],
    [46, 'Right Ring', 'ring'],
    [48, 'Right Pinky', 'pinky'],
    [58, 'Right Palm', 'palm'],
  ],
  [beside(82, 'Right Wrist', pathOf(rightHandAt('wrist')))],
);
export const LEFT_HAND_ZOOM_PARTS = limbParts(
  [94, 'Left Whole Hand'],
  leftHandAt,
  [
    [69, 'Left Thumb', 'thumb'],
    [41, 'Left Index Finger', 'index'],
    [43, 'Left Middle Finger', 'middle'],
    [45, 'Left Ring Finger', 'ring'],
    [47, 'Left Pinky Finger', 'pinky'],
    [57, 'Left Palm', 'palm'],
  ],
  [beside(81, 'Left Wrist', pathOf(leftHandAt('wrist')))],
);

interface Zoom {
  /** The chest has two views. */
  readonly svgData: readonly [Picture, Picture?];
  readonly attributes: {readonly viewBox: string};
}
/** The enlarged pictures of a region of the front, by its id. */
export const BODY_PART_ZOOM_SETS: Readonly<Record<number, Zoom>> = {
  5: {svgData: [ANTERIOR_CHEST_ZOOM_PARTS, POSTERIOR_CHEST_ZOOM_PARTS], attributes: {viewBox: '0 0 299 195'}},
  3: {svgData: [FACE_ZOOM_PARTS], attributes: {viewBox: '0 0 299 346'}},
  19: {svgData: [ABDOMEN_ZOOM_PARTS], attributes: {viewBox: '0 0 247 349'}},
  93: {svgData: [RIGHT_HAND_ZOOM_PARTS], attributes: {viewBox: '0 0 191 253'}},
  94: {svgData: [LEFT_HAND_ZOOM_PARTS], attributes: {viewBox: '0 0 191 253'}},
  95: {svgData: [RIGHT_FOOT_ZOOM_PARTS], attributes: {viewBox: '0 0 124 277'}},
  96: {svgData: [LEFT_FOOT_ZOOM_PARTS], attributes: {viewBox: '0 0 124 277'}},
};
/** The region of the front that shows a location. */
export const regionOf = (location: number) => BODY_FRONT_PARTS.find(({childrenIds}) => childrenIds?.includes(location));

export interface BodyOutline {
  readonly id: string;
  readonly label: 'FRONT' | 'BACK';
  readonly chips: readonly [left: string, right: string];
  readonly svgPath: string;
}
const FRONT = 'head face neck chest abdomen pelvis shoulder upperArm forearm wrist hand upperLeg knee lowerLeg ankle foot';
/**
 * The hand is taken from the front's outlines, as for the dorsal hand in the back figure.
 */
const BACK = 'head cervical thoracic general lumbar lumbarSide sacral sacralSide hip leg sole upperArm elbow forearm front/hand';
/**
 * With isBackOwn false the back view reuses the front's path and differs just in id, label and
 * letters. Inside, `front` and `back` are path strings that hide the helpers of the same names.
 */
function silhouettes(centre: number, kind: string, isBackOwn: boolean): readonly BodyOutline[] {
  const front = pathOf(...around({centre}, 'front', FRONT));
  const back = isBackOwn ? pathOf(...around({centre}, 'back', BACK)) : front;
  return [
    {id: `front-${kind}`, label: 'FRONT', chips: ['R', 'L'], svgPath: front},
    {id: `back-${kind}`, label: 'BACK', chips: ['L', 'R'], svgPath: back},
  ];
}
export const EXTERNAL_SKIN_OUTLINES = silhouettes(71.5, 'body', false);
export const GENERAL_EXTREMITIES_OUTLINES = silhouettes(70, 'extremities', true);
