import {text} from '../resources/text';

/** On phones held sideways, in place of what needs the height. */
export const RotateDeviceNotice = () => (
  <div className="empty">
    <img src="/assets/images/RotateScreenIcon.svg" alt="RotateDevice" width="64" height="64" />
    <p>{text('fullChart.featureWorksInPortraitMode')}</p>
  </div>
);
