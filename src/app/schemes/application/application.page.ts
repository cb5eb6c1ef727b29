import { Component, computed, inject, input, signal } from '@angular/core';
import type { BusPassApplication, BusPassPupil } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { FileRule } from '../../core/ui/file-rule';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { PupilPhotosService } from '../pupil-photos.service';
import { BUS_PASS, isSettled, statusQuery } from '../scheme/scheme-list';
import { applicationForm, applicationRecord, JOURNEY, PUPIL, RESIDENCE, typedIn } from './application-form';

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

  protected readonly saved = new EditedRecord<Code, ResponseEnvelope<BusPassApplication[]>>({
    name: (pupil) => `busPass/${pupil}`,
    ask: (pupil) => this.ulorService.getstudentdetails(pupil),
    value: (answer) => typedIn(recordIn(answer)),
    show: (answer) => this.fill(recordIn(answer)),
  });

  protected readonly list = '/tabs/scheme?schemeId=13&schemeType=buspass';
  protected readonly isUnsaved = () => this.form().dirty;
  readonly ionViewWillEnter = onOpened(this.pupil, this.saved.read);

  private async fill(record: Partial<BusPassApplication>) {
    const form = applicationForm(record);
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
    const typed = typedIn(form.value);
    const approval = this.isApproved();
    const isSaved = await this.saved.replace(typed, async (stored) => {
      const latest = applicationForm(recordIn(stored));
      latest.patchValue(typed);
      return this.send(latest.getRawValue(), await approval);
    });
    if (!isSaved) return;
    form.markAsPristine();
    this.alertService.success('Applied Successfully.');
    if (this.form() === form) await this.leadBack(this.list);
  };

  private async send(application: BusPassApplication, isApproved?: boolean): Promise<boolean> {
    if (isApproved) {
      this.alertService.warning('The head master has approved this application already');
      await this.leadBack(this.list);
      return false;
    }
    const records = applicationRecord(application, this.session.schoolKey(), this.pupil());
    const isKnown = isApproved !== undefined;
    const answer = isKnown ? await this.ulorService.SchemesBusPassDetalSave({ records }) : undefined;
    if (answer?.dataStatus) return true;
    if (answer?.message) this.alertService.warning(answer.message);
    else this.alertService.refused(answer);
    return false;
  }

  /** Meanwhile. Undefined when that can't be known. */
  private async isApproved(): Promise<boolean | undefined> {
    const { student_id: pupil, cls: classId, sec: section = '' } = this.listed();
    const school = this.session.schoolKey();
    const answer = await this.ulorService.BusPassStudList(statusQuery(BUS_PASS, { school, classId, section }));
    return answer && rowsOf(answer).some((row) => sameCode(row.student_id, pupil) && isSettled(row));
  }
}

const recordIn = ({ result }: ResponseEnvelope<BusPassApplication[]>): Partial<BusPassApplication> =>
  rowsWithin(result)[0] ?? {};
