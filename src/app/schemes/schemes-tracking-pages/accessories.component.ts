import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import type { AccessoriesRecord } from '../../core/api/schemes';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { EditedRecord } from '../../core/http/edited-record';
import { ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { AppEnvironment } from '../../core/settings/app-environment';
import { showFirstGap } from '../../core/ui/first-gap';
import { leadBack } from '../../core/ui/lead-back';
import { UI } from '../../core/ui/ui';
import { HEADSETS } from '../tracking/tracking-tiles';
import { ACCESSORIES, accessoryForm, askFunctional, capFunctional, FUNCTIONAL } from './accessory-forms';

/** How many headsets or computers came, and how they are kept. The page has the button for `submit`. */
@Component({
  selector: 'app-accessories',
  imports: [UI],
  templateUrl: './accessories.component.html',
  styles: `
    form {
      padding: 16px 16px 0;
    }
    .note {
      margin: 0 0 16px;
      line-height: 1.5;
    }
    .note b {
      color: var(--ion-color-danger);
    }
    .note a {
      padding-block: 12px;
    }
  `,
})
export class AccessoriesComponent implements OnInit {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly session = inject(UserSessionService);
  private readonly leadBack = leadBack();
  protected readonly guide =
    inject(AppEnvironment).languageSiteUrl + '/level?lesson=help&topic=introduction_to_trevanu';

  readonly type = input.required<number>();
  protected readonly isHeadsets = computed(() => this.type() === HEADSETS);
  protected readonly accessories = computed(() => ACCESSORIES[this.type()]);
  protected readonly functional = FUNCTIONAL;
  protected readonly form = signal<FormGroup | undefined>(undefined);

  private readonly school = this.session.school_id() || this.session.school_key_id();
  readonly saved = new EditedRecord<number, ResponseEnvelope<AccessoriesRecord[]>>({
    name: (type) => `accessories/${type}`,
    ask: (Type) => this.ulorService.SchemesAccessoriesGet({ SchlId: this.school, Type }),
    value: (answer, type) => this.formWith(answer, type).value,
    show: (answer, type) => this.form.set(this.formWith(answer, type)),
  });
  private readonly formWith = (answer: ResponseEnvelope<AccessoriesRecord[]>, type: number) =>
    accessoryForm(type, this.session.catty_id(), rowsOf(answer)[0]);

  readonly isUnsaved = () => !!this.form()?.dirty;

  ngOnInit() {
    return this.saved.read(this.type());
  }

  protected readonly limitText = (form: FormGroup, name: string) =>
    `Enter only 0-${form.controls[name].getError('upTo') ?? ''}`;
  protected readonly isConnected = () => sameCode(this.form()!.value['HtLabs'], 1);
  protected readonly htlabChange = () => this.isHeadsets() && askFunctional(this.form()!);
  protected readonly restrictFun = () => this.isHeadsets() && capFunctional(this.form()!);

  readonly submit = async () => {
    const form = this.form()!;
    if (form.invalid) {
      form.markAllAsTouched();
      this.alertService.warning('Form is invalid');
      showFirstGap();
      return;
    }
    const isSaved = await this.saved.replace(form.value, async (stored) => {
      const IndexId = rowsOf(stored)[0]?.IndexId ?? '';
      const records = { ...form.value, IndexId, SchlId: this.school, Type: String(this.type()) };
      return this.alertService.outcome(
        await this.ulorService.SchemesAccessoriesCUD({ records }),
        'There is some error',
      );
    });
    if (!isSaved) return;
    form.markAsPristine();
    await this.leadBack('/tabs/schemes-tracking');
  };
}
