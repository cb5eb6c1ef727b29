import { Injectable } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { ofSession } from '../session/of-session';

/** Ionic's controller of modal dialogs; it comes with the first page that opens one. */
@Injectable({ providedIn: 'root' })
export class DialogController extends ModalController {
  override create(options: Parameters<ModalController['create']>[0]) {
    return ofSession(super.create(options));
  }
}
