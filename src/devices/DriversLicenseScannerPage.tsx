/*
 * Shows the camera's picture, waits for a licence code in it and then opens the import dialog. One
 * effect picks the source: sample data, a message that there is no camera, or `scan`, which opens
 * the camera and polls it. A code goes to `onUnduplicatedRead` before the dialog is drawn, because
 * the dialog takes its entries from the state. The effect's clean-up ends the polling and stops
 * the camera.
 */
import Flashlight from 'lucide-react/icons/flashlight';
import ZoomIn from 'lucide-react/icons/zoom-in';
import ZoomOut from 'lucide-react/icons/zoom-out';
import {useEffect, useRef, useState} from 'react';
import {PageTitle} from '../controls/PageTitle';
import {Spinner} from '../controls/Spinner';
import {BackButton} from '../controls/Toolbar';
import {type CodeScanner, device} from '../platform/device';
import {deviceLayout} from '../platform/deviceLayout';
import {Logger} from '../platform/logger';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {settings} from '../platform/settings';
import {useApp} from '../platform/useApp';
import {text} from '../resources/text';
import {DriversLicenseImportModal} from './DriversLicenseImportModal';
import './driversLicense.css';
import {onUnduplicatedRead, showLicense} from './driversLicense';
import {sampleLicense} from './licenseText';

/** Between two looks at the camera's picture, in milliseconds. */
const TICK = 200;

/** Looks at the camera until a code is read; gives what ends it. */
function scan(open: () => Promise<CodeScanner>, on: {opened: (scanner: CodeScanner) => void; read: (text: string) => void}): () => void {
  // Does nothing until a scanner is open, so leaving earlier only sets `isLeft`, and `run` stops
  // by that.
  let stop = () => {};
  let isLeft = false;
  const run = async () => {
    // React's check of effects leaves at once and comes again: a second camera would take the first one's place in the picture.
    await undefined;
    if (isLeft) return;
    const scanner = await open();
    // Left while the crew was asked whether the camera may be used
    if (isLeft) return scanner.stop();
    // Called later without its scanner, so a scanner's `stop` can't rely on `this`. After a code
    // was read it runs a second time when the effect is cleaned up.
    stop = scanner.stop;
    Logger.info('DriversLicenseScanner successfully initialized.');
    on.opened(scanner);
    while (!isLeft) {
      // Started before the read, so the time of reading counts towards the pause: after a read of
      // 50 ms the loop waits another 150, after one of 300 it looks again at once.
      const tick = new Promise(done => setTimeout(done, TICK));
      // A failed read is logged and the loop goes on with the next look.
      const code = await scanner.read().catch(error => Logger.error(`captureAndDecode() error: ${error}`));
      // The page may have been left while the read was under way; its code is dropped then.
      if (code && !isLeft) {
        scanner.stop();
        return on.read(code);
      }
      await tick;
    }
  };
  void run();
  return () => {
    isLeft = true;
    stop();
  };
}

/** Reads the code on the back of the patient's driving licence. */
export default function DriversLicenseScannerPage() {
  const app = useApp();
  const go = useGo();
  const video = useRef<HTMLVideoElement>(null);
  const [scanner, setScanner] = useState<CodeScanner>();
  const [problem, setProblem] = useState<string>();
  const [isRead, setRead] = useState(false);
  const [isLit, setLit] = useState(false);

  useEffect(() => {
    // Read once on opening, so both lines of the log name the same user and service.
    const {userId, serviceId} = app.state().user;
    const log = (done: string) => Logger.info(`DriversLicenseScanner ${done} by user: ${userId} in service: ${serviceId}`);
    log('opened');
    return () => log('closed');
  }, [app]);
  useEffect(() => {
    const {current} = video;
    const {scanCode} = device;
    if (settings.USE_MOCK_DATA) {
      showLicense(app, sampleLicense());
      setRead(true);
    } else if (!scanCode || !current) setProblem(text('dl.noCamera'));
    else {
      const open = () =>
        scanCode(current).catch(error => {
          Logger.info(`DriversLicenseScanner error initializing the plugin: ${error}`);
          setProblem(text('dl.cameraRefused'));
          // Never settles, so `run` stays at its `await` after a refusal: `opened` isn't called
          // and no polling starts, while the page shows the problem.
          return new Promise<never>(() => {});
        });
      const read = (code: string) => {
        onUnduplicatedRead(app, code);
        setRead(true);
      };
      // Hands the function that ends the scan to React, which calls it when the page goes.
      return scan(open, {opened: setScanner, read});
    }
    return undefined;
  }, [app]);

  // Replaces the scanner in the history, so that going back from the patient's page doesn't open
  // the camera again.
  const leave = () => go(deviceLayout().isTablet ? TabRoutes.PATIENT_INFO_ROUTE : TabRoutes.PATIENT_DEMOGRAPHICS, {replace: true});
  const zoom = (factor: number) => void scanner?.zoom?.(factor).catch(error => Logger.errorObj('Zoom', error));
  const light = () => {
    // `isLit` keeps its value of this render after `setLit`, so the button and the torch are given
    // the same new value.
    setLit(!isLit);
    scanner?.torch?.(!isLit).catch(error => Logger.errorObj('Torch', error));
  };
  return (
    <div className="page scanner" id="DriversLicenseScannerPage">
      <header>
        <div className="toolbar">
          <div>
            <BackButton label={text('common.buttons.Close')} onClick={leave} />
          </div>
          <PageTitle className="visually-hidden">Scan Driver's License</PageTitle>
          <div>
            <button type="button" className="icon-button" aria-label="Zoom in" disabled={!scanner?.zoom} onClick={() => zoom(2.5)}>
              <ZoomIn className="icon" />
            </button>
            <button type="button" className="icon-button" aria-label="Zoom out" disabled={!scanner?.zoom} onClick={() => zoom(1)}>
              <ZoomOut className="icon" />
            </button>
            <button
              type="button"
              className="icon-button"
              aria-label="Torch"
              aria-pressed={isLit}
              disabled={!scanner?.torch}
              onClick={light}
            >
              <Flashlight className="icon" />
            </button>
          </div>
        </div>
      </header>
      <main>
        <video ref={video} muted playsInline />
        <div className="frame" />
        <div>
          <p>{text('dl.ScanBarcodeOnBackOfTheLicense')}</p>
          {problem && <p role="alert">{problem}</p>}
        </div>
        {!scanner && !problem && !isRead && <Spinner label="Opening the camera" />}
      </main>
      {isRead && <DriversLicenseImportModal onSaved={leave} onCancel={() => go(TabRoutes.ATTACHMENT_TAB, {replace: true})} />}
    </div>
  );
}
