import { Component, computed, inject, input, resource, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { ReliefDetails } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsWithin } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ReliefCaseComponent } from './relief-case.component';
import { fieldsOf, keyboardOf, messageOf, PARENTS, ReliefCase, reliefForm } from './relief-fields';
import { ReliefStepsService } from './relief-steps.service';

const isCase = (type: string | undefined): type is ReliefCase => type === 'student' || type === 'parent';

/** The first step of an application for the relief fund: the family, what happened, and the bank. */
@Component({
  selector: 'app-studentdetails',
  imports: [UI, ReliefCaseComponent],
  templateUrl: './studentdetails.page.html',
  styleUrl: './relief.css',
})
export default class StudentdetailsPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);
  private readonly steps = inject(ReliefStepsService);

  readonly id = input<string>();
  readonly studenttype = input<string>();
  readonly injurytype = input<string>();

  protected readonly today = today();
  protected readonly parents = PARENTS;
  protected readonly messageOf = messageOf;
  protected readonly keyboardOf = keyboardOf;
  protected readonly dayText = dayText;

  protected readonly kind = computed(() => {
    const type = this.studenttype();
    return isCase(type) ? type : undefined;
  });
  protected readonly fields = computed(() => fieldsOf(this.kind()!));
  protected readonly form = signal(this.formWith({}));
  protected readonly isFound = signal(false);

  protected readonly districts = resource({
    params: () => (this.kind() === 'parent' ? {} : undefined),
    loader: async () => {
      const answer = await this.ulorService.getDistrit();
      return answer && optionsOf(answer.dataStatus && answer.result?.['schooldist'], 'id', 'district_name');
    },
  });
  private readonly district = signal<Code>(undefined);
  protected readonly blocks = resource({
    params: () => this.district() || undefined,
    loader: async ({ params }) => {
      const answer = await this.ulorService.getBlok(params);
      return answer && optionsOf(answer.dataStatus && answer['blockList'], 'block_id', 'block_name');
    },
  });

  protected readonly reloadDistricts = () => this.districts.reload();
  protected readonly reloadBlocks = () => this.blocks.reload();

  protected readonly details = new SavedRecord<Code, ResponseEnvelope<ReliefDetails[]>>(
    (id) => this.ulorService.getStudentDetails(id),
    (answer) => {
      const [details] = rowsWithin(answer.result);
      this.steps.details = answer;
      this.isFound.set(!!details);
      this.form.set(this.formWith(details ?? {}));
      this.district.set(details?.Districtlist);
    },
  );

  protected readonly isUnsaved = () => this.form().dirty && this.handedOn() !== this.steps.decided;
  private readonly handedOn = () => JSON.stringify(this.form().value);

  readonly ionViewWillEnter = onOpened(
    () => [this.id(), this.studenttype()],
    ([id]) => this.kind() && this.details.read(id),
  );

  private formWith(details: ReliefDetails) {
    const login = {
      SchlId: this.session.schoolKey(),
      TeacherId: this.session.teacher_id(),
    };
    return reliefForm(this.kind() ?? 'parent', details, { StudId: this.id(), ...login });
  }

  protected chooseDistrict(district: Code) {
    this.form().patchValue({ Blocklist: '' });
    this.district.set(district);
  }

  protected readonly next = async () => {
    const form = this.form();
    form.markAllAsTouched();
    if (form.invalid) {
      this.alertService.error('Please fill all required fields');
      showFirstGap();
      return;
    }
    const applicationData = this.handedOn();
    const queryParams = { injurytype: this.injurytype(), studenttype: this.studenttype(), applicationData };
    await this.nav.navigateForward(['/tabs/studentdocument'], { queryParams });
  };
}

/** None of a refused list. */
const optionsOf = (rows: unknown, id: string, name: string) =>
  rowsWithin(rows)
    .map((row) => ({ value: row[id], label: row[name] }))
    .toSorted((a, b) => Number(a.label > b.label) - Number(a.label < b.label));
