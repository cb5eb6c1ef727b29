import { Component, computed, inject, input, signal } from '@angular/core';
import type { BusPassApplication, BusPassPupil } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SaveTurns } from '../../core/http/save-turns';
import { SavedRecord } from '../../core/http/saved-record';
import { SeenValues } from '../../core/http/seen-values';
import { UserSessionService } from '../../core/session/user-session.service';
import { FileRule } from '../../core/ui/file-rule';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { PupilPhotosService } from '../pupil-photos.service';
import { BUS_PASS, isSettled, statusQuery } from '../scheme/scheme-list';
import {
  ApplicationForm,
  applicationForm,
  applicationRecord,
  JOURNEY,
  PUPIL,
  RESIDENCE,
  typedIn,
} from './application-form';

const PHOTO: FileRule = {
  limit: 5 * 1024 * 1024,
  tooLarge: 'File Can`t uploaded because Image size should not exceed 5 MB',
  crop: true,
};

/** A pupil's application for a bus pass. */
@Component({
  selector: 'app-application',
  imports: [UI],
  templateUrl: './application.page.html',
  styleUrl: './application.page.css',
})
export default class ApplicationPage {
  private readonly ulorService = inject(UlorService);
  private readonly photos = inject(PupilPhotosService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly turns = inject(SaveTurns);
  private readonly leadBack = leadBack();

  readonly studentdata = input<string>();
  /** As the list of bus passes has the pupil. */
  private readonly listed = computed<BusPassPupil>(() => JSON.parse(this.studentdata() ?? '{}'));
  private readonly pupil = (): Code => this.listed().student_id;

  protected readonly groups = [
    { fields: PUPIL },
    { heading: 'Residential Address:', fields: RESIDENCE },
    { fields: JOURNEY },
  ];
  protected readonly photoRule = PHOTO;
  protected readonly form = signal(applicationForm({}));
  /** The photo that the school has, for who has no newer one. */
  protected readonly schoolPhoto = signal<string | undefined>(undefined);
  protected readonly newPhoto = signal('');

  private readonly seen = new SeenValues();
  protected readonly saved = new SavedRecord<Code, ResponseEnvelope<BusPassApplication[]>>(
    (pupil) => this.ulorService.getstudentdetails(pupil),
    (answer) => this.fill(rowsWithin(answer.result)[0] ?? {}),
    (answer) => !rowsWithin(answer.result).length,
  );

  protected readonly list = '/tabs/scheme?schemeId=13&schemeType=buspass';
  protected readonly isUnsaved = () => this.form().dirty;
  readonly ionViewWillEnter = onOpened(this.pupil, this.saved.read);

  private async fill(record: Partial<BusPassApplication>) {
    const form = applicationForm(record);
    this.seen.show(this.pupil(), typedIn(record));
    this.form.set(form);
    this.schoolPhoto.set(undefined);
    this.newPhoto.set(record.StudNewPhoto ?? '');
    if (this.newPhoto()) return;
    const address = await this.photos.addressOf(null, record.StudPhoto);
    if (this.form() === form) this.schoolPhoto.set(address);
  }

  protected readonly save = async () => {
    const form = this.form();
    form.markAllAsTouched();
    if (form.invalid) {
      this.alertService.error('Please enter valid field values.');
      showFirstGap();
      return;
    }
    await this.turns.take(`busPass/${this.pupil()}`, () => this.send(form));
  };

  private async send(form: ApplicationForm) {
    const school = this.session.schoolKey();
    const pupil = this.pupil();
    const record = applicationRecord(form.getRawValue(), school, pupil);
    const [stored, isApproved] = await Promise.all([this.saved.stored(), this.isApproved(school)]);
    if (!stored || isApproved === undefined) return this.alertService.refused(undefined);
    if (isApproved) {
      this.alertService.warning('The head master has approved this application already');
      return this.leadBack(this.list);
    }
    const now: Partial<BusPassApplication> = rowsWithin(stored.result)[0] ?? {};
    this.seen.send(pupil, typedIn(form.value));
    if (this.seen.isFromElsewhere(pupil, typedIn(now))) {
      this.saved.show(stored);
      return this.alertService.overtaken();
    }
    const { IndxId = '' } = now;
    const answer = await this.ulorService.SchemesBusPassDetalSave({ records: { ...record, IndxId } });
    if (!answer?.dataStatus) {
      if (answer?.message) this.alertService.warning(answer.message);
      else this.alertService.refused(answer);
      return;
    }
    form.markAsPristine();
    this.alertService.success('Applied Successfully.');
    if (this.form() === form) await this.leadBack(this.list);
  }

  /** Meanwhile. Undefined when that can't be known. */
  private async isApproved(school: Code): Promise<boolean | undefined> {
    const { student_id: pupil, cls: classId, sec: section = '' } = this.listed();
    const answer = await this.ulorService.BusPassStudList(statusQuery(BUS_PASS, { school, classId, section }));
    return answer && rowsOf(answer).some((row) => sameCode(row.student_id, pupil) && isSettled(row));
  }
}
