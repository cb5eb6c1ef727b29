import { inject, Injectable } from '@angular/core';
import { CanDeactivateFn } from '@angular/router';
import { AlertService } from '../../core/feedback/alert.service';
import { asksBeforeHome } from '../../core/feedback/leave-guard';

/** Whether the pupil on the screen has answers that stand only there. */
@Injectable({ providedIn: 'root' })
export class OpenAnswersService {
  private readonly alertService = inject(AlertService);
  private pupil = { answered: false, saving: false };

  /** Another pupil's page: a save of the one before may still be under way. */
  begin() {
    this.pupil = { answered: false, saving: false };
    return this.pupil;
  }

  mayLeave(): Promise<boolean> {
    return this.alertService.mayLeave(this.pupil.answered && !this.pupil.saving);
  }
}

/** For the pages that record one pupil: "Home" is right below their button. */
export const asksForAnswers: CanDeactivateFn<unknown> = (_page, ...places) =>
  asksBeforeHome(inject(OpenAnswersService), ...places);
