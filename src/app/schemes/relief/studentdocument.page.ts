import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { ReliefApplication, ReliefRequest } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { NavigateService } from '../../core/feedback/navigate.service';
import { OVERTAKEN } from '../../core/feedback/overtaken';
import { UploadService } from '../../core/files/upload.service';
import { ResponseEnvelope, rowsWithin, sameCode } from '../../core/http/envelope';
import { UnansweredService } from '../../core/http/unanswered.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { FileRule } from '../../core/ui/file-rule';
import { showFirstGap } from '../../core/ui/first-gap';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { DecidedReliefService } from './decided-relief.service';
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
  private readonly unanswered = inject(UnansweredService);
  private readonly decided = inject(DecidedReliefService);
  private readonly navigate = inject(NavigateService);
  private readonly isInView = inView();

  readonly injurytype = input<string>();
  readonly studenttype = input<string>();
  /** What the first step has asked for. */
  readonly applicationData = input<string>();

  protected readonly application = computed<ReliefApplication>(() => JSON.parse(this.applicationData() ?? '{}'));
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

  protected readonly send = (file: File) => this.uploadService.upload(file, { bucket: this.environment.reliefFolder });

  protected readonly save = async () => {
    const form = this.form();
    form.markAllAsTouched();
    if (form.invalid) {
      this.alertService.error('Please fill all required fields');
      showFirstGap();
      return;
    }
    const kind = `relief/${this.application().StudId}`;
    const answer = await this.unanswered.inTurn(kind, this.applicationData(), () => this.file(kind));
    if (!answer?.dataStatus) return this.alertService.refused(answer);
    this.decided.application = this.applicationData()!;
    if (this.form() === form) this.isSent.set(true);
  };

  /** By its id the server knows what it has of the pupil already. */
  private async file(kind: string): Promise<ResponseEnvelope | undefined> {
    const applicationData = this.application();
    const details = await this.ulorService.getStudentDetails(applicationData.StudId);
    if (!details) return undefined;
    const IdexId = rowsWithin(details.result)[0]?.IdexId ?? applicationData.IdexId;
    if (!sameCode(IdexId, applicationData.IdexId) && !(await this.unanswered.sent(kind))) return this.overtaken();
    const application: ReliefRequest = {
      IndxId: '',
      injrytyp: this.injurytype(),
      stdtyp: this.studenttype(),
      applicationData: { ...applicationData, IdexId },
    };
    return this.unanswered.send(kind, true, () => this.ulorService.SaveBreadWinnigsScheme({ records: [application] }));
  }

  /** Another phone has applied for the pupil: the details show it. */
  private async overtaken(): Promise<ResponseEnvelope> {
    this.decided.application = this.applicationData()!;
    if (this.isInView()) await this.navigate.back('/tabs/studentdetails');
    return { dataStatus: false, message: OVERTAKEN };
  }
}
