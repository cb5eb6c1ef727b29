import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { ArtCourseMaterial, ArtPupil, ArtPupilRating, ArtSessionGroup } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { today } from '../../core/ui/day';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { groupTitle, isEnded } from '../session/art-session';
import { ArtSessionsService, LEFT_AT_THAT } from '../session/art-sessions.service';

/** A pupil with the stars of today, 0 for none. */
type Rated = ArtPupil & { ratings: number };

type View = 'summary' | 'attendance' | 'upload' | 'rating';

/** Closes a session: what was taught, and stars for the pupils who were there. The password that ends it comes next. */
@Component({
  selector: 'app-session-summary',
  imports: [UI],
  templateUrl: './session-summary.page.html',
  styleUrl: './session-summary.page.css',
})
export default class SessionSummaryPage {
  private readonly ulorService = inject(UlorService);
  private readonly sessions = inject(ArtSessionsService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  readonly data = input<string>();
  private readonly row = computed<ArtSessionGroup>(() => JSON.parse(this.data() ?? '{}'));
  protected readonly about = computed(() => this.data() && groupTitle(this.row()));

  protected readonly view = signal<View>('summary');
  protected readonly pupils = signal<readonly Rated[]>([]);
  protected readonly isUnsaved = signal(false);
  protected readonly attendancePercent = signal<number | undefined>(undefined);
  protected readonly material = signal<ArtCourseMaterial | undefined>(undefined);
  protected readonly materials = new SavedRecord(
    () => this.sessions.material(),
    (answer) => this.material.set(rowsOf(answer)[0]),
  );

  protected readonly tabs: { name: string; view: View }[] = [
    { name: 'Summary', view: 'summary' },
    { name: 'Attendance', view: 'attendance' },
    { name: 'Upload Files', view: 'upload' },
  ];

  private readonly enter = onOpened(this.data, () => {
    this.isUnsaved.set(false);
    this.pupils.set(rowsWithin(this.row().students_details).map((pupil) => ({ ...pupil, ratings: 0 })));
  });

  ionViewWillEnter() {
    this.enter();
    return this.materials.read();
  }

  protected readonly ratting = async () => {
    if (await this.sessions.isRated(this.row())) await this.toOtp();
    else this.view.set('rating');
  };

  protected setRating(id: Code, ratings: number) {
    this.isUnsaved.set(true);
    this.pupils.update((pupils) => pupils.map((pupil) => (sameCode(pupil.id, id) ? { ...pupil, ratings } : pupil)));
  }

  protected readonly onSave = async () => {
    const pupils = this.pupils();
    const rated = pupils.filter(({ ratings }) => ratings).length;
    if (!rated) return this.alertService.error('Please Select Ratings');
    const row = this.row();
    const sessions = await this.sessions.groups();
    if (!sessions) return this.alertService.refused(undefined);
    if (sessions.some((now) => sameCode(now.id, row.id) && isEnded(now))) {
      this.alertService.overtaken();
      return this.isInView() && this.nav.navigateBack('/tabs/my-session-detail');
    }
    const records = pupils.map(({ id, ratings }): ArtPupilRating => ({
      IndexId: '',
      SchlId: row.school_id,
      BatchId: row.batch_id,
      GroupId: row.id,
      StudId: id,
      SessionDate: today().replaceAll('-', '/'),
      Rating: ratings,
      RatingBY: this.session.ulor_username(),
    }));
    const answer = await this.sessions.rate(row, records);
    if (answer?.dataStatus) this.alertService.success('Inserted Successfully');
    else if (answer !== LEFT_AT_THAT) return this.alertService.refused(answer);
    if (row !== this.row()) return; // another session was opened meanwhile
    this.isUnsaved.set(false);
    if (answer.dataStatus) this.attendancePercent.set(Math.round((rated / pupils.length) * 100));
    if (this.isInView()) await this.toOtp();
    this.view.set('summary'); // whoever comes back finds no stars to send again
  };

  private toOtp() {
    const { school_id, batch_id, id: group_id } = this.row();
    const students_details = this.pupils().map((pupil) => ({ ...pupil, school_id, batch_id, group_id }));
    const queryParams = { data: JSON.stringify({ ...this.row(), students_details }) };
    return this.nav.navigateForward(['/tabs/otp-submission'], { queryParams });
  }
}
