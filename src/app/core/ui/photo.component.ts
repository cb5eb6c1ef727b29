import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  OnDestroy,
  output,
  resource,
  signal,
} from '@angular/core';
import { ControlContainer } from '@angular/forms';
import { CameraService } from '../device/camera.service';
import { FilesService } from '../device/files.service';
import { AlertService } from '../feedback/alert.service';
import { UploadService } from '../files/upload.service';
import { FileRule, kindOf, PICTURES, refusalOf } from './file-rule';
import { FilmDirective } from './film.directive';
import { IONIC } from './ionic';
import { Transfers } from './transfers';
import { ValueControl } from './value-control';

/** An attribute alone stands for the usual rule, as in `<app-photo camera gallery />`. */
const way = (types: readonly string[]) => (rule: FileRule | '' | boolean) =>
  rule === false ? undefined : { types, ...(typeof rule === 'object' && rule) };

interface ChosenFile {
  name: string;
  address: string;
}

/**
 * A photo or document, uploaded as soon as it is chosen. The form holds its key in the storage. The page's action
 * buttons wait for an upload that is under way.
 */
@Component({
  selector: 'app-photo',
  imports: [IONIC, FilmDirective],
  template: `
    @if (shown(); as shown) {
      <div class="shown">
        @if (shown.kind === 'video') {
          <video controls controlsList="nodownload" [src]="shown.address"></video>
        } @else if (shown.kind === 'picture' && shown.address) {
          <button type="button" class="view" aria-label="View" (click)="view()">
            <img alt="Photo" [src]="shown.address" />
          </button>
        } @else {
          <button type="button" class="view name" (click)="view()">
            <ion-icon name="document-text" />
            {{ busy() ? shown.name : viewText() || shown.name }}
          </button>
        }
        @if (busy()) {
          <ion-progress-bar type="indeterminate" aria-label="Uploading" />
        } @else if (!disabled()) {
          <button type="button" class="delete" aria-label="Delete" (click)="change('')">
            <ion-icon name="trash" />
          </button>
        }
      </div>
    }
    @if (unsent(); as file) {
      <div class="again">
        <button type="button" class="app-control" (click)="begin(file)">
          <ion-icon name="refresh" />
          <span>
            Try again
            <small>{{ file.name }}</small>
          </span>
        </button>
        <button type="button" class="delete" [attr.aria-label]="'Delete ' + file.name" (click)="letGo()">
          <ion-icon name="trash" />
        </button>
      </div>
    }
    @if (!disabled() && !(once() && shown())) {
      <div class="ways" data-once>
        @if (camera(); as rule) {
          <button type="button" class="app-control" (click)="photograph(rule)">
            <ion-icon name="camera" />
            {{ cameraText() }}
          </button>
        }
        @if (camera() && gallery() && between(); as word) {
          <span>{{ word }}</span>
        }
        @if (gallery(); as rule) {
          <button type="button" class="app-control" (click)="take(choose(rule), rule)">
            <ion-icon name="images" />
            Gallery
          </button>
        }
        @if (file(); as rule) {
          <button type="button" class="app-control" (click)="take(choose(rule), rule)">
            <ion-icon name="document-attach" />
            {{ fileText() }}
          </button>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .ways {
      display: flex;
      gap: 12px;
    }
    .ways span {
      align-self: center;
    }
    .ways button {
      flex-direction: column;
      gap: 4px;
      justify-content: center;
      min-height: 72px;
      color: var(--ion-color-primary);
      text-align: center;
    }
    .ways ion-icon {
      font-size: 26px;
      opacity: 1;
    }
    .again {
      position: relative;
      margin-bottom: 12px;
    }
    .again .app-control {
      padding-inline-end: 60px;
      color: var(--ion-color-primary);
    }
    small {
      display: block;
      font-size: 0.8125rem;
      color: var(--app-muted);
    }
    .shown {
      position: relative;
      margin-bottom: 12px;
      overflow: hidden;
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    .view {
      display: block;
      width: 100%;
      min-height: 56px;
      padding: 0;
      color: inherit;
      background: none;
    }
    img,
    video {
      display: block;
      width: 100%;
      max-height: 240px;
      object-fit: contain;
      background: #e6ebf0;
    }
    .name {
      display: flex;
      gap: 10px;
      align-items: center;
      padding: 12px 60px 12px 14px;
      font-size: 0.9375rem;
      line-height: 1.35;
      overflow-wrap: anywhere;
      text-align: start;
    }
    .name ion-icon {
      flex: none;
      font-size: 24px;
      color: var(--ion-color-primary);
    }
    .delete {
      position: absolute;
      top: 6px;
      right: 6px;
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      font-size: 22px;
      color: var(--ion-color-danger);
      background: #fff;
      border-radius: 50%;
    }
    ion-progress-bar {
      position: absolute;
      bottom: 0;
    }
  `,
  host: { role: 'group', '[attr.aria-label]': 'label?.()' },
})
export class PhotoComponent extends ValueControl<string> implements OnDestroy {
  private readonly cameraService = inject(CameraService);
  private readonly files = inject(FilesService);
  private readonly uploadService = inject(UploadService);
  private readonly alertService = inject(AlertService);
  private readonly transfers = inject(Transfers);
  private readonly container = inject(ControlContainer, { optional: true });

