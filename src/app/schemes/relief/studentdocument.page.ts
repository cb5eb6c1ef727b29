import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { UploadService } from '../../core/files/upload.service';
import { Row } from '../../core/http/envelope';
import { AppEnvironment } from '../../core/settings/app-environment';
import { FileRule } from '../../core/ui/file-rule';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { ReliefCaseComponent } from './relief-case.component';
import { documentsFor } from './relief-documents';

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

  readonly injurytype = input<string>();
  readonly studenttype = input<string>();
  /** What the first step has asked for. */
  readonly applicationData = input<string>();

  protected readonly application = computed<Row>(() => JSON.parse(this.applicationData() ?? '{}'));
  protected readonly documents = computed(() => documentsFor(this.studenttype(), this.injurytype()));
  protected readonly rule: FileRule = { limit: 3 * 1024 * 1024 };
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

  /** Back at the details only the documents are lost. */
  protected readonly mayGoBack = () => this.alertService.mayLeave(this.form().dirty && !this.isSent());
  readonly mayLeave = () => this.alertService.mayLeave(!!this.applicationData() && !this.isSent());

  protected readonly send = (file: File) => this.uploadService.upload(file, { bucket: this.environment.reliefFolder });

  protected readonly save = async () => {
    const form = this.form();
    form.markAllAsTouched();
    if (form.invalid) {
      this.alertService.error('Please fill all required fields');
      showFirstGap();
      return;
    }
    const applicationData = this.application();
    // By its id the server knows what it has of the pupil already.
    const details = await this.ulorService.getStudentDetails(applicationData['StudId']);
    if (!details) return this.alertService.refused(details);
    const IdexId = details.result?.[0]?.['IdexId'] ?? applicationData['IdexId'];
    const application = {
      IndxId: '',
      injrytyp: this.injurytype(),
      stdtyp: this.studenttype(),
      applicationData: { ...applicationData, IdexId },
    };
    const answer = await this.ulorService.SaveBreadWinnigsScheme({ records: [application] });
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    if (this.form() === form) this.isSent.set(true);
  };
}
