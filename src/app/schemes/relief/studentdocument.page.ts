import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { ReliefApplication, ReliefDetails, ReliefRequest } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { NavigateService } from '../../core/feedback/navigate.service';
import { UploadService } from '../../core/files/upload.service';
import { EditedRecord } from '../../core/http/edited-record';
import { ResponseEnvelope, rowsWithin } from '../../core/http/envelope';
import { AppEnvironment } from '../../core/settings/app-environment';
import { FileRule } from '../../core/ui/file-rule';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { onOpened } from '../../core/ui/on-opened';
import { UI } from '../../core/ui/ui';
import { ReliefCaseComponent } from './relief-case.component';
import { documentsFor } from './relief-documents';
import { toldIn } from './relief-fields';
import { ReliefStepsService } from './relief-steps.service';

/** The second step of an application for the relief fund: its documents. Then it is sent. */
@Component({
  selector: 'app-studentdocument',
  imports: [UI, ReliefCaseComponent],
  templateUrl: './studentdocument.page.html',
  styleUrl: './relief.css',
})
export default class StudentdocumentPage {
  private readonly ulorService = inject(UlorService);
  private readonly uploadService = inject(UploadService);
  private readonly alertService = inject(AlertService);
  private readonly environment = inject(AppEnvironment);
  private readonly steps = inject(ReliefStepsService);
  private readonly navigate = inject(NavigateService);
  private readonly isInView = inView();

  readonly injurytype = input<string>();
  readonly studenttype = input<string>();
  /** What the first step has asked for. */
  readonly applicationData = input<string>();

  protected readonly application = computed<ReliefApplication>(() => JSON.parse(this.applicationData() ?? '{}'));
  /** Only the first step leads here. */
  protected readonly isBegun = computed(() => !!this.applicationData() && !!this.steps.details);
  protected readonly documents = computed(() => documentsFor(this.studenttype(), this.injurytype()));
  protected readonly rule: FileRule = {
    limit: 3 * 1024 * 1024,
    types: undefined,
    accept: 'image/*,application/pdf',
  };
  /** Each application has documents of its own. */
  protected readonly form = computed(() => {
    this.application();
    const controls = this.documents().map(({ name }) => [name, new FormControl('', Validators.required)]);
    const form = new FormGroup<Record<string, FormControl<string | null>>>(Object.fromEntries(controls));
    form.valueChanges.subscribe(() => this.isSent.set(false));
    return form;
  });
  /** Until another document is put in, there is nothing new to send. */
  protected readonly isSent = linkedSignal({ source: this.form, computation: () => false });

  /** Of the details their own page asks. */
  protected readonly isUnsaved = () => this.form().dirty && !this.isSent();

  protected readonly saved = new EditedRecord<ReliefApplication, ResponseEnvelope<ReliefDetails[]>>({
    name: ({ StudId }) => `relief/${StudId}`,
    ask: ({ StudId }) => this.ulorService.getStudentDetails(StudId),
    value: ({ result }) => toldIn(rowsWithin(result)[0] ?? {}),
    show: () => {
      if (this.saved.isKnown()) void this.showDetails(); // later than at the opening: another phone was faster
    },
  });
  readonly ionViewWillEnter = onOpened(this.application, (application) => {
    const { details } = this.steps;
    this.saved.forget();
    if (details) this.saved.know(application, details);
  });

  protected readonly send = (file: File) => this.uploadService.upload(file, { bucket: this.environment.reliefFolder });

  protected readonly save = async () => {
    const form = this.form();
    form.markAllAsTouched();
    if (form.invalid) {
      this.alertService.error('Please fill all required fields');
      showFirstGap();
      return;
    }
    const application = this.application();
    const isSaved = await this.saved.replace(toldIn(application), async ({ result }) => {
      // By its id the server knows what it has of the pupil already.
      const IdexId = rowsWithin(result)[0]?.IdexId ?? application.IdexId;
      const request: ReliefRequest = {
        IndxId: '',
        injrytyp: this.injurytype(),
        stdtyp: this.studenttype(),
        applicationData: { ...application, IdexId },
      };
      const answer = await this.ulorService.SaveBreadWinnigsScheme({ records: [request] });
      if (!answer?.dataStatus) this.alertService.refused(answer);
      return !!answer?.dataStatus;
    });
    if (!isSaved) return;
    this.steps.decided = this.applicationData()!;
    if (this.form() === form) this.isSent.set(true);
  };

  /** Another phone has applied for the pupil: the first step shows it. */
  private async showDetails() {
    this.steps.decided = this.applicationData()!;
    if (this.isInView()) await this.navigate.back('/tabs/studentdetails');
  }
}
