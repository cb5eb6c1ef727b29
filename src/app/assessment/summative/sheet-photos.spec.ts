/*
 * Checks what SheetPhotos does with photos kept on the device when the page stands for one place.
 * An array behind a fake ApiService plays the device, so a deletion would show in it, and the
 * camera, the alerts and the network are replaced too. The array has to be filled before
 * loadImages is called.
 */
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { testEnvironment } from '../../../testing/environment';
import { CameraService } from '../../core/device/camera.service';
import { FilesService } from '../../core/device/files.service';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { ApiService } from '../framework/api.service';
import { SheetPhoto } from './sheet-photo';
import { SheetPhotos } from './sheet-photos';

const PLACE = { udise_code: 330, asses_id: 9, class_studying_id: 3, class_section: 'A' };

describe('Photos of answer sheets', () => {
  // `more` comes last and can move a photo to another place; the cast covers the fields left out.
  const kept = (id: number, more = {}) => ({ id, imageData: `photo ${id}`, ...PLACE, ...more }) as SheetPhoto;
  let device: SheetPhoto[];
  let photos: SheetPhotos;

  beforeEach(() => {
    // Stands for a dialog that is closed with "okay" at once.
    const alert = { present: async () => undefined, onDidDismiss: async () => ({ role: 'okay' }) };
    const apiService = {
      getAllItems: async () => device,
      deleteItem: async (id: number) => (device = device.filter((photo) => photo.id !== id)),
      recognizeText: async () => ({ responses: [{}] }),
    };
    TestBed.configureTestingModule({
      providers: [
        testEnvironment,
        { provide: ApiService, useValue: apiService },
        { provide: AlertController, useValue: { create: async () => alert } },
        { provide: CameraService, useValue: { takePhoto: async () => undefined } },
        { provide: NetworkService, useValue: { isOnline: () => true } },
        ...[AlertService, FilesService, UploadService].map((provide) => ({ provide, useValue: {} })),
      ],
    });
    // `new` alone gives no injection context, which `inject` needs to find the fakes above.
    photos = TestBed.runInInjectionContext(() => new SheetPhotos(() => PLACE));
  });

  it('stay on the device when no better one was taken, and those of other places are left alone', async () => {
    // Only photo 1 matches PLACE: photo 2 differs in the school, photo 3 in the section.
    device = [kept(1), kept(2, { udise_code: 331 }), kept(3, { class_section: 'B' })];
    await photos.loadImages();
    expect(photos.read().map(({ photo }) => photo.id)).toEqual([1]);
    // The fake camera returns no photo. The page is empty afterwards, yet photo 1 still counts as
    // stored and the device keeps all three.
    await photos.reTake(photos.read()[0]);
    expect(photos.read()).toEqual([]);
    expect(photos.stored()).toBe(1);
    expect(device).toHaveLength(3);
  });
});
