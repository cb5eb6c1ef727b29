import { inject } from '@angular/core';
import { Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { ClassPupil, OpenClass } from '../framework/open-class.service';
import { Sitting } from '../framework/sitting';

/** A sitting whose results are the pupils themselves, with their scores. */
export class ScoreSitting<C extends OpenClass = OpenClass> extends Sitting<ClassPupil, C> {
  private readonly session = inject(UserSessionService);

  /** Records the pupil in this state. */
  saveWith(state: Row) {
    const pupil: ClassPupil = {
      ...this.listed(),
      ...this.marks(),
      udise_code: this.session.udise_code(),
      ...state,
    };
    return this.save(pupil, pupil);
  }
}
