import { Component, inject } from '@angular/core';
import { UserSessionService } from '../../core/session/user-session.service';
import { NO_SCHOOL } from './tiles';

/** Tells members of staff at once that a page has nothing for them: their login names no school of its own. */
@Component({
  selector: 'app-no-school',
  template: `
    @if (!school) {
      <p>{{ text }}</p>
    }
  `,
  styles: `
    p {
      padding: 12px 16px;
      margin: 0;
      font-weight: 500;
      background: var(--app-tint);
    }
  `,
})
export class NoSchoolComponent {
  protected readonly school = inject(UserSessionService).school_id();
  protected readonly text = NO_SCHOOL;
}
