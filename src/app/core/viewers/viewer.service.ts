import { inject, Injectable, Type } from '@angular/core';
import type { Observation } from '../api/forms';
import { AlertService } from '../feedback/alert.service';
import { Code } from '../http/envelope';
import { AuthenticationService } from '../session/authentication.service';
import { ofSession } from '../session/of-session';
import { DialogController } from '../ui/dialog-controller';
import type { SectionCount } from './missingstudents.page';
import type { CourseDocument } from './pdf-reactions.component';

const FILM = 'film';

type Lazy = Promise<{ default: Type<unknown> }>;

/** Opens the dialogs that several pages share. Nobody waits for what happens in them. */
@Injectable({ providedIn: 'root' })
export class ViewerService {
  private readonly dialogCtrl = inject(DialogController);
  private readonly alertService = inject(AlertService);
  private opening?: Promise<void>;

  constructor() {
    inject(AuthenticationService).ended.subscribe(() => (this.opening = undefined));
  }

  /** For a course document, more says which it is; the module "mycourses" asks the reader for an opinion. */
  pdf(image: string, more: CourseDocument & { module?: string } = {}) {
    return this.open(import('./view-pdf.page'), { image, ...more }, 'fullscreen', false);
  }

  commonPdf(image: string) {
    return this.open(import('./common-pdf.page'), { image }, 'fullscreen', false);
  }

  image(image: string, backdropDismiss = true) {
    return this.open(import('./view-image.page'), { image }, 'view-image-modal', backdropDismiss);
  }

  announceFilm(popup_img: string) {
    return this.open(import('./view-image.page'), { image: '1', popup_img }, 'film-image-modal', true, FILM);
  }

  /** For who has gone on before the film was announced. False when it isn't open. */
  async closeFilm(): Promise<boolean> {
    await this.opening;
    return this.dialogCtrl.dismiss(undefined, undefined, FILM).catch(() => false);
  }

  /** An uploaded file, shown by its extension. */
  file(image: string, extension: string) {
    return this.open(import('./file-viewer.page'), { image, extension }, 'fullscreen', false);
  }

  /** A video of the spoken-English course, 1 to 12. */
  video(id: Code) {
    return this.open(import('./video-list.page'), { id }, 'view-image-modal');
  }

  missingStudents(data: readonly SectionCount[]) {
    return this.open(import('./missingstudents.page'), { data }, 'film-image-modal');
  }

  /** What was observed, and the row of the observation list that it belongs to. */
  observation(item: Observation, tech: { class_observed?: Code }) {
    return this.open(import('./observation-model.page'), { item, tech }, 'view-image-modal');
  }

  /** A second tap while a dialog opens doesn't open another one. */
  private open(
    dialog: Lazy,
    componentProps: Record<string, unknown>,
    cssClass: string,
    backdropDismiss = true,
    id?: string,
  ) {
    this.opening ??= this.present(dialog, { componentProps, cssClass, backdropDismiss, id }).finally(
      () => (this.opening = undefined),
    );
    return this.opening;
  }

  private async present(dialog: Lazy, options: object) {
    const loaded = await ofSession(dialog.catch(console.error));
    if (!loaded) return this.alertService.refused(undefined); // without network; the next tap tries again
    const modal = await this.dialogCtrl.create({ component: loaded.default, ...options });
    await modal.present();
  }
}
