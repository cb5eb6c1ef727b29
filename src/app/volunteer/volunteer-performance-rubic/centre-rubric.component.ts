/*
 * Shows a volunteer's answers to a teacher, collects marks and verdicts on them, and submits these
 * as one record. The opened volunteer feeds a chain of signals: it gives the report, and the
 * report with the saved evaluation gives marks and initiatives, which stay editable until the
 * volunteer is set anew. Saving looks for missing marks, then for undecided initiatives, then asks
 * for consent, and only then sends. Plain flags beside the signals remember unsaved edits and
 * whether a send was tried.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, DestroyRef, inject, input, linkedSignal, OnInit, output, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { MappedVolunteer, MonthRatings } from '../../core/api/volunteer';
import { Position } from '../../core/device/position.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { ofSession } from '../../core/session/of-session';
import { oneAtATime } from '../../core/session/one-at-a-time';
import { UserSessionService } from '../../core/session/user-session.service';
import { DialogController } from '../../core/ui/dialog-controller';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { askToSubmit } from '../ask-to-submit';
import { CentrePhotoComponent } from '../centre-photo.component';
import { monthRatings } from '../volunteer-image/month-ratings';
import { PointsComponent } from './points.component';
import {
  Claim,
  CLAIMS,
  demanded,
  givenTo,
  hasScreenshot,
  initiativesOf,
  isCompleted,
  isEmpty,
  isShown,
  isYes,
  MarkName,
  Marks,
  MEETINGS,
  monthsOf,
  noMarks,
  partsOf,
  savedMarks,
  savedOf,
  selfReport,
  starsAfter,
  verification,
  WAYS,
} from './rubric';
import { VerdictComponent } from './verdict.component';

/** What a volunteer says of the centre's year, and what the teacher thinks of it. */
@Component({
  selector: 'app-centre-rubric',
  imports: [UI, NgTemplateOutlet, CentrePhotoComponent, PointsComponent, VerdictComponent],
  templateUrl: './centre-rubric.component.html',
  styleUrl: './centre-rubric.component.css',
})
export class CentreRubricComponent implements OnInit {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialogCtrl = inject(DialogController);
  private readonly teacher = inject(UserSessionService).teacher_id() ?? '';

  readonly opened = input.required<MappedVolunteer>();
  readonly position = input<Position>();
  /** Tells whether the server may have another evaluation now than the list shows. */
  readonly left = output<boolean>();

  /** As the server has it: another phone may have evaluated since the list was read. */
  protected readonly volunteer = linkedSignal(() => this.opened());
  /**
   * Keyed by VolId. The answer of ask and the list row handed over in ngOnInit have the same
   * envelope shape, so value, isFinal and show can read either.
   */
  protected readonly saved = new EditedRecord<Code, ResponseEnvelope<MappedVolunteer>>({
    name: (volunteer) => `evaluation/${volunteer}`,
    ask: async (volunteer) => {
      const answer = await this.ulorService.HvbVolunMapListByBlk({ TchrId: this.teacher });
      const result = rowsOf(answer).find(({ VolId }) => sameCode(VolId, volunteer));
      // A volunteer who is not among the rows gives undefined, not an envelope with an empty
      // result; the non-null assertions below rely on that.
      return result && { dataStatus: true, result };
    },
    value: ({ result }) => givenTo(result!),
    isFinal: ({ result }) => isCompleted(result!),
    overtaken: 'Already Data Saved',
    show: ({ result }) => {
      // Setting the volunteer recomputes marks and initiatives from the saved evaluation. Whatever
      // the teacher had entered is gone then, so the unsaved flag must fall with it.
      this.volunteer.set(result!);
      this.isMarked = false;
    },
  });
  protected readonly report = computed(() => selfReport(this.volunteer().VolunResponse));
  protected readonly isReadOnly = computed(() => isCompleted(this.volunteer()));
  protected readonly marks = linkedSignal(() => {
    const saved = savedOf(this.volunteer());
    return saved ? savedMarks(saved, this.report()) : noMarks();
  });
  protected readonly initiatives = linkedSignal(() => initiativesOf(this.report(), savedOf(this.volunteer())));
  protected readonly ways = computed(() => partsOf(this.report().did_you_talk_them));
  protected readonly hasScreenshot = computed(() => hasScreenshot(this.report()));
  /**
   * A mark of 0 counts as given here; only an empty text, null or undefined is a gap.
   */
  private readonly missing = computed(() => demanded(this.report()).filter((name) => isEmpty(this.marks()[name])));
  private readonly isUndecided = computed(() => this.initiatives().some(({ verdict }) => !verdict));

  protected readonly isRefused = signal(false);
  /** "Verify is Required" shows below the initiatives. */
  protected readonly isVerifying = signal(false);
  private isMarked = false;
  /**
   * Set before the request goes out and not taken back on failure, because a failed answer does
   * not prove that the server stored nothing.
   */
  private isTried = false;
  protected readonly isUnsaved = () => this.isMarked;

