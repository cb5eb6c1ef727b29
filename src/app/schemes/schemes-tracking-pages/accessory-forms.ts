import { AbstractControl, FormControl, FormGroup, ValidationErrors, Validators } from '@angular/forms';
import type { AccessoriesRecord } from '../../core/api/schemes';
import { Code, sameCode } from '../../core/http/envelope';
import { HEADSETS } from '../tracking/tracking-tiles';

/** How many there are as a rule and at most, in a high school and in any other. */
interface Count {
  name: keyof AccessoriesRecord;
  label: string;
  high: [usual: number, most: number];
  other: [usual: number, most: number];
}

const computer = (name: Count['name'], label: string): Count => ({ name, label, high: [10, 11], other: [15, 21] });

export const ACCESSORIES: Record<number, { counts: Count[]; question: Pick<Count, 'name' | 'label'> }> = {
  1: {
    counts: [
      { name: 'HeadSetsRec', label: '1. No.of Headphones received', high: [20, 20], other: [40, 40] },
      { name: 'SplittersRec', label: '2. No.of Splitters received', high: [10, 10], other: [20, 20] },
    ],
    question: { name: 'HtLabs', label: '3. Have all headphones been connected to the HT Lab computers ?' },
  },
  2: {
    counts: [
      computer('ComputersRec', '1. No.of Computers received'),
      computer('KeyboardRec', '2. No.of Keyboards received'),
      computer('MouseRec', '3. No.of Mouse received'),
      computer('CablesRec', '4. No.of Cables received'),
    ],
    question: { name: 'DryPlace', label: '5. Have computers and accessories been stored in a dry place?' },
  },
};

/** Of the headsets and splitters received, how many work. */
export const FUNCTIONAL: (Pick<Count, 'name' | 'label'> & { of: Count['name'] })[] = [
  { name: 'HeadSetsFunc', of: 'HeadSetsRec', label: 'a) No.of functional headphones' },
  { name: 'SplittersFunc', of: 'SplittersRec', label: 'b) No.of functional splitters' },
];

const DIGITS = Validators.pattern('[0-9]*');

const upTo =
  (most: number) =>
  ({ value }: AbstractControl): ValidationErrors | null => {
    const text = String(value ?? '');
    return text === '' || (/^(0|[1-9]\d*)$/.test(text) && Number(text) <= most) ? null : { upTo: most };
  };

/** The form with the usual numbers, over which comes what the school has saved. */
export function accessoryForm(type: number, category: Code, saved: Partial<AccessoriesRecord> = {}): FormGroup {
  const { counts, question } = ACCESSORIES[type];
  const place = sameCode(category, 4) ? 'high' : 'other';
  const valueOf = (name: Count['name'], otherwise: unknown = '') => saved[name] ?? otherwise;
  const form = new FormGroup<Record<string, FormControl>>({
    [question.name]: new FormControl(String(valueOf(question.name)), Validators.required),
  });
  for (const { name, [place]: limits } of counts) {
    const [usual, most] = limits;
    form.addControl(name, new FormControl(valueOf(name, usual), [Validators.required, upTo(most)]));
  }
  if (type === HEADSETS) {
    form.addControl('HeadSetsRecOther', new FormControl(valueOf('HeadSetsRecOther')));
    for (const { name } of FUNCTIONAL) form.addControl(name, new FormControl(''));
    askFunctional(form, valueOf);
  }
  return form;
}

/** The working ones are counted only when all are connected. */
export function askFunctional(form: FormGroup, valueOf: (name: Count['name']) => unknown = () => '') {
  const isAsked = sameCode(form.value['HtLabs'], 1);
  for (const { name } of FUNCTIONAL) {
    const control = form.controls[name];
    control.setValidators(isAsked ? [Validators.required, DIGITS] : null);
    control.reset(isAsked ? valueOf(name) : '');
  }
}

/** No more can work than were received. */
export function capFunctional(form: FormGroup) {
  for (const { name, of } of FUNCTIONAL) {
    if (Number(form.value[name]) > Number(form.value[of])) form.controls[name].setValue('');
  }
}
