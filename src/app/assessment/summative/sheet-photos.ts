import { DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { CameraService } from '../../core/device/camera.service';
import { FilesService } from '../../core/device/files.service';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { Code, sameCode } from '../../core/http/envelope';
import { oneAtATime } from '../../core/session/one-at-a-time';
import { AppEnvironment } from '../../core/settings/app-environment';
import { PICTURES, refusalOf } from '../../core/ui/file-rule';
import { ApiService } from '../framework/api.service';
import { fileOf, photoOf, SheetPhoto, SheetPlace } from './sheet-photo';

export interface ReadPhoto {
  photo: SheetPhoto;
  text: string;
}

const FILE_RULE = {
  limit: 4_000_000,
  tooLarge: 'File Can`t uploaded because Image size should not exceed 4MB',
  types: PICTURES,
  wrongType: 'Only jpg and png allowd',
};

/** What is said of a photo that gets no further, with the offer to keep it. */
const OFFLINE = {
  header: 'Alert : You are in offline',
  message: 'Do you wants to store the data in local database and sync when the internet is came ?',
};
const NOT_READ = { header: 'The photo could not be read', message: 'Do you want to keep it on this device for later?' };
const NOT_UPLOADED = {
  header: 'Error in Uploading File please try again',
  message: 'Do you want to keep the photo on this device for later?',
};

/**
 * The photos of answer sheets on their way: read as soon as there is network, then at hand one after the other. What is
 * kept on the device stays there until the page is done with it. Made in a page's field.
 */
export class SheetPhotos {
  private readonly apiService = inject(ApiService);
  private readonly uploadService = inject(UploadService);
  private readonly alertService = inject(AlertService);
  private readonly alertCtrl = inject(AlertController);
  private readonly network = inject(NetworkService);
  private readonly camera = inject(CameraService);
  private readonly files = inject(FilesService);
  private readonly environment = inject(AppEnvironment);
  private readonly page = inject(DestroyRef);

  /** Those that were read and are not done with, in the order in which they came. */
  readonly read = signal<ReadPhoto[]>([]);
  /** How many wait on the device to be read. */
  readonly stored = signal(0);

  constructor(private readonly place: () => SheetPlace) {
    let before = this.network.isOnline();
    effect(() => {
      const isOnline = this.network.isOnline();
      if (isOnline !== before) untracked(() => this.networkChanged(isOnline));
      before = isOnline;
    });
  }

  /** Reads what waits on the device for this window, class and section. */
  readonly loadImages = oneAtATime(async () => {
    const photos = await this.waiting();
    if (!this.network.isOnline()) {
      this.alertService.warning('Please check your Internet connection');
      return;
    }
    let failed = false;
    for (const photo of photos) {
      if (this.page.destroyed) return;
      if (!(await this.recognize(photo))) failed = true;
    }
    if (failed) this.alertService.refused(undefined, NOT_READ.header);
  });

  readonly openCameraOn = async () => this.take(await this.camera.takePhoto());
  readonly onSelectFile = async () => this.take(await this.files.choose(PICTURES.map((type) => `.${type}`).join()));

  /** For a photo that isn't clear. */
  async reTake(unclear: ReadPhoto) {
    const alert = await this.alertCtrl.create({
      header: 'Retake',
      message: 'Please retake image is not clear',
      buttons: [{ text: 'Okay', role: 'okay' }],
      backdropDismiss: false,
    });
    await alert.present();
    if ((await alert.onDidDismiss()).role !== 'okay') return;
    const photo = await this.camera.takePhoto();
    if (photo) {
      await this.drop(unclear);
      await this.take(photo);
      return;
    }
    // Without a new photo the old one stays on the device, if it is there.
    this.setAside(unclear);
    await this.waiting();
  }

  /** Brings the photo into the storage, once. False when that failed: it is said, and the photo can be kept. */
  async upload(photo: SheetPhoto): Promise<boolean> {
    const isOnline = this.network.isOnline();
    if (!photo.key && isOnline) {
      const { bucketName: bucket, expiry } = photo;
      photo.key = (await this.uploadService.upload(await fileOf(photo), { bucket, expiry })) ?? undefined;
    }
    if (!photo.key) await this.offerToKeep(photo, isOnline ? NOT_UPLOADED : OFFLINE);
    return !!photo.key;
  }

  /** Done with: the photo leaves the device too. */
  async drop(done: ReadPhoto) {
    this.setAside(done);
    if (done.photo.id !== undefined) await this.apiService.deleteItem(done.photo.id);
  }

  private setAside({ photo }: ReadPhoto) {
    this.read.update((read) => read.filter((own) => own.photo !== photo));
  }

  private async take(file: File | undefined) {
    if (!file) return;
    const refusal = refusalOf(file, FILE_RULE);
    if (refusal) {
      if (refusal === FILE_RULE.wrongType) this.alertService.warning(refusal);
      else this.alertService.error(refusal);
      return;
    }
    const photo = await photoOf(file, this.place(), this.environment.uploadsBucket);
    if (!this.network.isOnline()) await this.offerToKeep(photo, OFFLINE);
    else if (!(await this.recognize(photo))) await this.offerToKeep(photo, NOT_READ);
  }

  /** False when nobody could read it. On a photo that isn't clear there may be no text at all. */
  private async recognize(photo: SheetPhoto): Promise<boolean> {
    const answer = await this.apiService.recognizeText(photo.imageData);
    const response = answer?.responses?.[0];
    if (!response || response.error) return false;
    this.read.update((read) => [...read, { photo, text: response.textAnnotations?.[0]?.description ?? '' }]);
    if (photo.id !== undefined) this.stored.update((count) => count - 1);
    return true;
  }

  private async offerToKeep(photo: SheetPhoto, { header, message }: { header: string; message: string }) {
    if (photo.id !== undefined) {
      this.alertService.refused(undefined, header);
      return;
    }
    if (!(await this.alertService.confirm(header, message))) return;
    try {
      photo.id = await this.apiService.addItem(photo);
      this.alertService.warning('Image stored in local database.');
    } catch (error) {
      console.error('The photo could not be stored', error);
      this.alertService.error('The photo could not be stored on this device. Please free some space');
    }
    await this.waiting();
  }

  /** What the device has of this place and the page not yet. */
  private async waiting(): Promise<SheetPhoto[]> {
    const all = await this.apiService.getAllItems<SheetPhoto>().catch((error: Error) => {
      this.alertService.error(error.message);
      return [];
    });
    const place = Object.entries(this.place()) as [keyof SheetPlace, Code][];
    const isOwn = (photo: SheetPhoto) => place.every(([name, value]) => sameCode(photo[name], value));
    const isRead = ({ id }: SheetPhoto) => this.read().some(({ photo }) => photo.id === id);
    const photos = all.filter((photo) => isOwn(photo) && !isRead(photo));
    this.stored.set(photos.length);
    return photos;
  }

  private networkChanged(isOnline: boolean) {
    if (!isOnline) {
      this.alertService.warning('You are in offline.');
      return;
    }
    this.alertService.success('Network status changed to online');
    this.loadImages();
  }
}