  protected readonly groups = CLAIMS;
  protected readonly MEETINGS = MEETINGS;
  protected readonly WAYS = WAYS;
  protected readonly isYes = isYes;
  protected readonly isShown = isShown;

  /** Of the first place and the first material nothing may have been sent. */
  protected readonly missingPhoto = ({ number }: Claim) => (number > '4.1' ? 'Image not uploaded' : 'No image');
  /**
   * The numbers are compared as texts: '4.2' and '4.3' come after '4.1', while '3.1' to '3.3' come
   * before it. So only the second and third material get this wording.
   */
  protected readonly missingPurpose = ({ number }: Claim) => (number > '4.1' ? 'No data found' : '');

  protected readonly lacks = (name: keyof Marks) => this.isRefused() && this.missing().includes(name);
  /**
   * Among the demanded names only those of the months contain "attd", so one gap in any month
   * flags the whole block.
   */
  protected readonly lacksMonths = computed(() => this.isRefused() && this.missing().some((name) => /attd/.test(name)));
  protected readonly lacksVerdict = computed(() => this.isVerifying() && this.isUndecided());

  ngOnInit() {
    this.saved.know(this.opened().VolId, { dataStatus: true, result: this.opened() });
  }

  protected mark(name: MarkName, value: Code) {
    // A completed evaluation stays as it is, and isMarked must not rise for a tap that changes
    // nothing.
    if (this.isReadOnly()) return;
    this.isMarked = true;
    this.marks.update((marks) => ({ ...marks, [name]: value }));
  }

  protected star(tapped: number) {
    this.mark('volun_overall_performance', starsAfter(this.marks().volun_overall_performance, tapped));
  }

  protected judge(place: number, verdict: number) {
    this.isMarked = true;
    this.isVerifying.set(true);
    // The place is the index in initiatives. Rows are replaced, not changed in place, so that the
    // signal notices the new verdict.
    this.initiatives.update((rows) => rows.map((row, index) => (index === place ? { ...row, verdict } : row)));
  }

  protected readonly openModal = oneAtATime(async () => {
    const { default: component } = await ofSession(import('../volunteer-image/volunteer-image.page'));
    const { VolName: volName, VolId: volId } = this.volunteer();
    // The dialog takes its months as the JSON of a list with one entry, and hands back a list
    // whose first entry is read below.
    const Modaldata = JSON.stringify([monthsOf(this.marks())]);
    const modal = await this.dialogCtrl.create({
      component,
      componentProps: { volName, volId, Modaldata, edit: this.isReadOnly() ? 1 : 2 },
      cssClass: 'fullscreen',
      backdropDismiss: false,
    });
    await modal.present();
    modal.onDidDismiss<MonthRatings[]>().then(({ role, data }) => {
      // A dialog closed without submitting changes nothing. The read-only state is asked again
      // because the volunteer may have been replaced while the dialog was open.
      if (role !== 'submit' || !data?.length || this.isReadOnly()) return;
      const ratings = monthRatings(data[0]);
      // Both sides pass through monthRatings before their texts are compared, so submitting the
      // months unchanged does not count as an edit.
      if (JSON.stringify(ratings) !== JSON.stringify(monthRatings(this.marks()))) this.isMarked = true;
      this.marks.update((marks) => ({ ...marks, ...ratings }));
    });
  });

  protected readonly onSave = async () => {
    // Missing marks come before open verdicts, so the teacher sees one kind of gap at a time. The
    // flag also turns on the hints of lacks and lacksMonths.
    this.isRefused.set(!!this.missing().length);
    if (this.isRefused()) {
      this.alertService.error('Please enter valid data');
      showFirstGap();
    } else if (this.isUndecided()) {
      this.isVerifying.set(true);
      this.alertService.error('Please verify all questions');
      showFirstGap();
    } else if (await askToSubmit(this.alertService)) {
      // Without success the entries and isMarked stay, and the teacher can try again.
      if (!(await this.send())) return;
      this.isMarked = false;
      // The page may have been closed during the request, and emitting from a destroyed
      // component's output throws.
      if (!this.destroyRef.destroyed) this.left.emit(true);
    }
  };

  private send(): Promise<boolean> {
    this.isTried = true;
    const context = { volunteer: this.volunteer().VolId, teacher: this.teacher, position: this.position() };
    // The id can stay empty here, since givenTo does not look at it.
    const record = verification(this.marks(), this.initiatives(), { id: '', ...context });
    return this.saved.replace(givenTo(this.volunteer(), record), async ({ result }) => {
      // The id comes from the record passed in at the time of sending, not from the one on the
      // screen, so an evaluation that already exists there keeps its id.
      const records = { ...record, id: savedOf(result!)?.id ?? '' };
      return this.alertService.outcome(await this.ulorService.HvbVolunResponseTcVerify({ records }));
    });
  }

  protected readonly goBack = () => this.left.emit(this.isTried);
}
