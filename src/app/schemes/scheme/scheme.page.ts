import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { sectionName } from '../../core/school/class-label';
import { UserSessionService } from '../../core/session/user-session.service';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { SchemeTab, SchemeTabsComponent } from '../scheme-tabs.component';
import { withoutClass } from '../section-lists';
import { BreakfastGridComponent } from './breakfast-grid.component';
import { BusPassListComponent } from './bus-pass-list.component';
import { NoonMealStatusComponent } from './noon-meal-status.component';
import { BREAKFAST, BUS_PASS, contextOf, hasClass, NOON_MEAL, offeredSchemes, SectionContext } from './scheme-list';

/** The schemes of a class section, and what its pupils get of one of them. */
@Component({
  selector: 'app-scheme',
  imports: [UI, SchemeTabsComponent, BreakfastGridComponent, BusPassListComponent, NoonMealStatusComponent],
  templateUrl: './scheme.page.html',
})
export default class SchemePage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);

  readonly dataCollection = input<string>();
  /** From a pupil's application: the scheme to show, of the class section that the page had. */
  readonly schemeId = input<string>();
  readonly schemeType = input<string>();

  protected readonly sectionName = sectionName;
  protected readonly NOON_MEAL = NOON_MEAL;
  protected readonly BUS_PASS = BUS_PASS;
  protected readonly BREAKFAST = BREAKFAST;
  protected readonly context = signal<SectionContext | undefined>(undefined);
  protected readonly tab = signal<SchemeTab>('Schemes');
  protected readonly chosen = signal<number | undefined>(undefined);
  protected readonly breakfast = viewChild(BreakfastGridComponent);
  protected readonly schemes = signal<readonly Row[]>([]);
  /** From an application, by the phone's back button: that brings nothing along. */
  protected isBack = false;

  protected readonly list = new SavedRecord<SectionContext, Row[]>(
    ({ classId }) => this.load(classId),
    (schemes) => this.schemes.set(schemes),
  );

  readonly ionViewWillEnter = onOpened(
    () => [this.dataCollection(), this.schemeId(), this.schemeType()],
    ([given, id, type]) => {
      const school = this.session.schoolKey();
      const context = given ? contextOf(JSON.parse(given)) : (this.context() ?? contextOf(withoutClass(school)));
      this.context.set({ ...context });
      this.showSchemes();
      const scheme = this.isBack ? BUS_PASS : type && id;
      if (scheme) this.open(scheme);
      this.isBack = false;
      return this.list.read(context);
    },
  );

  private async load(classId: Code): Promise<Row[] | undefined> {
    const [file, answer] = await Promise.all([
      this.ulorService.schemesMaster(),
      this.ulorService.BreakFastRuralUrbanGet(this.session.school_key_id()),
    ]);
    const school = answer?.dataStatus ? answer.result?.[0] : undefined;
    const isSchool = this.session.isSchoolLogin();
    return file && offeredSchemes(file['schemes_master_list'] ?? [], { isSchool, classId, school });
  }

  protected open(scheme: Code) {
    this.chosen.set(Number(scheme));
    this.tab.set('Distribution');
  }

  protected async pick(tab: SchemeTab) {
    if (tab === 'Distribution') this.tab.set(tab);
    else if (await this.alertService.mayLeave(this.isUnsaved())) this.showSchemes();
  }

  protected readonly backStep = computed(() => (this.tab() === 'Distribution' ? this.showSchemes : undefined));
  protected readonly before = computed(() => {
    const context = this.context();
    return context && hasClass(context) ? '/tabs/cls-sec' : '/tabs/dashboard';
  });

  /** From the pupils of a scheme. What was chosen for them is gone then. */
  private readonly showSchemes = () => {
    this.chosen.set(undefined);
    this.tab.set('Schemes');
  };

  protected readonly isUnsaved = () => !!this.breakfast()?.isUnsaved();
}
