import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { AlertService } from '../../core/feedback/alert.service';
import { ofSession } from '../../core/session/of-session';

export interface Question {
  header: string;
  subHeader?: string;
  message?: string;
  /** The one that closes, if there is one, then the one that goes on. */
  buttons: readonly [no: string, yes: string] | readonly [yes: string];
  /** A tap outside closes it. */
  backdropDismiss?: boolean;
}

interface Choice {
  label: string;
  value: string;
}

/** Why a book goes, with the code that the server takes. */
export const DELETE_REASONS: readonly Choice[] = [
  { label: 'Book Damaged', value: '1' },
  { label: 'Book Lost', value: '2' },
  { label: 'Book Not Returned', value: '3' },
];
const OTHERS: Choice = { label: 'Others', value: '4' };

/** The library's questions. As a rule no tap outside closes them. */
@Injectable({ providedIn: 'root' })
export class ReasonService {
  private readonly alertCtrl = inject(AlertController);
  private readonly alertService = inject(AlertService);

  async confirm(question: Question): Promise<boolean> {
    return !!(await this.open(question, []));
  }

  /** Asks until one is chosen; undefined when the user gives up. `missing` is said to who goes on without. */
  choose(question: Question, choices: readonly Choice[], missing: string): Promise<string | undefined> {
    const inputs = choices.map((choice) => ({ ...choice, type: 'radio' as const }));
    return this.insist(missing, async () => (await this.open(question, inputs))?.values);
  }

  /** Asks until something is written; undefined when the user gives up. */
  write(question: Question, label: string, missing: string): Promise<string | undefined> {
    const attributes = { 'aria-label': label };
    const inputs = [{ type: 'textarea' as const, placeholder: label, attributes }];
    return this.insist(missing, async () => (await this.open(question, inputs))?.values[0]);
  }

  /** Why a book is deleted. With `others` the user may give a reason in own words. */
  async forDeleting(
    book: string,
    { others = false } = {},
  ): Promise<{ Reason: string; ReasonText: string } | undefined> {
    const about = { header: 'Delete', subHeader: 'Reason for deleting book', message: `Book Name : ${book}` };
    const choices = others ? [...DELETE_REASONS, OTHERS] : DELETE_REASONS;
    for (;;) {
      const missing = 'Please select the reason for delete';
      const Reason = await this.choose({ ...about, buttons: ['No', 'Yes'] }, choices, missing);
      if (!Reason) return undefined;
      if (Reason !== OTHERS.value) return { Reason, ReasonText: '' };
      const wordless = 'Please enter the valid information for delete';
      const ReasonText = await this.write({ ...about, buttons: ['Cancel', 'Submit'] }, 'Reason', wordless);
      if (ReasonText) return { Reason, ReasonText };
    }
  }

  /** `ask` gives undefined when the user gives up, and nothing to go on with when the question is left open. */
  private async insist(missing: string, ask: () => Promise<string | undefined | null>): Promise<string | undefined> {
    for (;;) {
      const answer = await ask();
      if (answer === undefined) return undefined;
      if (answer) return answer;
      // Clear of the buttons of the question, which comes again.
      void this.alertService.showToast({ message: missing, color: 'danger', duration: 2000, position: 'top' });
    }
  }

  /** What was chosen or written, once the user goes on. */
  private async open({ buttons, ...question }: Question, inputs: object[]): Promise<{ values: any } | undefined> {
    const alert = await ofSession(
      this.alertCtrl.create({
        backdropDismiss: false,
        ...question,
        inputs,
        buttons: buttons.map((text, place) => ({
          text,
          role: place === buttons.length - 1 ? 'confirm' : 'cancel',
        })),
      }),
    );
    await alert.present();
    const { role, data } = await alert.onDidDismiss();
    return role === 'confirm' ? { values: data?.values ?? null } : undefined;
  }
}
