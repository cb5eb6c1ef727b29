import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { provideIonicAngular } from '@ionic/angular/provide';
import './icons';
import { Code } from '../http/envelope';
import { PickerOption } from './picker-dialog.component';
import { UI } from './ui';

@Component({
  selector: 'app-survey',
  imports: [UI],
  template: `
    <form [formGroup]="form">
      <app-field label="Block" message="Field is required">
        <app-picker formControlName="block" [options]="blocks" (changed)="changes.push($event)" />
      </app-field>
    </form>
    <app-picker multiple placeholder="Subjects" [(ngModel)]="subjects" [options]="blocks" />
    <app-picker codes [(ngModel)]="code" [options]="blocks" />
    <app-picker codes multiple [(ngModel)]="codes" [options]="drawnAnew()" />
    <app-picker [(ngModel)]="reason" [options]="reasons" />
  `,
})
class SurveyPage {
  readonly form = new FormGroup({ block: new FormControl<PickerOption | null>(null, Validators.required) });
  readonly blocks = Array.from({ length: 5000 }, (_, i) => ({ label: `Block ${i} North`, value: i, udise: `33${i}` }));
  readonly subjects = signal<PickerOption[]>([]);
  readonly code = signal<Code>('12');
  readonly codes = signal<Code[]>(['3']);
  readonly drawnAnew = () => this.blocks.slice(0, 9).map((block) => ({ ...block }));
  readonly reason = signal<PickerOption | undefined>(undefined);
  readonly reasons = ['Block 1 ', 'Block 2 ', ''].map((label) => ({ label, value: 7 }));
  readonly changes: PickerOption[] = [];
}

describe('A picker', () => {
  let fixture: ComponentFixture<SurveyPage>;
  let page: SurveyPage;
  const shown = () => fixture.nativeElement.textContent;
  const until = (condition: () => unknown) => expect.poll(condition).toBeTruthy();
  const option = (label: string) =>
    [...document.querySelectorAll<HTMLElement>('[role=option]')].find((row) => row.textContent.includes(label));
  const dialog = () => document.querySelector('ion-modal.show-modal app-picker-dialog');
  const open = async (index: number) => {
    fixture.nativeElement.querySelectorAll('app-picker > button')[index].click();
    await until(() => dialog() && option('Block 1 '));
  };

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [provideIonicAngular({ mode: 'md', animated: false })] });
    fixture = TestBed.createComponent(SurveyPage);
    page = fixture.componentInstance;
    await fixture.whenStable();
  });

  it('gives the form the whole option that was searched and tapped', async () => {
    await open(0);
    dialog()!
      .querySelector('ion-searchbar')!
      .dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'north 4321' } }));
    await until(() => option('Block 4321'));
    option('Block 4321')!.click();
    await until(() => !dialog());
    expect(page.form.value.block).toBe(page.blocks[4321]);
    expect(page.changes).toEqual([page.blocks[4321]]);
    expect(shown()).toContain('Block 4321 North');

    await open(0);
    page.form.setValue({ block: page.blocks[1] });
    await until(() => option('Block 1 ')?.ariaSelected === 'true');
    option('Block 1 ')!.click();
    await until(() => !dialog());
    expect(page.changes).toHaveLength(1); // the same one again is no change
  });

  it('shows what the page chooses, and what is missing once the user has been there', async () => {
    page.form.setValue({ block: page.blocks[7] });
    await until(() => shown().includes('Block 7 North'));
    page.form.reset();
    await until(() => !shown().includes('Block 7 North'));
    expect(shown()).not.toContain('Field is required');

    await open(0);
    dialog()!.querySelector<HTMLElement>('ion-header ion-button')!.click();
    await until(() => shown().includes('Field is required'));
    expect(page.changes).toEqual([]);
  });

  it('gives several options in the order of the taps', async () => {
    await open(1);
    for (const label of ['Block 3 ', 'Block 1 ', 'Block 2 ', 'Block 1 ']) option(label)!.click();
    dialog()!.querySelector<HTMLElement>('ion-footer ion-button')!.click();
    await until(() => !dialog());
    expect(page.subjects()).toEqual([page.blocks[3], page.blocks[2]]);
  });

  it('finds its option by the code, and gives the code', async () => {
    await until(() => shown().includes('Block 12 North'));
    await open(2);
    option('Block 1 ')!.click();
    await until(() => page.code() === 1);
  });

  it('keeps what is ticked when the page makes its options anew', async () => {
    await open(3);
    expect(dialog()!.querySelector('ion-searchbar')).toBeNull(); // a short list
    for (const label of ['Block 1 ', 'Block 2 ']) {
      option(label)!.click();
      fixture.changeDetectorRef.markForCheck();
      await fixture.whenStable();
    }
    dialog()!.querySelector<HTMLElement>('ion-button:last-child')!.click();
    await until(() => !dialog());
    expect(page.codes()).toEqual([3, 1, 2]);
  });

  it('tells options with one code apart by their names, one of which may be empty', async () => {
    for (const [label, chosen] of [
      ['Block 1 ', 0],
      ['Block 2 ', 1],
      ['–', 2],
    ] as const) {
      await open(4);
      option(label)!.click();
      await until(() => !dialog() && page.reason() === page.reasons[chosen]);
    }
    await until(() => shown().includes('–'));
  });
});
