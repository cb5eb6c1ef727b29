import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { openAppSettings } from '../device/app-settings';
import { ResponseEnvelope } from '../http/envelope';
import { currentSession, ofSession } from '../session/of-session';
import { shownOverlays } from './overlays';
import { OVERTAKEN } from './overtaken';

export const UNREACHED = 'Unable to connect to the server.  Please try after some time.';
/** Of an answer that refuses without a word. */
const WORDLESS = 'There is some error';

/** Toasts, and the alerts that ask or tell one thing. */
@Injectable({ providedIn: 'root' })
export class AlertService {
  private readonly toastCtrl = inject(ToastController);
  private readonly alertCtrl = inject(AlertController);
  private lastFailure = { text: '', at: -Infinity };
  /** Whether the request that ended last has said why it failed. */
  private explained = false;
  private shown = Promise.resolve();
  private readonly readBy = new WeakMap<HTMLIonToastElement, number>();

  success(text: string, duration?: number) {
    this.show(text, 'success', duration);
  }

  alert(text: string, duration?: number) {
    this.success(text, duration);
  }

  toast(text: string, duration?: number) {
    this.success(text, duration);
  }

  warning(text: string, duration?: number) {
    this.show(text, 'warning', duration);
  }

  error(text: string, duration?: number) {
    this.show(text, 'danger', duration);
  }

  /**
   * For the HTTP layer, when a request has ended: says why it failed, so that the page that waited for it need not say it
   * again. Requests that fail together for one reason say it once.
   */
  requestEnded(failure = '') {
    this.explained = !!failure;
    const at = performance.now();
    if (!failure || (failure === this.lastFailure.text && at - this.lastFailure.at < TOAST_TIME / 2)) return;
    this.lastFailure = { text: failure, at };
    this.error(failure);
  }

  /**
   * Ends a save that the user started with its one message, and tells whether the server accepted it: the server's
   * words in green or red, or, when the request failed, what the HTTP layer has not said already.
   */
  outcome(answer: ResponseEnvelope | undefined, failed?: string): answer is ResponseEnvelope {
    if (!answer?.dataStatus) {
      this.refused(answer, failed);
      return false;
    }
    this.success(answer.message || 'Saved successfully');
    return true;
  }

  /** Says why the answer is not what the user hoped for. */
  refused(answer: { message?: string } | undefined, failed = answer ? WORDLESS : UNREACHED) {
    const said = !answer && this.explained && performance.now() - this.lastFailure.at < TOAST_TIME;
    this.explained = false; // what the page says next is another matter
    if (!said) this.error(answer?.message || failed);
  }

  /** Instead of a save: what another phone has stored meanwhile shows now. */
  overtaken() {
    this.warning(OVERTAKEN, 4000);
  }

  alertWhite(text: string) {
    return this.open({ header: 'Alert', message: text, buttons: ['OK'] });
  }

  /** Asks before something binding; a tap outside counts as "Cancel", or does nothing. */
  async confirm(
    header: string,
    message: string,
    yes = 'Yes',
    no = 'Cancel',
    { backdropDismiss = true, until }: { backdropDismiss?: boolean; until?: Promise<unknown> } = {},
  ): Promise<boolean> {
    const buttons = [
      { text: no, role: 'cancel' },
      { text: yes, role: 'confirm' },
    ];
    const alert = await this.open({ header, message, buttons, backdropDismiss });
    until?.then(() => alert.dismiss(undefined, 'confirm')); // nothing is left to ask
    return (await alert.onDidDismiss()).role === 'confirm';
  }

  /** Before a page is left whose answers may not be sent yet, or they are dropped otherwise. */
  async mayLeave(isUnsaved = true, question = 'Leave this page?', until?: Promise<unknown>): Promise<boolean> {
    const text = 'The answers that you have changed are not submitted yet.';
    return !isUnsaved || this.confirm(question, text, undefined, undefined, { until });
  }

