import { Component, computed, ElementRef, inject, signal, viewChild } from '@angular/core';
import { TitleCasePipe } from '@angular/common';
import { NavController } from '@ionic/angular/nav-controller';
import { ClassroomSettings, SavedClassroom } from '../../../core/api/assessment';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { rowsWithin } from '../../../core/http/envelope';
import { SaveTurns } from '../../../core/http/save-turns';
import { UserSessionService } from '../../../core/session/user-session.service';
import { KeyValueStoreService } from '../../../core/storage/key-value-store.service';
import { showGap } from '../../../core/ui/first-gap';
import { inView } from '../../../core/ui/in-view';
import { onOpened } from '../../../core/ui/on-opened';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { ClassEntry } from '../../framework/classroom-lists';
import { userInfo } from '../../framework/user-info';

/** Where a teacher states what they teach: every class selection of the assessments follows from it. */
@Component({
  selector: 'app-classroom-details',
  imports: [UI, TitleCasePipe],
  templateUrl: './classroom-details.page.html',
  styleUrl: './classroom-details.page.css',
})
export default class ClassroomDetailsPage {
  protected readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly store = inject(KeyValueStoreService);
  private readonly files = inject(AssessmentFilesService);
  private readonly saves = inject(SaveTurns);
  private readonly nav = inject(NavController);
  private readonly isInView = inView();

  private readonly mediaCard = viewChild.required('media', { read: ElementRef });
  private readonly classCard = viewChild.required('classes', { read: ElementRef });
  private readonly subjectCard = viewChild.required('subjects', { read: ElementRef });

  protected readonly user = userInfo();
  protected readonly classType = signal('');
  /** Whether it is known what the teacher has saved: else nothing may take its place. Undefined while it is being read. */
  protected readonly isKnown = signal<boolean | undefined>(undefined);

  private readonly classes = computed(() => this.apiService.classes().filter((row) => row.isSelected));
  private readonly subjects = computed(() => this.apiService.subjects().filter((row) => row.isSelected));
  private readonly media = computed(() => this.apiService.mediumOfInstructionsArray().filter((row) => row.isSelected));
  private readonly choice = computed((): SavedClassroom => {
    const classes = this.classes().map((row) => ({ id: row.id, class: row.class, section: this.taughtSections(row) }));
    return {
      class_type: this.classType(),
      class: JSON.stringify(classes),
      subject: JSON.stringify(this.subjects().map((row) => row.id)),
      medium_instruction: JSON.stringify(this.media().map((row) => row.medium_id)),
    };
  });
  private before = this.choice();
  protected readonly isUnsaved = () => JSON.stringify(this.choice()) !== JSON.stringify(this.before);

  protected readonly open = async () => {
    await this.saves.ended('classroom');
    if (!this.apiService.qv_common_master()) await this.apiService.getClassRoomDetails();
    const settings = await this.files.classroom();
    this.apiService.classroomDetails.set(settings?.saved_details ?? []);
    const [saved] = this.apiService.classroomDetails();
    if (saved) {
      this.classType.set(saved.class_type ?? '');
      this.apiService.chooseSaved(saved);
    }
    this.before = this.choice();
    this.isKnown.set(settings !== undefined && !!this.apiService.qv_common_master());
  };

  readonly ionViewWillEnter = onOpened(() => 0, this.open);

  protected onClassTypeSelectionHandler(classType: string) {
    this.classType.set(classType);
    this.apiService.onClassTypeSelection(classType);
    if (classType === 'multigrade') {
      for (const row of this.apiService.classes()) this.apiService.selectedClassChoice(row.class_id, []);
    }
  }

  /** Of each class. */
  protected readonly sections = computed(() =>
    this.apiService.classes().map(({ section }) => ({
      all: section.map(({ name }) => ({ label: name, value: name })),
      chosen: section.filter(({ isSelected }) => isSelected).map(({ name }) => name),
    })),
  );

  protected readonly onSaveBtnPress = async () => {
    const missing = (
      [
        [this.classes(), this.classCard, 'Please select class !'],
        [this.subjects(), this.subjectCard, 'Please select subjects!'],
        [this.media(), this.mediaCard, 'Please select medium of instructions!'],
      ] as const
    ).find(([chosen]) => !chosen.length);
    if (missing) {
      const [, card, text] = missing;
      this.apiService.displayToast(text, true);
      showGap(card().nativeElement);
      return;
    }
    const choice = this.choice();
    await this.saves.take('classroom', async () => {
      const stored = await this.store.getData<{ get_classroom?: ClassroomSettings }>('get_classroom');
      if (stored?.get_classroom) await this.keep(stored.get_classroom, choice);
      else await this.send(choice);
    });
  };

  /** All sections of the class unless some are picked. */
  private taughtSections(row: ClassEntry) {
    const picked = this.classType() === 'multigrade' ? [] : row.section.filter((section) => section.isSelected);
    return picked.length ? picked : row.section;
  }

  private async keep(settings: ClassroomSettings, choice: SavedClassroom) {
    const [first, ...others] = rowsWithin(settings.saved_details);
    settings.saved_details = [{ ...first, ...choice }, ...others];
    await this.store.set('get_classroom', { get_classroom: settings });
    await this.accept(choice);
    await this.nav.navigateBack('/tabs/menu');
  }

  private async send(choice: SavedClassroom) {
    const answer = await this.apiService.saveClassRoomDetails({
      school_id: this.session.schoolKey(),
      username: this.user.value()?.username,
      classtype_id: choice.class_type,
      medium_instruction_id: choice.medium_instruction,
      subject_id: choice.subject,
      class_id: choice.class,
    });
    if (!answer?.dataStatus) {
      this.alertService.warning('Unable to save classroom details');
      return;
    }
    await this.accept(choice);
    void this.toDashboard();
  }

  private async accept(choice: SavedClassroom) {
    await this.files.keepChosen(choice);
    this.before = choice;
    this.alertService.success('Classroom Details Updated');
  }

  /** It takes the settings from the same file. */
  private async toDashboard() {
    if ((await this.files.ownClassroom()) && this.isInView()) await this.nav.navigateRoot('/tabs/dashboard');
  }
}
