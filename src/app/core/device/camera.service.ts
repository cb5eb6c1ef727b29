import { inject, Injectable } from '@angular/core';
import { Camera } from '@capacitor/camera';
import { Capacitor } from '@capacitor/core';
import { AlertService } from '../feedback/alert.service';
import { ofSession } from '../session/of-session';

export interface PhotoSize {
  /** In pixels; the photo fits into it. */
  width: number;
  height: number;
  /** Up to 100. */
  quality: number;
}

/** Small enough for a slow network, and still sharp enough to read a page of handwriting. */
const READABLE: PhotoSize = { width: 1600, height: 1600, quality: 70 };

const REFUSED = 'OS-PLUG-CAMR-0003';
const CANCELLED = ['OS-PLUG-CAMR-0006', 'OS-PLUG-CAMR-0013'];

@Injectable({ providedIn: 'root' })
export class CameraService {
  private readonly alertService = inject(AlertService);
  /** Ends the call that waits. */
  private overtake?: (reason: { code: string }) => void;

  /**
   * A JPEG photo, which the user of a phone may be asked to crop. Undefined when there is none: the user gave up, or the
   * camera failed, which is said. The camera answers only its latest call: the one before counts as cancelled.
   */
  async takePhoto({ crop = false, size = READABLE } = {}): Promise<File | undefined> {
    const isPhone = Capacitor.isNativePlatform();
    this.overtake?.({ code: CANCELLED[0] });
    const overtaken = new Promise<never>((_, reject) => (this.overtake = reject));
    try {
      const taken = Camera.takePhoto({
        quality: size.quality,
        targetWidth: size.width,
        targetHeight: size.height,
        editable: crop ? 'in-app' : 'no',
        webUseInput: true,
      });
      const { webPath } = await ofSession(Promise.race([taken, overtaken]));
      const photo = await (await fetch(webPath!)).blob();
      const content = isPhone ? photo : await smaller(photo, size);
      return new File([content], `${Date.now()}.jpg`, { type: 'image/jpeg' });
    } catch (error) {
      // A browser has no other failure than a dialog that was closed.
      if (isPhone) this.explain((error as { code?: string }).code ?? '');
      return undefined;
    }
  }

  private explain(code: string) {
    if (code === REFUSED) this.alertService.alertToTurnOnPermission('Camera', 'Camera');
    else if (!CANCELLED.includes(code)) this.alertService.error('There is some error');
  }
}

/** A photo as the camera gives it; a phone's plugin does that itself. A picture that can't be read stays as it is. */
export async function smaller(photo: Blob, { width, height, quality } = READABLE): Promise<Blob> {
  const picture = await createImageBitmap(photo).catch(() => undefined);
  if (!picture) return photo;
  const scale = Math.min(1, width / picture.width, height / picture.height);
  const canvas = new OffscreenCanvas(picture.width * scale, picture.height * scale);
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas.convertToBlob({ type: 'image/jpeg', quality: quality / 100 });
}
