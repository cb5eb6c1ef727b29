import { Injectable } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';

/** Ionic's controller of modal dialogs; it comes with the first page that opens one. */
@Injectable({ providedIn: 'root' })
export class DialogController extends ModalController {}
