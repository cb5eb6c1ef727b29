import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UI } from '../../../core/ui/ui';
import { addressOf } from '../table-set';
import { TableSetComponent } from '../table-set.component';

const CHOICES = [
  { id: '1', name: 'Add Learners', path: '/tabs/student' },
  { id: '2', name: 'Add Volunteer Teachers', path: '/tabs/volunteer' },
  { id: '4', name: 'Summary Reports', path: '/tabs/summary' },
];

/** The way into the older enrolment, on either of its table sets. */
@Component({
  selector: 'app-enrollment',
  imports: [UI, TableSetComponent],
  template: `
    <app-table-set [pageActive]="pageActive()">
      <app-page heading="Please choose any one">
        <div class="app-choices">
          @for (choice of choices; track choice.id) {
            <button type="button" class="ion-activatable" (click)="open(choice)">
              {{ choice.name }}
              <ion-ripple-effect />
            </button>
          }
        </div>
      </app-page>
    </app-table-set>
  `,
  styles: `
    .app-choices {
      gap: 16px;
      padding: 24px 16px;
    }
    button {
      position: relative;
      min-height: 56px;
      padding: 12px 24px;
      overflow: hidden;
      font-size: 1.125rem;
      font-weight: 600;
      color: var(--set-text);
      background: var(--set-ground);
      border-radius: 28px;
      box-shadow: var(--app-shadow);
    }
    :host ::ng-deep ion-title {
      text-align: center;
    }
  `,
})
export default class EnrollmentPage {
  private readonly nav = inject(NavController);

  readonly pageActive = input<string>();
  readonly summary = input<string>();
  protected readonly choices = CHOICES;

  protected open({ id, path }: (typeof CHOICES)[number]) {
    const summary = id === '4' ? this.summary() : undefined;
    return this.nav.navigateForward(addressOf(path, { summary, pageActive: this.pageActive() }));
  }
}
