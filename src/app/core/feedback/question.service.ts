import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { ofSession } from '../session/of-session';
import { AlertService } from './alert.service';

export interface Question {
  header: string;
  subHeader?: string;
  message?: string;
  /** The one that closes, if there is one, then the one that goes on. */
  buttons: readonly [no: string, yes: string] | readonly [yes: string];
  /** A tap outside closes it. */
  backdropDismiss?: boolean;
}

export interface Choice {
  label: string;
  value: string;
}

/** Questions that want a choice or a text. As a rule no tap outside closes them. */
@Injectable({ providedIn: 'root' })
export class QuestionService {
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
