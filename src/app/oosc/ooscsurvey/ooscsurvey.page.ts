import { afterNextRender, Component, computed, ElementRef, inject, Injector, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { OoscBlock, OoscSchool, OoscStudentRow } from '../../core/api/oosc';
import { Code, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText } from '../../core/ui/day';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { PupilCardComponent } from '../pupil-card.component';
import { sectionsInSteps } from '../sections-in-steps';
import { surveyorName } from '../surveyor';
import { DeviceList } from './device-list';
import {
  ACADEMIC_YEARS,
  DEFAULT_YEAR,
  PUPIL_SECTIONS,
  SCHOOL_SECTIONS,
  SectionRule,
  stateOf,
  surveyOf,
} from './sections';
import { SchoolYear, SurveyListsService } from './survey-lists.service';

/** From the blocks of the user's district to the schools of a block, and on to a school's out-of-school pupils. */
@Component({
  selector: 'app-ooscsurvey',
  imports: [UI, PupilCardComponent],
  templateUrl: './ooscsurvey.page.html',
  styleUrl: './ooscsurvey.page.css',
})
export default class OoscsurveyPage {
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);
  private readonly service = inject(SurveyListsService);
  private readonly injector = inject(Injector);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  /** 1 opens the blocks, as does an address without a school; else the pupils of `school` and `year` open. */
  readonly page = input<string>();
  readonly Id = input<string>();
  readonly active = input<string>();
  readonly school = input<string>();
  readonly schoolname = input<string>();
  readonly year = input<string>();
  readonly block = input<string>();

  protected readonly lists = {
    block: new DeviceList<void, OoscBlock>(
      'block_name',
      this.service.keptBlocks,
      () => this.service.fetchBlocks(),
      this.service.unanswered,
    ),
    school: new DeviceList<Code, OoscSchool>(
      'school_name',
      this.service.keptSchools,
      (block) => this.service.fetchSchools(block),
      this.service.unanswered,
    ),
    pupil: new DeviceList<SchoolYear, OoscStudentRow>(
      'student_name',
      this.service.keptPupils,
      (of) => this.service.fetchPupils(of),
      this.service.unanswered,
    ),
  };
  protected readonly pane = signal<keyof typeof this.lists>('block');
  /** Where its address has led: the user may have gone on from there. */
  private opened?: string;
  /** How far each list was scrolled. */
  private readonly scrolled = { block: 0, school: 0, pupil: 0 };
  protected readonly list = computed(() => this.lists[this.pane()]);
  protected readonly heading = computed(
    () => ({ block: 'Block List', school: 'School List', pupil: 'Student List' })[this.pane()],
  );

  protected readonly person = signal<Code>('');
  protected readonly chosenBlock = signal<Code>(undefined);
  protected readonly schoolName = signal<Code>('');
  protected readonly chosenYear = signal(DEFAULT_YEAR);
  protected readonly years = ACADEMIC_YEARS;

  protected readonly blocks = computed(() => {
    // By character codes: capitals come before small letters.
    const before = (a: OoscBlock, b: OoscBlock) => Number(a.block_name < b.block_name);
    return this.lists.block.found().toSorted((a, b) => before(b, a) - before(a, b));
  });
  protected readonly schoolSections = sectionsOf(this.lists.school, SCHOOL_SECTIONS);
  protected readonly pupilSections = sectionsOf(this.lists.pupil, PUPIL_SECTIONS);
  protected readonly count = (gender: number) =>
    this.lists.pupil.rows().filter((pupil) => sameCode(pupil.gender, gender)).length;

  protected readonly nameOf = (pupil: OoscStudentRow) => `${pupil.student_name ?? ''} - ${pupil.new_ulor_id ?? ''}`;
  protected readonly surveyOf = surveyOf;
  protected readonly stateOf = stateOf;
  protected readonly sentOn = (pupil: OoscStudentRow) => dayText(pupil.lastUpdate, 'dd/MM/yyyy');

  protected readonly backStep = computed(
    () => ({ block: undefined, school: this.backToBlock, pupil: this.backToSchool })[this.pane()],
  );

  constructor() {
    onLateSave(() => this.openAgain());
  }

  ionViewWillEnter() {
    this.person.set(surveyorName(this.session));
    const address = JSON.stringify([this.page(), this.school(), this.year()]);
    const isBack = address === this.opened;
    this.opened = address;
    if (isBack) return this.openAgain();
    if (this.page() === '1' || !this.school()) return this.backToBlock();
    this.chosenBlock.set(this.block());
    this.schoolName.set(this.schoolname());
    return this.openPupils(this.school(), this.year());
  }

  ionViewDidLeave() {
    this.lists.school.search.set('');
  }

  /** As it was; the list is read when this visit hasn't shown it yet. */
  private readonly backToBlock = async () => {
    await this.show('block', this.scrolled.block);
    if (!this.lists.block.isOpen()) await this.lists.block.open();
  };

  private readonly backToSchool = async () => {
    await this.show('school', this.scrolled.school);
    if (!this.lists.school.isOpen(this.chosenBlock())) await this.lists.school.open(this.chosenBlock());
  };

  private async show(pane: keyof typeof this.lists, top = 0) {
    if (pane === this.pane()) return;
    const view = await this.element.querySelector('ion-content')?.getScrollElement();
    this.scrolled[this.pane()] = view?.scrollTop ?? 0;
    this.pane.set(pane);
    afterNextRender(() => view?.scrollTo(0, top), { injector: this.injector });
  }

  protected async checkOoscSchoolLocal(block: OoscBlock) {
    this.chosenBlock.set(block.block_id);
    await this.show('school');
    await this.lists.school.open(block.block_id);
  }

  protected async checkOoscStudLocal(school: OoscSchool) {
    this.schoolName.set(school.school_name);
    await this.openPupils(school.school_id);
  }

  protected async openPupils(school: Code, year = DEFAULT_YEAR) {
    this.chosenYear.set(year || DEFAULT_YEAR);
    await this.show('pupil');
    await this.lists.pupil.open({ school, year: this.chosenYear() });
  }

  /** Every way back leads to the same place; a pupil may have been surveyed meanwhile. */
  private openAgain() {
    const pupils = () => this.openPupils(this.lists.pupil.choice?.school, this.chosenYear());
    return { block: this.backToBlock, school: this.backToSchool, pupil: pupils }[this.pane()]();
  }

  protected async changeYear(year: string) {
    await this.openPupils(this.lists.pupil.choice?.school, year);
  }

  protected goToOoscSurvey(pupil: OoscStudentRow) {
    const path = sameCode(this.Id(), 1) ? '/tabs/ooscnewsurvey' : '/tabs/ooscquestions';
    return this.nav.navigateForward([path], {
      queryParams: {
        studentDetails: JSON.stringify(pupil),
        teacher: this.session.teacher_id(),
        school: this.lists.pupil.choice?.school,
        block: this.chosenBlock(),
        Id: this.Id() ?? '1',
        schoolname: this.schoolName(),
        active: this.active(),
        page: this.page(),
        distId: this.session.district_id(),
      },
    });
  }
}

/** A heading stays while the search finds nobody below it. */
const sectionsOf = <T>({ rows, found, search }: DeviceList<any, T>, headings: readonly SectionRule<T>[]) =>
  sectionsInSteps(
    () =>
      headings
        .filter(({ has }) => rows().some(has))
        .map(({ heading, has }) => ({ heading, rows: found().filter(has) })),
    search,
  );