  /** Where another choice on the page would drop them. */
  mayDrop(isUnsaved: boolean): Promise<boolean> {
    return this.mayLeave(isUnsaved, 'Go on without saving?');
  }

  async alertToTurnOnPermission(name: string, thing: string) {
    const alert = await this.open({
      header: `Need ${name} Permission`,
      message:
        `This app need to access ${thing} in order to use this feature. ` +
        `Go to settings and turn on ${thing} permission manually.`,
      buttons: [
        { text: 'Cancel', role: 'cancel' },
        { text: 'Go to settings', role: 'settings' },
      ],
      backdropDismiss: false,
    });
    if ((await alert.onDidDismiss()).role === 'settings') await openAppSettings();
  }

  /**
   * Takes the place of a toast that says the same, and of those that have been there for half their time. A dialog that
   * opens later lies above the toast, which would hide its buttons.
   */
  showToast(options: ToastOptions): Promise<void> {
    const began = currentSession();
    this.shown = this.shown
      .then(async () => {
        const isOver = (toast: HTMLIonToastElement) =>
          toast.message === options.message || performance.now() > (this.readBy.get(toast) ?? Infinity);
        const over = toasts().filter(isOver);
        await Promise.all(over.map((toast) => toast.dismiss()));
        const position = options.position ?? freeSide();
        const toast = await this.toastCtrl.create({ ...options, position });
        if (began !== currentSession()) return;
        if (!options.position) keepClear(toast); // only now: the page's buttons may have gone meanwhile
        toast.style.zIndex = String(20_000 + toast.overlayIndex); // as Ionic counts for its dialogs
        await toast.present();
        this.readBy.set(toast, performance.now() + (options.duration ?? Infinity) / 2);
      })
      .catch(() => undefined);
    return this.shown;
  }

  /** Gives a function that takes away what was said since, as when the user tries again. */
  saidSince(): () => void {
    const before = toasts();
    return () => toasts().forEach((toast) => before.includes(toast) || void toast.dismiss());
  }

  private async open(options: Parameters<AlertController['create']>[0]) {
    const alert = await ofSession(this.alertCtrl.create(options));
    await alert.present();
    return alert;
  }

  async show(message: string, color?: string, duration = TOAST_TIME) {
    await ofSession(new Promise((rendered) => setTimeout(rendered))); // the page's buttons may only be coming
    await this.showToast({ message, color, duration });
  }
}

type ToastOptions = NonNullable<Parameters<ToastController['create']>[0]>;

const toasts = () => [...document.querySelectorAll('ion-toast')];

const topDialog = () => shownOverlays().findLast(({ tagName }) => tagName !== 'ION-LOADING');

/** A dialog that doesn't fill the screen has its buttons in the middle or below. */
function freeSide(): 'top' | 'bottom' {
  const dialog = topDialog();
  return dialog && !dialog.querySelector('ion-header') ? 'top' : 'bottom';
}

/** Of the toast before it, else of the buttons of the dialog, of the page and of the app: a dialog may close meanwhile. */
function keepClear(toast: HTMLIonToastElement) {
  const before = toasts().filter((other) => other !== toast && other.position === toast.position);
  const wrappers = before.map(({ shadowRoot }) => shadowRoot?.querySelector<HTMLElement>('.toast-wrapper')).reverse();
  const anchor =
    wrappers.find((element) => element?.offsetHeight) ?? (toast.position === 'top' ? undefined : highestBar());
  toast.positionAnchor ??= anchor;
  if (anchor?.matches('nav')) toast.classList.add('app-above-bar');
}

function highestBar(): HTMLElement | undefined {
  const bars = [...document.querySelectorAll<HTMLElement>('ion-footer, app-tabs nav')];
  const top = (bar: HTMLElement) => bar.getBoundingClientRect().top;
  return bars.filter(({ offsetHeight }) => offsetHeight).sort((a, b) => top(a) - top(b))[0];
}

const TOAST_TIME = 2000;
