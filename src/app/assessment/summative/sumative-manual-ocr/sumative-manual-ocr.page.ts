import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { NetworkService } from '../../../core/device/network.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { UserSessionService } from '../../../core/session/user-session.service';
import { showFirstGap } from '../../../core/ui/first-gap';
import { UI } from '../../../core/ui/ui';
import { ViewerService } from '../../../core/viewers/viewer.service';
import { ApiService } from '../../framework/api.service';
import { sectionsTaught } from '../../framework/classroom-lists';
import { listAddress } from '../../framework/from-list';
import { OpenedClass } from '../../framework/open-class.service';
import { findWindow, inClass } from '../../framework/records';
import { checkStdIsIn, countingRows, problemOf, pupilOf, recordedPupil, sheetData, SheetRow } from '../answer-sheet';
import { MarkPupil } from '../manual-marks';
import { ManualResults } from '../manual-results.service';
import { SheetRowsComponent } from '../sheet-rows.component';
import { addressOf, SheetPhoto } from '../sheet-photo';
import { ReadPhoto, SheetPhotos } from '../sheet-photos';
import { FEWEST, getAlignedData } from '../sheet-text';
import { SummativeClass, summativeType, summativeWindows } from '../summative-class';

/** Reads the results of a section from photos of the answer sheets. The teacher checks the lines of one after the other. */
@Component({
  selector: 'app-sumative-manual-ocr',
  imports: [UI, SheetRowsComponent],
  templateUrl: './sumative-manual-ocr.page.html',
  styleUrl: './sumative-manual-ocr.page.css',
})
export default class SumativeManualOcrPage {
  private readonly apiService = inject(ApiService);
  private readonly session = inject(UserSessionService);
  private readonly files = inject(AssessmentFilesService);
  private readonly results = inject(ManualResults);
  private readonly alertService = inject(AlertService);
  private readonly network = inject(NetworkService);
  private readonly viewer = inject(ViewerService);

  readonly asses_id = input<string>();
  readonly SelectedClass = input<string>();
  readonly selectedSec = input<string>();
  protected readonly list = listAddress('/tabs/summative-student');

  protected readonly username = this.session.ulor_username();
  private readonly opened = new OpenedClass<SummativeClass<MarkPupil>>('Summativeassessmenta');
  protected readonly chosen = this.opened.value;
  /** What the address leaves out is that of the opened class. */
  protected readonly place = computed(() => ({
    assess_id: this.asses_id() ?? this.chosen()?.studentlist[0]?.assess_id,
    SelectedClass: this.SelectedClass() ?? this.chosen()?.classdata,
    selectedSec: this.selectedSec() ?? this.firstSection(),
  }));
  private readonly firstSection = signal<string | undefined>(undefined);
  protected readonly pupils = computed(
    () => this.chosen()?.studentlist.filter((pupil) => inClass(pupil, this.place())) ?? [],
  );

  protected readonly photos = new SheetPhotos(() => {
    const { assess_id: asses_id, SelectedClass: class_studying_id, selectedSec: class_section } = this.place();
    return { udise_code: this.session.udise_code(), asses_id, class_studying_id, class_section };
  });
  /** Whether there are sheets that the device doesn't keep, or lines that the teacher has corrected. */
  protected readonly isUnsaved = () =>
    this.photos.read().some(({ photo }) => photo.id === undefined) || this.isCorrected();
  private readonly isCorrected = () => this.rows() !== this.readRows();
  /** Sheets that were submitted since the first one came up. */
  protected readonly submitted = signal(0);
  protected readonly sheet = computed((): ReadPhoto | undefined => this.photos.read()[0]);
  private readonly lines = computed(() => getAlignedData(this.sheet()?.text ?? ''));
  private readonly isClear = computed(() => this.lines().length >= FEWEST);
  /** As they were read, and as the teacher has corrected them. */
  private readonly readRows = computed(() =>
    this.isClear() ? this.lines().map((line) => untracked(() => checkStdIsIn(this.pupils(), line))) : [],
  );
  protected readonly rows = linkedSignal(() => this.readRows());
  /** What the server was told of a sheet: another try of the results doesn't tell it again. */
  private readonly told = new WeakMap<SheetPhoto, string>();

