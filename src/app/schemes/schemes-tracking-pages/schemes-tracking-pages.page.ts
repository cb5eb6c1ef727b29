import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { withQuery } from '../../core/http/address';
import { sectionName } from '../../core/school/class-label';
import { UserSessionService } from '../../core/session/user-session.service';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { COMPUTERS, HEADSETS, MAGAZINE, wayBack } from '../tracking/tracking-tiles';
import { AccessoriesComponent } from './accessories.component';
import { MagazineComponent } from './magazine.component';

/** The receipt of headsets, computers or a month's magazine. */
@Component({
  selector: 'app-schemes-tracking-pages',
  imports: [UI, AccessoriesComponent, MagazineComponent],
  template: `
    <app-page
      [heading]="trackName() ?? 'Schemes Tracking'"
      [under]="sectionName(class_id(), sec())"
      [backTo]="hub()"
      [unsaved]="isUnsaved"
    >
      @for (visit of visits(); track visit) {
        @if (kind() === MAGAZINE) {
          <app-magazine [check]="check()" [class_id]="class_id()" [sec]="sec()" [teachHm]="teachHm()" />
        } @else if (kind() === HEADSETS || kind() === COMPUTERS) {
          <app-accessories [type]="kind()" />
        }
      }
      <ion-footer>
        @if (magazine(); as form) {
          @if (form.magazineRecord.isKnown()) {
            <app-action [disabled]="!form.isReady()" [run]="form.magazineupdate">save</app-action>
          }
        } @else if (accessories(); as form) {
          @if (form.saved.isKnown()) {
            <app-action [run]="form.submit">Submit</app-action>
          }
        }
      </ion-footer>
    </app-page>
  `,
})
export default class SchemesTrackingPagesPage {
  private readonly session = inject(UserSessionService);

  readonly type = input<string>();
  readonly trackName = input<string>();
  /** 1 for the school, 2 for a class. */
  readonly check = input<string>();
  readonly class_id = input<string>();
  readonly sec = input<string>();
  readonly teachHm = input<string>();
  readonly hmTeach = input<string>();

  protected readonly kind = computed(() => Number(this.type()));
  protected readonly magazine = viewChild(MagazineComponent);
  protected readonly accessories = viewChild(AccessoriesComponent);
  /** Every visit has a form of its own. */
  protected readonly visits = signal<object[]>([]);
  protected readonly sectionName = sectionName;
  protected readonly MAGAZINE = MAGAZINE;
  protected readonly HEADSETS = HEADSETS;
  protected readonly COMPUTERS = COMPUTERS;

  protected readonly isUnsaved = () => !!(this.magazine() ?? this.accessories())?.isUnsaved();

  readonly ionViewWillEnter = onOpened(
    () => [this.type(), this.check(), this.class_id(), this.sec(), this.teachHm()],
    () => this.visits.set([{}]),
  );

  protected readonly hub = computed(() => {
    const { path, query } = wayBack({
      usertype: this.session.ulor_usertype(),
      class_id: this.class_id(),
      sec: this.sec(),
      teachHm: this.teachHm(),
      hmTeach: this.hmTeach(),
    });
    return withQuery(path, query);
  });
}
