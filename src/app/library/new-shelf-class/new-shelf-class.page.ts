import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { classLabel } from '../../core/school/class-label';
import { ownRoster, Roster, rosterOf, trimmed } from '../../core/school/roster';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { Welcome, WelcomeComponent } from '../common/welcome.component';

/** Classes 1 to 3, LKG and UKG keep no shelf. */
const WITHOUT_SHELF = [1, 2, 3, 13, 14];

/** A tapped row is seen marked before its class opens (ms). */
const MARKED = 500;

/** The class sections that the teacher keeps shelves for. */
@Component({
  selector: 'app-new-shelf-class',
  imports: [UI, WelcomeComponent],
  template: `
    @if (welcome.isShown()) {
      <app-library-welcome />
    } @else {
      <app-page heading="Class List" backTo="/tabs/dashboard">
        <app-saved [of]="saved">
          <ion-card>
            <h2>Class & Section</h2>
            @for (row of sections(); track $index) {
              <button type="button" class="ion-activatable" [disabled]="row === marked()" (click)="choose(row)">
                {{ label(row['class_id']) }} - {{ row['section'] }}
                <ion-ripple-effect />
              </button>
            } @empty {
              <p class="app-empty">No Data Found</p>
            }
          </ion-card>
        </app-saved>
      </app-page>
    }
  `,
  styles: `
    ion-card {
      padding-bottom: 12px;
    }
    button {
      position: relative;
      display: block;
      width: calc(100% - 32px);
      min-height: 52px;
      margin: 10px 16px 0;
      overflow: hidden;
      font-size: 1.0625rem;
      font-weight: 500;
      color: var(--ion-color-primary);
      background: var(--app-tint);
      border-radius: 10px;
    }
    button:disabled {
      color: #fff;
      background: var(--ion-color-primary);
    }
  `,
})
export default class NewShelfClassPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);

  protected readonly welcome = new Welcome();
  protected readonly label = classLabel;
  protected readonly sections = signal<readonly Row[]>([]);
  protected readonly marked = signal<Row | undefined>(undefined);
  private pupils: readonly Row[] = [];

  protected readonly saved = new SavedRecord<void, Roster>(
    async () => {
      const files = await this.ulorService.requestDataFromMultipleSources(this.session.school());
      return files && rosterOf(files[0], files[1]);
    },
    (roster) => {
      const own = ownRoster(roster, this.session.teacher_id());
      this.sections.set((own?.sections ?? []).filter((row) => !WITHOUT_SHELF.includes(Number(row['class_id']))));
      this.pupils = own?.pupils ?? [];
    },
  );

  ionViewWillEnter() {
    this.marked.set(undefined);
    this.welcome.show();
    return this.saved.read();
  }

  ionViewWillLeave() {
    this.marked.set(undefined);
    this.welcome.end();
  }

  protected choose(row: Row) {
    this.marked.set(row);
    setTimeout(() => row === this.marked() && this.open(row), MARKED);
  }

  private open(row: Row) {
    const { class_id: ClsID, section: Sectn } = row;
    if (this.pupils.some((pupil) => isIn(pupil, ClsID, Sectn))) {
      const queryParams = { SchlD: this.session.school(), ClsID, Sectn, session: 1 };
      return this.nav.navigateForward(['/library-tabs/new-dashboard'], { queryParams });
    }
    this.marked.set(undefined);
    return this.alertService.error(`${ClsID} ${Sectn} Student list is empty`);
  }
}

const isIn = (pupil: Row, classId: Code, section: Code) =>
  Number(pupil['class_studying_id']) === Number(classId) && sameCode(trimmed(pupil['class_section']), section);