  constructor() {
    effect(() => {
      const sheet = this.sheet();
      if (!sheet) this.submitted.set(0);
      else if (!this.isClear()) untracked(() => this.photos.reTake(sheet));
    });
  }

  async ionViewWillEnter() {
    const [settings, chosen] = await Promise.all([
      this.files.classroom(),
      this.opened.read(),
      this.apiService.academicYear(),
      this.network.initializeNetworkEvents(),
    ]);
    this.firstSection.set(sectionsTaught(settings, this.SelectedClass() ?? chosen?.classdata)[0]);
    await this.photos.loadImages();
  }

  protected view(sheet: ReadPhoto) {
    return this.viewer.image(addressOf(sheet.photo));
  }

  protected readonly deleteCurrOcr = async () => {
    const sheet = this.sheet()!;
    if (await this.alertService.mayLeave(this.isCorrected(), 'Delete this sheet?')) await this.photos.drop(sheet);
  };

  /** The photo goes into the storage first, then the results to the server. Only then is the next sheet at hand. */
  protected readonly uploadImg = async () => {
    const [sheet, rows] = [this.sheet()!, this.rows()];
    const matched = rows.filter((row) => pupilOf(this.pupils(), row.number));
    if (!matched.length || rows.some(problemOf)) {
      this.alertService.warning('Form is invalid or no students matched in this sheet');
      showFirstGap();
      return;
    }
    const unknown = rows.filter((row) => row.isInvalidId).length;
    const text = `Lines that will be left out: ${unknown}`;
    if (unknown && !(await this.alertService.confirm('Invalid student id', text, 'Submit'))) {
      showFirstGap();
      return;
    }
    const recorded = await this.recorded(matched);
    if (!recorded.length) {
      this.alertService.warning('Enter valid student id');
      return;
    }
    if (!(await this.photos.upload(sheet.photo)) || !(await this.results.keep(recorded))) return;
    this.tellSheet(sheet.photo, rows);
    const refused = await this.results.send(recorded);
    if (refused?.length) this.rows.set(rows.filter((row) => pupilOf(refused, row.number)));
    if (!refused || refused.length) return;
    this.submitted.update((count) => count + 1);
    await this.photos.drop(sheet);
  };

  /** Those of the lines' pupils who have no result yet. */
  private async recorded(rows: readonly SheetRow[]): Promise<MarkPupil[]> {
    const window = findWindow((await summativeWindows(this.apiService)) ?? [], { id: this.place().assess_id });
    const marks = {
      academic_id: this.apiService.getacadamic_yearid(),
      teacher_id: this.username,
      assessment_type: summativeType(this.apiService),
      udise_code: this.session.udise_code(),
    };
    return countingRows(rows).flatMap((row) => {
      const pupil = pupilOf(this.pupils(), row.number)!;
      const canBeRecorded = row.skipped || pupil.questionset?.length;
      return canBeRecorded ? [recordedPupil({ ...pupil, question_set: window?.question_set }, row, marks)] : [];
    });
  }

  /** What the sheet says, beside the results. */
  private async tellSheet(photo: SheetPhoto, rows: readonly SheetRow[]) {
    const sheet_data = sheetData(rows);
    const text = JSON.stringify(sheet_data);
    if (this.told.get(photo) === text) return;
    this.told.set(photo, text);
    const answer = await this.apiService.postOcrResult1({
      school_id: this.session.schoolKey(),
      subject_id: this.chosen()?.subject,
      class_studying_id: this.place().SelectedClass,
      assess_id: photo.asses_id,
      file_name: photo.key!,
      processed: this.network.isOnline() ? 1 : 0,
      sheet_data,
    });
    if (answer !== undefined) return;
    this.told.delete(photo);
    this.alertService.warning('there is some error');
  }
}
