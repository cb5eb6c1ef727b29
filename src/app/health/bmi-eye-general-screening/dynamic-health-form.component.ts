import { afterNextRender, Component, computed, inject, Injector, input, output } from '@angular/core';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { patiently } from '../../core/feedback/patiently';
import { UploadService } from '../../core/files/upload.service';
import { today } from '../../core/ui/day';
import { FileRule } from '../../core/ui/file-rule';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { photoText } from '../screening/photo-text';
import { Answer, QuestionGroup } from '../screening/question-group';
import { KIND } from '../screening/question-master';
import { AnswerChange, setFormValidation } from '../screening/screening-form';

/** How long (ms) a photo may take on its way before it is kept here. */
const PATIENCE = 30_000;

const LIMIT = 5 * 1024 * 1024;

/** Height and weight. */
const NUMBERS = [14, 15];

/** A list of health questions, with the sub-questions that their answers open. */
@Component({
  selector: 'app-dynamic-health-form',
  imports: [UI],
  templateUrl: './dynamic-health-form.component.html',
  styleUrls: ['../screening/choices.css', './dynamic-health-form.component.css'],
})
export class DynamicHealthFormComponent {
  private readonly uploads = inject(UploadService);
  private readonly network = inject(NetworkService);
  private readonly alertService = inject(AlertService);
  private readonly injector = inject(Injector);

  readonly list = input.required<readonly QuestionGroup[]>();
  /** After a save that was refused or tried: says what is missing. */
  readonly submitted = input(false);
  readonly changed = output<AnswerChange>();

  protected readonly KIND = KIND;
  protected readonly today = today();
  protected readonly camera = {
    limit: LIMIT,
    tooLarge: 'File Can`t uploaded because Image size should not exceed 5 MB',
    size: { width: 900, height: 600, quality: 100 },
  };
  protected readonly gallery: FileRule = {
    limit: LIMIT,
    tooLarge: 'File Can`t uploaded because Image size should not exceed 5MB',
    wrongType: 'Only jpg and png allowd',
    mild: 'type',
  };

  protected onChange(group: QuestionGroup, answer: Answer | null | undefined) {
    group.answer.set(answer ?? '');
    this.changed.emit({ group, list: this.list() });
  }

  protected readonly keyboardOf = ({ question }: QuestionGroup) =>
    NUMBERS.includes(question.controlName) ? 'decimal' : 'text';

  protected turn(card: QuestionGroup, element: HTMLElement) {
    const gap = setFormValidation(this.list(), card, !card.showsSubques());
    if (gap !== undefined) this.alertService.warning(`Please Fill Question ${gap + 1}`);
    // The card that has closed above it may have drawn it out of view.
    const show = () => (gap === undefined ? element.scrollIntoView({ block: 'nearest' }) : showFirstGap());
    afterNextRender({ read: () => void show() }, { injector: this.injector });
  }

  /** By question, what sends its photo. */
  protected readonly senders = computed(
    () => new Map(this.list().map((group) => [group, (photo: File) => this.commonFileUpload(group, photo)])),
  );

  /**
   * Uploads the photo at once. Without network, or with too little of it, the answer holds it until it is sent. Whoever
   * leaves the page before that finds it again.
   */
  private async commonFileUpload(group: QuestionGroup, photo: File) {
    const upload = this.network.isOnline() ? this.uploads.upload(photo) : Promise.resolve(undefined);
    const arrival = patiently(upload, undefined, PATIENCE);
    const text = await photoText(photo).catch(() => undefined); // it may arrive all the same
    group.underway = text;
    this.changed.emit({ group, list: this.list() });
    const key = await arrival;
    if (group.underway === text) group.underway = undefined;
    if (key) this.alertService.success('File Uploaded Successfully');
    return key === undefined ? text : key;
  }
}
