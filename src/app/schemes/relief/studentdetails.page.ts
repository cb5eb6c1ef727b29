import { Component, computed, inject, input, resource, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText, today } from '../../core/ui/day';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { ReliefCaseComponent } from './relief-case.component';
import { fieldsOf, keyboardOf, messageOf, PARENTS, ReliefCase, reliefForm } from './relief-fields';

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
  protected readonly districts = signal<readonly Row[]>([]);

  private readonly district = signal<Code>(undefined);
  protected readonly blocks = resource({
    params: () => this.district() || undefined,
    loader: async ({ params }) => {
      const answer = await this.ulorService.getBlok(params);
      return answer?.dataStatus ? optionsOf(answer['blockList'], 'block_id', 'block_name') : undefined;
    },
  });
  protected readonly reloadBlocks = () => this.blocks.reload();

  /** Of which pupil and case the form is. */
  private shown?: string;
  protected readonly details = new SavedRecord<Code, { details: Row; districts: Row[] }>(
    (id) => this.load(id),
    ({ details, districts }) => {
      this.districts.set(districts);
      this.form.set(this.formWith(details));
      this.district.set(details['Districtlist']);
    },
  );

  readonly mayLeave = () => this.alertService.mayLeave(this.form().dirty);

  async ionViewWillEnter() {
    const shown = `${this.id()} ${this.studenttype()}`;
    if (!this.kind() || (this.shown === shown && this.details.isKnown())) return; // back from the documents
    this.shown = shown;
    await this.details.read(this.id());
  }

  private async load(id: Code) {
    const isParent = this.kind() === 'parent';
    const [answer, places] = await Promise.all([
      this.ulorService.getStudentDetails(id),
      isParent ? this.ulorService.getDistrit() : { dataStatus: true, result: undefined },
    ]);
    if (!answer || !places?.dataStatus) return undefined;
    const districts = optionsOf(places.result?.['schooldist'], 'id', 'district_name');
    return { details: answer.result?.[0] ?? {}, districts };
  }

  private formWith(details: Row) {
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
    form.markAsPristine(); // from here on the documents' page asks
    const applicationData = JSON.stringify(form.value);
    const queryParams = { injurytype: this.injurytype(), studenttype: this.studenttype(), applicationData };
    await this.nav.navigateForward(['/tabs/studentdocument'], { queryParams });
  };
}

const optionsOf = (rows: readonly Row[] | undefined, id: string, name: string) =>
  (rows ?? [])
    .map((row) => ({ value: row[id], label: row[name] }))
    .toSorted((a, b) => Number(a.label > b.label) - Number(a.label < b.label));
