import { inject, Injectable, Type } from '@angular/core';
import { ModalController } from '@ionic/angular';

type Lazy = Promise<{ default: Type<unknown> }>;

/** Opens the dialogs that several pages share. Nobody waits for what happens in them. */
@Injectable({ providedIn: 'root' })
export class ViewerService {
  private readonly modalCtrl = inject(ModalController);

  viewPdf(image: string) {
    return this.open(import('./view-image.page'), { image }, 'fullscreen', false);
  }

  viewImage(image: string, backdropDismiss = true) {
    return this.open(import('./view-image.page'), { image }, 'view-image-modal', backdropDismiss);
  }

  announceFilm(popup_img: string) {
    return this.open(import('./view-image.page'), { image: '1', popup_img }, 'film-image-modal');
  }

  private async open(dialog: Lazy, componentProps: Record<string, unknown>, cssClass: string, backdropDismiss = true) {
    const { default: component } = await dialog;
    const modal = await this.modalCtrl.create({ component, componentProps, cssClass, backdropDismiss });
    await modal.present();
  }
}
