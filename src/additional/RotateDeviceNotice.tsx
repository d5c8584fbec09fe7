import {text} from '../resources/text';

/** Nobody turns a laptop, however low its window is or becomes when the crew enlarges the page. */
export const canBeTurned = () => matchMedia('(pointer: coarse)').matches;

/** On phones held sideways, in place of what needs the height. */
export const RotateDeviceNotice = () => (
  <div className="empty">
    <img src="/assets/images/RotateScreenIcon.svg" alt="RotateDevice" width="64" height="64" />
    <p>{text('fullChart.featureWorksInPortraitMode')}</p>
  </div>
);
