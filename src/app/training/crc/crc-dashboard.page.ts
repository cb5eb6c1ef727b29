import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, NonNullableFormBuilder, Validators } from '@angular/forms';
import type { CrcContentFile, CrcTrainingContent } from '../../core/api/training';
import { AlertService } from '../../core/feedback/alert.service';
import { sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { isComplete } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { ProgrammeList } from '../programme-list';
import { CrcCardComponent } from './crc-card.component';
import { CrcFileComponent } from './crc-file.component';
import { CrcService } from './crc.service';
import { FacilitatorNominationCard } from './facilitators.component';
import { hasSessions, NOMINATION_DAY } from './meeting';
import { ATTENDANCE_BY_OTP } from './texts';

/** The cluster meetings: a programme's sessions or, on its nomination day, who leads the next meeting. */
@Component({
  selector: 'app-crc-dashboard',
  imports: [UI, CrcCardComponent, CrcFileComponent, FacilitatorNominationCard],
  templateUrl: './crc-dashboard.page.html',
  styleUrl: './crc.css',
})
export default class CrcDashboardPage {
  private readonly crc = inject(CrcService);
  private readonly alertService = inject(AlertService);
  private readonly leadBack = leadBack();

  protected readonly programmes = new ProgrammeList();
  protected readonly form = inject(NonNullableFormBuilder).group({
    training: new FormControl<PickerOption | null>(null, Validators.required),
    Nominee1: ['', Validators.required],
    Nominee2: ['', Validators.required],
  });
  private readonly entered = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  private readonly facilitators = viewChild(FacilitatorNominationCard);

  protected readonly attendance = ATTENDANCE_BY_OTP;
  protected readonly read = new SavedRecord(
    async () => ((await this.programmes.checkLocalProgramList()) ? this.programmes : undefined),
    () => undefined,
  );
  protected readonly content = signal<CrcTrainingContent | undefined>(undefined);
  /** Who leads the next meeting can be said without it. */
  protected readonly file = new SavedRecord<void, CrcContentFile>(
    () => this.crc.getJson(),
    (file) => this.content.set(file.training1),
  );

  protected readonly isNominationDay = computed(() => sameCode(this.entered().training?.value, NOMINATION_DAY));
  protected readonly tiles = computed((): MenuTile[] => {
    const { value, label } = this.entered().training ?? {};
    if (!hasSessions(value)) return [];
    const about = { url: '/tabs/teacher-training' };
    const query = { training: label, trainingid: value };
    return [
      { menu: 'காலை பாட தலைப்பு', image: 'dashboard/school-confirmation.svg', ...about, query: { id: 1, ...query } },
      { menu: 'மதிய பாட தலைப்பு', image: 'dashboard/teacher-attendance.svg', ...about, query: { id: 2, ...query } },
    ];
  });

  /** The programme alone is no work. */
  protected readonly isUnsaved = () =>
    this.isNominationDay() && [this.form.controls.Nominee1, this.form.controls.Nominee2].some(({ dirty }) => dirty);

  /** What was chosen and entered stays while another page lies over this one. */
  ionViewWillEnter() {
    if (!this.read.isKnown()) this.read.read();
    if (!this.file.isKnown()) this.file.read();
  }

  protected readonly onSave = async () => {
    if (!isComplete(this.form, this.alertService)) return;
    if (!this.facilitators()!.isPair()) return;
    const { training, Nominee1, Nominee2 } = this.form.getRawValue();
    const answer = await this.crc.saveCrc({ TrainId: training!.value, Nominee1, Nominee2, Session: '1' });
    if (!this.alertService.outcome(answer)) return;
    this.form.reset();
    await this.leadBack('/tabs/dashboard');
  };
}