  readonly camera = input(undefined, { transform: way(PICTURES) });
  readonly gallery = input(undefined, { transform: way(PICTURES) });
  readonly file = input(undefined, { transform: way([...PICTURES, 'pdf']) });
  readonly cameraText = input('Camera');
  /** Stands between the camera and the gallery. */
  readonly between = input<string>();
  readonly fileText = input('File');
  /** What a document shows in place of its name. */
  readonly viewText = input<string>();
  /** Another file can be chosen once this one has been deleted. */
  readonly once = input(false, { transform: booleanAttribute });
  /** Empty says nothing. */
  readonly uploaded = input('File Uploaded Successfully');
  readonly failed = input('Error in Uploading File please try again');
  /** Said when the storage doesn't have the file. */
  readonly missing = input('Error in getting document');
  /** The chosen file broke the rule; what was said about it. */
  readonly refused = output<string>();
  /** Gives what the form keeps of the file, or undefined when that failed. */
  readonly send = input((file: File) => this.uploadService.upload(file));
  /** Shows a stored file; the name tells its kind when the key doesn't. */
  readonly open = input((key: string, name?: string): unknown =>
    this.uploadService.openStored(key, this.missing(), name),
  );

  get form() {
    return this.container?.control?.root;
  }

  private taking = {};
  /** The file on its way shows at once. */
  private readonly sending = signal<ChosenFile | undefined>(undefined);
  readonly busy = computed(() => !!this.sending());
  /** The one that didn't arrive: a photo of a lesson can't be taken again the next day. */
  readonly unsent = signal<File | undefined>(undefined);

  /** What was chosen here, by its key in the storage, which may tell nothing of the kind of file. */
  private readonly own = new Map<string, ChosenFile>();
  private readonly address = resource({
    params: () => this.value() || undefined,
    loader: async ({ params: key }) =>
      this.own.has(key) || kindOf(key) === 'document' ? undefined : await this.uploadService.addressOf(key),
  });
  protected readonly shown = computed(() => {
    const key = this.value();
    const sending = this.sending();
    if (sending || !key) return sending && { ...sending, kind: kindOf(sending.name) };
    const own = this.own.get(key);
    const name = key.split('/').at(-1)!;
    return { name, address: own?.address ?? this.address.value(), kind: kindOf(own?.name ?? name) };
  });

  protected choose({ types, accept }: FileRule) {
    return this.files.choose(accept ?? types?.map((type) => `.${type}`).join() ?? '');
  }

  /** The action buttons wait while the phone still works on the photo, too. An earlier file goes on meanwhile. */
  protected photograph(rule: FileRule) {
    const taken = this.take(this.cameraService.takePhoto(rule), rule).then(() => true);
    this.taking = { form: this.form };
    this.transfers.start(this.taking, taken, () => undefined);
  }

  protected async take(choice: Promise<File | undefined>, rule: FileRule) {
    const file = await choice;
    if (!file) return this.touched();
    const refusal = refusalOf(file, rule);
    if (refusal) {
      const isMild = rule.mild === 'type' ? refusal === rule.wrongType : rule.mild;
      this.alertService[isMild ? 'warning' : 'error'](refusal);
      return this.refused.emit(refusal);
    }
    this.begin(file);
  }

  protected begin(file: File) {
    this.transfers.start(this, this.transfer(file), () => this.begin(file));
  }

  /** Gives false when the file didn't arrive, and nothing has taken its place meanwhile. */
  private async transfer(file: File): Promise<boolean> {
    const sending = { name: file.name, address: URL.createObjectURL(file) };
    this.sending.set(sending);
    this.unsent.set(undefined);
    const key = await this.send()(file).catch((error: unknown) => void console.error(file.name, error));
    if (this.sending() !== sending) return true;
    this.sending.set(undefined);
    if (!key) {
      this.unsent.set(file);
      this.alertService.refused(undefined, this.failed());
      return false;
    }
    this.own.set(key, sending);
    this.change(key);
    if (this.uploaded()) this.alertService.success(this.uploaded());
    return true;
  }

  protected view() {
    const key = this.value();
    if (key && !this.busy()) this.open()(key, this.own.get(key)?.name);
  }

  /** What the page puts here belongs to another record: a file still on its way must not land in it. */
  override writeValue(key: string | null) {
    this.letGo();
    super.writeValue(key);
  }

  ngOnDestroy() {
    this.letGo();
    this.transfers.drop(this.taking); // a logout leaves it without an answer
    for (const { address } of this.own.values()) URL.revokeObjectURL(address);
  }

  protected letGo() {
    this.sending.set(undefined);
    this.unsent.set(undefined);
    if (this.transfers.drop(this)) this.alertService.error(this.failed());
  }
}
