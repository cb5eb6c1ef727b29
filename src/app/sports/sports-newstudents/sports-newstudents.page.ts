import {
  afterNextRender,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { AlertController } from '@ionic/angular/alert-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { LoadingService } from '../../core/feedback/loading.service';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { digitKeys } from '../../core/ui/digits';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { sectionName } from '../../core/school/class-label';
import { distinctNames } from '../../core/school/namesakes';
import { eventOf, typedResult } from '../battery-test/events';
import {
  ABSENT,
  controlOf,
  CWSN,
  isFixed,
  isUnsent,
  NC,
  PRESENT,
  Sitting,
  TestedPupil,
  VALUES,
  valueText,
} from '../battery-test/test-results';
import { TestResultsService } from '../battery-test/test-results.service';
import { MappedSectionsService } from '../mapped-sections/mapped-sections.service';

const FULL = "This device can't keep the result. Please free some space and try again";

/** As the lists of sections name it. */
const placeOf = ({ school: schoolid, classId, section }: Sitting): Row => ({ schoolid, class: classId, section });

/**
 * One event of the battery test, chosen in `sports-games`: each pupil's result, or why there is none. Whatever is entered is
 * on the device at once. "Save" sends it, "Sync" takes over what the server has.
 */
@Component({
  selector: 'app-sports-newstudents',
  imports: [UI],
  templateUrl: './sports-newstudents.page.html',
  styleUrl: './sports-newstudents.page.css',
})
export default class SportsNewstudentsPage {
  private readonly results = inject(TestResultsService);
  private readonly mapped = inject(MappedSectionsService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly alertCtrl = inject(AlertController);
  private readonly loading = inject(LoadingService);
  private readonly nav = inject(NavController);
  private readonly injector = inject(Injector);
  private readonly isInView = inView();
  private readonly firstField = viewChild(IonInput);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;

  readonly id = input<string>();
  readonly class = input<string>();
  readonly section = input<string>();
  readonly mappedSchoolId = input<string>();
  readonly menu = input<string>('');

  protected readonly event = computed(() => eventOf(this.id()));
  protected readonly backTo = computed(
    () =>
      '/tabs/sports-games?' +
      new URLSearchParams({
        class: this.class() ?? '',
        section: this.section() ?? '',
        mappedSchoolid: this.mappedSchoolId() ?? '',
      }),
  );

  private readonly sitting = computed((): Sitting => ({
    event: this.event()!,
    classId: this.class() ?? '',
    section: this.section() ?? '',
    school: this.mappedSchoolId() ?? '',
  }));

  /** The section as it was at the entry or the last sync: no name comes between two taps. */
  private pupils: readonly Row[] = [];

  /** What the device has of this event, once it has been read. There are no pupils before the first sync. */
  private readonly onDevice = linkedSignal<Sitting, { pupils?: readonly TestedPupil[] } | undefined>({
    source: this.sitting,
    computation: () => undefined,
  });
  protected readonly studentList = computed(() => this.onDevice()?.pupils);
  protected readonly wasNeverSynced = computed(() => !!this.onDevice() && !this.studentList());
  protected readonly nameOf = distinctNames(
    () => this.studentList() ?? [],
    ({ StudNam, ATT_ESK }) => [StudNam, ATT_ESK],
  );
  protected readonly unsent = computed(() => this.studentList()?.filter(isUnsent).length);

  private readonly pickedId = signal<Code>(undefined);
  protected readonly picked = computed(() => this.studentList()?.find((pupil) => this.isPicked(pupil)));
  /** Only who is present has a result to type. */
  protected readonly takesValue = computed(() => sameCode(this.picked()?.AttendanceStatus, PRESENT));
  protected readonly form = new FormGroup({
    minutes: new FormControl(''),
    seconds: new FormControl(''),
    milliseconds: new FormControl(''),
    meter: new FormControl(''),
    cm: new FormControl(''),
  });
  protected readonly meters = ['0', '1', '2', '3', '4', '5'].map((value) => ({ label: value, value }));
  protected readonly hasRoom = signal(false);

  protected readonly sectionName = sectionName;
  protected readonly valueText = valueText;
  protected readonly controlOf = controlOf;
  protected readonly isFixed = isFixed;
  protected readonly digitKeys = digitKeys;

  constructor() {
    // Also when an answer comes late.
    effect(() => {
      this.results.changes();
      if (untracked(this.onDevice)) void this.show();
    });
  }

  protected readonly isUnsaved = () => !!this.typed();
  readonly ionViewWillEnter = onOpened(this.sitting, async (sitting) => {
    this.pick(undefined);
    if (sitting.event && (await this.results.pupils(sitting)).length) {
      if (!this.onDevice()) await this.mapped.renewPupils(placeOf(sitting));
      await this.results.join(sitting);
      if (await this.list(sitting)) return;
    }
    if (!this.isInView()) return;
    const queryParams = { schoolid: sitting.school, schoolname: await this.mapped.nameOf(sitting.school) };
    await this.nav.navigateForward(['/tabs/sync-petstudentlist'], { queryParams, replaceUrl: true });
    this.alertService.error('Please Sync PET Student List');
  });

  /** Tells whether there are pupils. */
  private async list(sitting: Sitting): Promise<boolean> {
    const pupils = await this.results.pupils(sitting);
    if (sitting !== this.sitting()) return true;
    this.pupils = pupils;
    if (pupils.length) await this.show();
    return pupils.length > 0;
  }

  private async show() {
    const sitting = this.sitting();
    const pupils = await this.results.results(sitting, this.pupils);
    if (sitting !== this.sitting()) return;
    const picked = pupils?.find((pupil) => this.isPicked(pupil));
    if (!sameCode(picked?.AttendanceStatus, PRESENT)) this.tellOfTyped(); // a sync has taken the fields away
    this.onDevice.set({ pupils });
  }

  // Whose result is typed

  protected getStudent(pupil: TestedPupil) {
    if (!this.isPicked(pupil)) {
      this.tellOfTyped();
      this.pick(pupil.UNIQUEID);
    }
    this.makeRoom();
    if (this.event()?.entry !== 'distance') afterNextRender(() => this.focusField(), { injector: this.injector });
  }

  private isPicked({ UNIQUEID }: TestedPupil): boolean {
    return sameCode(UNIQUEID, this.pickedId());
  }

  private pick(id: Code) {
    this.pickedId.set(id);
    this.form.reset();
  }

  /** Another pupil may be picked by now. */
  private release(pupil: TestedPupil) {
    if (this.isPicked(pupil)) this.pick(undefined);
  }

  /**
   * What is typed stands over the top of the list, and no name ever moves: the next one is often tapped blindly. So that the
   * first names can be scrolled out from under it, there is room before them from now on.
   */
  private makeRoom() {
    if (this.hasRoom()) return;
    this.hasRoom.set(true);
    const scroll = () => {
      const room = this.element.querySelector<HTMLElement>('.room')!;
      void this.element.querySelector('ion-content')!.scrollByPoint(0, room.offsetHeight, 0);
    };
    afterNextRender({ read: scroll }, { injector: this.injector });
  }

  /** The result can be typed at once. Who has tapped another of the fields by then stays there. */
  private async focusField() {
    const field = await this.firstField()?.getInputElement();
    if (!field?.closest('app-who')?.contains(document.activeElement)) field?.focus({ preventScroll: true });
  }

  // The result, or why there is none

  /** What stands in the fields and isn't submitted. While it is being kept, it counts as submitted. */
  private typed(): string {
    return this.takesValue() && this.form.dirty ? Object.values(this.form.getRawValue()).filter(Boolean).join('.') : '';
  }

  /** Nobody runs twice because a "Submit" was forgotten. */
  private tellOfTyped() {
    const typed = this.typed();
    if (typed) this.alertService.warning(`${this.nameOf(this.picked()!)}: ${typed} was not submitted`, 6000);
  }

  /** Tells whether the result is on the device now. */
  protected async onsubmit(): Promise<boolean> {
    const pupil = this.picked();
    const value = typedResult(this.event(), this.form.getRawValue());
    if (!value) this.alertService.error('Please fill the fields correctly');
    if (!value || !pupil) return false;
    this.form.markAsPristine();
    const isKept = await this.onUpdate(pupil, PRESENT, value);
    if (isKept) this.release(pupil);
    else this.form.markAsDirty();
    return isKept;
  }

  /** "Y" asks why there is no result. "N" becomes "NC", and "NC" becomes "Y" again. */
  protected async attendanceStatusChange(pupil: TestedPupil) {
    if (sameCode(pupil.AttendanceStatus, NC)) {
      await this.onUpdate(pupil, PRESENT, '');
      return; // who is picked stays so: now the result can be typed
    }
    const status = sameCode(pupil.AttendanceStatus, PRESENT) ? await this.presentLeaveAlert(pupil) : NC;
    if (!status) return;
    await this.onUpdate(pupil, status, VALUES[status]);
    this.release(pupil);
  }

  /** Who cancels has no reason to give: that is "NC", unless there is a result, which stays. */
  private async presentLeaveAlert(pupil: TestedPupil): Promise<string | undefined> {
    const alert = await this.alertCtrl.create({
      header: this.nameOf(pupil),
      inputs: [
        { type: 'radio', label: 'CWSN', value: CWSN, checked: true },
        { type: 'radio', label: 'Absent', value: ABSENT },
      ],
      buttons: [
        { text: 'Cancel', role: 'cancel' },
        { text: 'Ok', role: 'ok' },
      ],
    });
    await alert.present();
    const { data, role } = await alert.onDidDismiss();
    if (role === 'ok') return data?.values;
    const current = this.studentList()?.find(({ UNIQUEID }) => sameCode(UNIQUEID, pupil.UNIQUEID));
    return current?.value ? undefined : NC;
  }

  /** Keeps it on the device. */
  private async onUpdate(pupil: TestedPupil, status: string, value: string): Promise<boolean> {
    const isKept = await this.results.keep(this.sitting(), pupil, status, value);
    if (!isKept) this.alertService.error(FULL);
    return isKept;
  }

  // With the server

  /** What still stands in the fields is meant, too. */
  protected readonly saveData = async () => {
    if (this.typed() && !(await this.onsubmit())) return;
    if (!this.network.isThere()) return;
    this.loading.present('Loading Please Wait...', 1000);
    const sitting = this.sitting();
    if (this.alertService.outcome(await this.results.send(sitting))) await this.results.sync(sitting);
  };

  /** The first one of an event isn't waited for long: on a field without network the event begins all the same. */
  protected readonly onSync = async () => {
    const sitting = this.sitting();
    const isFirst = !this.studentList();
    if (this.network.isThere()) {
      const sync = this.mapped.renewPupils(placeOf(sitting), true).then(() => this.results.sync(sitting));
      const outcome = await (isFirst ? patiently(sync, 'unanswered') : sync);
      if (outcome === 'taken') return void (await this.list(sitting));
      if (outcome === 'noRoom') return this.alertService.error(FULL);
      this.alertService.refused(undefined);
    }
    if (isFirst) await this.results.begin(sitting);
  };
}
