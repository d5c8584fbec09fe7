import {blobToDataUrl} from '../blobToDataUrl';
import type {Photo} from '.';

/** Each edit writes the whole report: print of nine points stays readable, and a page takes less than a megabyte. */
export const PHOTO = {side: 2048, quality: 70};

/** A picture file as reports hold it: upright and no larger than needed. Fails when it can't be read. */
export async function smallPhoto(file: Blob): Promise<Photo> {
  const image = new Image();
  try {
    // Not `decode()`: the canvas would decode it once more.
    await new Promise((done, failed) => {
      image.onload = done;
      image.onerror = () => failed(new Error('The picture cannot be read'));
      image.src = URL.createObjectURL(file);
    });
    const {naturalWidth, naturalHeight} = image;
    const scale = Math.min(1, PHOTO.side / Math.max(naturalWidth, naturalHeight));
    const canvas = Object.assign(document.createElement('canvas'), {
      width: Math.round(naturalWidth * scale),
      height: Math.round(naturalHeight * scale),
    });
    const context = canvas.getContext('2d');
    if (!context) throw new Error('No memory for the picture');
    context.imageSmoothingQuality = 'high';
    // What was transparent would turn black.
    context.fillStyle = 'white';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(image, 0, 0, canvas.width, canvas.height);
    const blob = await new Promise<Blob | null>(done => canvas.toBlob(done, 'image/jpeg', PHOTO.quality / 100));
    if (!blob) throw new Error('No memory for the picture');
    const url = await blobToDataUrl(blob);
    return {base64String: url.slice(url.indexOf(',') + 1), format: 'jpeg'};
  } finally {
    URL.revokeObjectURL(image.src);
  }
}
