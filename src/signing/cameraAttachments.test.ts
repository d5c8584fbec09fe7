/*
 * Tests how photos are taken, saved and deleted against a chart of the test crew, with the camera
 * replaced by a spy. photographing() opens the chart and returns helpers that take a picture, save
 * it and read the names back from the stored report. The cases cover the limit and numbering, a
 * full device, a chart that is gone, and pictures that come late or not at all.
 */
import {expect, test, vi} from 'vitest';
import {charting, SERVICE, saved, stored, storedPatient} from '../../test/crew';
import {ServiceDatabase} from '../platform/database';
import {device, type Photo} from '../platform/device';
import {PcrStore} from '../platform/pcrStore';
import {createChart} from '../report/engine/pcrDocument';
import {vitals} from '../report/vitals';
import {cameraAttachments, deletePhoto, dropPhoto, type FileAttachment, savePhoto, takePicture} from './cameraAttachments';

async function photographing() {
  const {dispatch: put, getState: state, pcrId} = await charting();
  const app = {put, state};
  const take = async (base64String: string) => {
    // Mocked for one call, so each take gets its own picture.
    vi.spyOn(device, 'takePhoto').mockResolvedValueOnce({base64String, format: 'jpeg'});
    await takePicture(app);
  };
  const add = async (base64String: string) => {
    await take(base64String);
    return savePhoto(app);
  };
  const names = async () => {
    const report = await stored(pcrId);
    return (report?._fileAttachments as FileAttachment[] | undefined)?.map(({name}) => name);
  };
  // A function, because the state is replaced on every change and a value taken here would go
  // stale.
  return {app, put, state, pcrId, take, add, names, now: () => state().cameraAttachments};
}

test('five photos and no more; one that is deleted makes room, and its number comes again', async () => {
  const {app, put, state, pcrId, take, add, names, now} = await photographing();
  expect(now().disableCameraButton).toBe(false);
  await add('one');
  await take('card');
  put(cameraAttachments.do.SET_NAME('Plan card'));
  put(cameraAttachments.do.SET_CATEGORY({id: 2, name: 'Insurance Card'}));
  // Save pressed twice for one picture: the call that comes second finds its id among the stored
  // photos and leaves the list alone, so both give true and 'card' is stored once.
  expect(await Promise.all([savePhoto(app), savePhoto(app)])).toEqual([true, true]);
  expect(now()).toMatchObject({image: null, name: '', category: null});
  for (const data of ['two', 'three', 'four']) await add(data);
  expect(now().disableCameraButton).toBe(true);
  // Refused at the limit, but 'six' goes on waiting as the image, which is why a bare savePhoto is
  // enough once there is room.
  expect(await add('six')).toBe(false);
  expect([state().alert.message, now().image?.base64String]).toEqual(['The chart has 5 photos already.', 'six']);
  const last = now().cameraAttachments.at(-1);
  if (last) await deletePhoto(app, last);
  // The highest index left is 3, so the picture becomes Photo4 again. 'Plan card' has no index and
  // counts as 0, which is why Photo2 follows it in the list.
  expect(await savePhoto(app)).toBe(true);
  expect(await names()).toEqual(['Photo1.jpeg', 'Plan card.jpeg', 'Photo2.jpeg', 'Photo3.jpeg', 'Photo4.jpeg']);
  expect((await stored(pcrId))?._fileAttachments).toMatchObject({
    1: {data: 'card', fileExtension: 'jpeg', category: {id: 2, name: 'Insurance Card'}},
    4: {data: 'six', index: 4},
  });
});

test('a device too full for a photo still stores vitals, and the photo waits with its name', async () => {
  const {app, put, state, pcrId, take, now} = await photographing();
  // Taken before the spy replaces it, so that the mock can still call the real method with its own
  // this.
  const {change} = ServiceDatabase.prototype;
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockImplementation(function (this: ServiceDatabase, key, table, write) {
    return change.call(this, key, table, record => {
      const changed = write(record as never);
      // The photo of 200,000 characters pushes its record over this size, while the record with
      // the vitals stays under it.
      if (JSON.stringify(changed).length > 100_000) throw new Error('QuotaExceededError');
      return changed as object;
    });
  });
  await take('x'.repeat(200_000));
  put(cameraAttachments.do.SET_NAME('Stairs'));
  expect(await savePhoto(app)).toBe(false);
  expect([state().alert.header, now().image?.base64String.length, now().name]).toEqual(['Not saved', 200_000, 'Stairs']);
  put(vitals.do.SET_HEART_RATE('72'));
  put(vitals.do.VITALS_ACTION_SAVE());
  await saved();
  full.mockRestore();
  expect(await storedPatient(pcrId)).toMatchObject({patientVitals: [{heartRate: '72'}]});
});

test('a picture whose page was left during its save comes back when it cannot be stored, with the reason', async () => {
  const {app, put, state, pcrId, take, now} = await photographing();
  await take('card');
  put(cameraAttachments.do.SET_NAME('Plan card'));
  // The chart stays open in the state while its stored document is gone, so changePCR finds
  // nothing to change.
  await new PcrStore(SERVICE).deletePcrDoc(pcrId);
  const saving = savePhoto(app);
  // Runs while the save is pending. savePhoto read the picture and its details before its first
  // await and can therefore put them back.
  dropPhoto(app);
  expect([await saving, now().image?.base64String, now().name]).toEqual([false, 'card', 'Plan card']);
  expect(state().alert.message).toContain('uploaded or deleted');
});

test('a picture that is ready only after its chart was left is dropped; one that cannot be read is told', async () => {
  const {app, state, now} = await photographing();
  // Will hold the resolver of the camera's promise, so that the test decides when the picture
  // arrives.
  let ready = (_: Photo) => {};
  vi.spyOn(device, 'takePhoto').mockReturnValueOnce(
    new Promise(done => {
      ready = done;
    }),
  );
  const taken = takePicture(app);
  // Opens another report, so the id that takePicture remembered no longer matches and the picture
  // is not put into the state.
  createChart(app);
  await saved();
  ready({base64String: 'late', format: 'jpeg'});
  expect([await taken, now().image]).toEqual([false, null]);
  vi.spyOn(device, 'takePhoto').mockRejectedValueOnce(new Error('EncodingError'));
  expect(await takePicture(app)).toBe(false);
  expect(state().alert.message).toBe('The picture could not be taken or read. Please try again.');
});
