import {prepareZXingModule, readBarcodes} from 'zxing-wasm/reader';
import wasmLocation from 'zxing-wasm/reader/zxing_reader.wasm?url';
import type {CodeScanner} from '.';

/** What cameras of phones can do beside what the platform's types name. */
interface CameraAbilities {
  readonly zoom?: {readonly min: number; readonly max: number};
  readonly torch?: boolean;
}
const change = (track: MediaStreamTrack, wanted: {readonly zoom: number} | {readonly torch: boolean}) =>
  track.applyConstraints({advanced: [wanted as MediaTrackConstraintSet]});

/** A code is held a little askew, and read up to some three degrees: each frame is turned by the next of these. */
const TURNS = [0, 4, -4, 8, -8].map(degrees => (degrees * Math.PI) / 180);

/** Shows the camera in `video` and looks for the code on the back of a licence. */
export async function openCodeScanner(video: HTMLVideoElement): Promise<CodeScanner> {
  // Else it would be fetched from a foreign server.
  const decoder = prepareZXingModule({overrides: {locateFile: () => wasmLocation}, fireImmediately: true});
  const stream = await navigator.mediaDevices.getUserMedia({
    video: {facingMode: 'environment', width: {ideal: 1280}, height: {ideal: 720}},
  });
  const stop = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  try {
    await decoder;
    video.srcObject = stream;
    // A muted video left to start by itself does so only once the browser has seen it on the screen, and may stay black.
    // One whose page was left meanwhile might never start, and keep the camera open.
    if (video.isConnected) await video.play();
  } catch (error) {
    stop();
    throw error;
  }
  const [track] = stream.getVideoTracks();
  const {zoom, torch} = (track?.getCapabilities?.() ?? {}) as CameraAbilities;
  const canvas = document.createElement('canvas');
  const context = canvas.getContext('2d', {willReadFrequently: true});
  let frame = 0;
  return {
    stop,
    ...(track && zoom && {zoom: (factor: number) => change(track, {zoom: Math.min(zoom.max, Math.max(zoom.min, factor))})}),
    ...(track && torch && {torch: (on: boolean) => change(track, {torch: on})}),
    read: async () => {
      const {videoWidth: width, videoHeight: height} = video;
      if (!width || !context) return undefined;
      if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, {width, height});
      context.setTransform(1, 0, 0, 1, width / 2, height / 2);
      context.rotate(TURNS[frame++ % TURNS.length] ?? 0);
      context.drawImage(video, -width / 2, -height / 2);
      const [code] = await readBarcodes(context.getImageData(0, 0, width, height), {
        formats: ['PDF417'],
        textMode: 'Plain',
        maxNumberOfSymbols: 1,
      });
      return code?.text || undefined;
    },
  };
}
