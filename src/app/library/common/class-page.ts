import { computed, Directive, inject, input, Signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AlertService } from '../../core/feedback/alert.service';
import { Code } from '../../core/http/envelope';
import { inView } from '../../core/ui/in-view';
import { ClassSection, dashboardOf } from './class-shelf.service';

/** What a page hands on as a number arrives as one. */
const asText = (value: Code) => String(value ?? '');

/** A page about the class section that its address names. */
@Directive()
export abstract class ClassPage {
  readonly SchlD = input('', { transform: asText });
  readonly ClsID = input('', { transform: asText });
  readonly Sectn = input('', { transform: asText });

  protected readonly section = computed<ClassSection>(() => {
    return { SchlD: this.SchlD(), ClsID: this.ClsID(), Sectn: this.Sectn() };
  });
  /** The class's library. */
  protected readonly dashboard = computed(() => dashboardOf(this.section()));
}

/** One where many books are chosen before they are saved together: it asks before they are lost. */
@Directive()
export abstract class ChoosingPage extends ClassPage {
  protected readonly alertService = inject(AlertService);
  protected readonly nav = inject(NavController);
  private readonly isInView = inView();
  /** Saved, but the user had gone elsewhere meanwhile. */
  private isDone = false;
  /** The class section that the books are chosen for. */
  private shownSection?: string;

  protected readonly backTo: Signal<string> = this.dashboard;
  protected abstract readonly isUnsaved: Signal<boolean>;
  protected readonly askFirst = computed(() => (this.isUnsaved() ? this.goBack : undefined));

  async mayLeave(): Promise<boolean> {
    const text = 'The books that you have chosen are not saved yet.';
    return this.isDone || !this.isUnsaved() || this.alertService.confirm('Leave this page?', text);
  }

  async ionViewWillEnter() {
    const section = JSON.stringify(this.section());
    if (this.isUnsaved() && !this.isDone && section === this.shownSection) return; // it lay under the settings
    this.shownSection = section;
    this.isDone = false;
    await this.open();
  }

  protected abstract open(): Promise<void>;

  /** After a save. */
  protected async leaveFor(page: string) {
    this.isDone = !this.isInView();
    if (!this.isDone) await this.nav.navigateBack(page);
  }

  private readonly goBack = async () => {
    if (await this.mayLeave()) await this.nav.navigateBack(this.backTo());
  };
}
