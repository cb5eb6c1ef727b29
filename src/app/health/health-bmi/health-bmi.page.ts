import { Component, computed, ElementRef, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { AlertService } from '../../core/feedback/alert.service';
import { showFirstGap } from '../../core/ui/first-gap';
import { UI } from '../../core/ui/ui';
import { CheckupPage, NEW, STORED } from '../checkup/checkup-page';
import { Bmi } from '../checkup/checkup-records';
import { bmiOf } from './bmi';

const size = () => new FormControl<number | null>(null, Validators.required);

/** The second page of a pupil's checkup. */
@Component({
  selector: 'app-health-bmi',
  imports: [UI],
  templateUrl: './health-bmi.page.html',
  styleUrl: './health-bmi.page.css',
})
export default class HealthBmiPage extends CheckupPage<'bmi'> {
  protected readonly table = 'bmi';
  private readonly alertService = inject(AlertService);

  protected readonly form = new FormGroup({ height: size(), weight: size() });
  private readonly entered = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  protected readonly mayCalculate = computed(() => !!this.entered().height && !!this.entered().weight);
  protected readonly bmiValue = signal('');
  protected readonly isUnsaved = () => this.form.dirty;
  private readonly result = viewChild<ElementRef<HTMLElement>>('result');

  constructor() {
    super();
    this.form.valueChanges.subscribe(() => this.bmiValue.set(''));
  }

  protected show([row]: readonly Bmi[]) {
    if (row) this.form.disable();
    else this.form.enable();
    this.form.reset(row && { height: Number(row.height), weight: Number(row.weight) });
    this.bmiValue.set(row?.bmivalue ?? '');
  }

  protected readonly onCalcultate = () => {
    if (!this.isFilled()) return;
    const { height, weight } = this.form.getRawValue();
    const bmi = bmiOf(height!, weight!);
    if (!bmi) return this.alertService.error('Please enter valid height(50-200) & weight(8-120)');
    this.bmiValue.set(String(bmi));
    // On a small phone it comes below the edge.
    setTimeout(() => this.result()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'nearest' }));
  };

  protected readonly onNext = async () => {
    if (this.sync() === NEW) {
      if (!this.isFilled()) return;
      if (!this.bmiValue()) {
        this.alertService.error('Please calculate BMI value');
        showFirstGap();
        return;
      }
      const { height, weight } = this.form.getRawValue();
      const row = { height: String(height), weight: String(weight), bmivalue: this.bmiValue() };
      await this.checkups.store(this.table, this.pupil(), [row]);
      this.form.markAsPristine();
    }
    await this.goOn('health-general');
  };

  private isFilled(): boolean {
    if (this.form.valid || this.sync() === STORED) return true;
    this.alertService.error('Please Fill all the Required Fields');
    this.form.markAllAsTouched();
    showFirstGap();
    return false;
  }
}
