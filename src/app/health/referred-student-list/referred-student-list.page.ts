import { Component, computed, inject, input, signal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { MhtRecord, PmoaRecord, ReferralScreening } from '../../core/api/health';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { classLabel } from '../../core/school/class-label';
import { distinctNames } from '../../core/school/namesakes';
import { UserSessionService } from '../../core/session/user-session.service';
import { inSteps } from '../../core/ui/in-steps';
import { keepListPlace } from '../../core/ui/list-place';
import { UI } from '../../core/ui/ui';
import { readParams } from '../screening/screening-records';
import { badgesOf, ListedPupil, mhtFacts, pmoaFacts, prescription, referredPupils } from './follow-ups';

interface FollowUps {
  /** The eye examination. */
  pmoa?: PmoaRecord;
  /** The doctor's diagnosis. */
  mht?: MhtRecord;
}

/** Who of a section was referred after the screening, and what became of each. */
@Component({
  selector: 'app-referred-student-list',
  imports: [UI],
  templateUrl: './referred-student-list.page.html',
  styleUrls: ['../lines.css', './referred-student-list.page.css'],
})
export default class ReferredStudentListPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly alertCtrl = inject(AlertController);
  private readonly nav = inject(NavController);

  /** The section's row of the school's data file, as JSON. */
  readonly classListData = input<string>();
  private readonly section = computed((): Row => readParams(this.classListData() ?? ''));
  protected readonly heading = computed(() => {
    const { class_id, section } = this.section();
    return class_id ? `Class ${classLabel(class_id)} - ${section}` : '';
  });

  private readonly all = signal<readonly ListedPupil[]>([]);
  protected readonly nameOf = distinctNames(this.all, ({ name, user_id, id }) => [name, user_id ?? id]);
  protected readonly search = signal('');
  protected readonly pupils = computed(() => {
    const term = this.search().trim().toLowerCase();
    return this.all().filter((pupil) => pupil.name.toLowerCase().includes(term));
  });
  protected readonly shown = inSteps(this.pupils, this.search);
  protected readonly list = new SavedRecord(
    async () => {
      const { school_key_id, class_id, section } = this.section();
      const [answer, roster] = await Promise.all([
        this.ulorService.getStudentColor(school_key_id, class_id, section),
        this.getStdListJson(class_id, section),
      ]);
      return answer && { ...answer, roster };
    },
    (answer) => {
      this.all.set(referredPupils(rowsOf(answer), answer['roster']));
      if (!answer.dataStatus) void this.studentsnotReferredAlert();
    },
  );

  protected readonly chosen = signal<ListedPupil | undefined>(undefined);
  protected readonly screenings = signal<readonly ReferralScreening[]>([]);
  protected readonly screeningList = new SavedRecord(
    (id: Code) => this.ulorService.getRefferStudent(id),
    (answer) => this.screenings.set(rowsOf(this.told(answer))),
  );
  protected readonly followUps = signal<FollowUps>({});
  protected readonly followUpList = new SavedRecord(
    (id: Code) => this.ulorService.getRefferStudentDetails(id),
    (answer) => {
      const { PMOADetails, MHTDetails } = (this.told(answer).dataStatus && answer.result) || {};
      const [pmoa] = rowsWithin(PMOADetails);
      this.followUps.set({ pmoa: isSet(pmoa?.id) ? pmoa : undefined, mht: rowsWithin(MHTDetails)[0] });
    },
  );
  /** The follow-up that is open. */
  protected readonly opened = signal<'PMOA' | 'MHT' | undefined>(undefined);
  protected readonly toList = computed(() => (this.chosen() ? this.goBack2 : undefined));

  protected readonly badgesOf = badgesOf;
  protected readonly pmoaFacts = pmoaFacts;
  protected readonly prescription = prescription;
  protected readonly mhtFacts = mhtFacts;

  constructor() {
    keepListPlace(() => !this.chosen() && 'pupils');
  }

  async ionViewWillEnter() {
    this.goBack2();
    this.search.set('');
    this.all.set([]);
    if (this.heading()) await this.list.read();
  }

  /** What is answered later would be said on another page. */
  ionViewDidLeave() {
    this.list.forget();
    this.forgetPupil();
  }

  /** Without the roster the pupils go by what the server says of them. */
  private async getStdListJson(classId: Code, section: Code): Promise<Row[]> {
    const file = await this.ulorService.schoolFile(this.session.school(), 1);
    return rowsWithin(file?.['studentlist']).filter(
      (pupil) => sameCode(pupil['class_studying_id'], classId) && sameCode(pupil['class_section'], section),
    );
  }

  private async studentsnotReferredAlert() {
    this.alertService.error('No Referred Students');
    const alert = await this.alertCtrl.create({
      header: 'No referred students in this class',
      buttons: [{ text: 'OK', handler: () => void this.nav.navigateBack('/tabs/health-dashboards') }],
      backdropDismiss: false,
    });
    await alert.present();
  }

  protected schoolSelected(pupil: ListedPupil) {
    this.screenings.set([]);
    this.followUps.set({});
    this.chosen.set(pupil);
    void this.screeningList.read(pupil.id);
    void this.followUpList.read(pupil.id);
  }

  private told<Result>(answer: ResponseEnvelope<Result>): ResponseEnvelope<Result> {
    if (!answer.dataStatus) this.alertService.error('No data');
    return answer;
  }

  protected studStatus(followUp: 'PMOA' | 'MHT') {
    this.opened.set(followUp);
    // Below the cards, which may fill the screen.
    setTimeout(() => document.getElementById('follow-up')?.scrollIntoView({ behavior: 'smooth', block: 'nearest' }));
  }

  protected readonly goBack2 = () => {
    this.opened.set(undefined);
    this.chosen.set(undefined);
    this.forgetPupil();
  };

  private forgetPupil() {
    this.screeningList.forget();
    this.followUpList.forget();
  }
}

const isSet = (value: unknown) => value !== null && value !== undefined;
