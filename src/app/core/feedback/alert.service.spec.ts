import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ToastController } from '@ionic/angular/toast-controller';
import { AlertService } from './alert.service';

const UNREACHED = 'Unable to connect to the server.  Please try after some time.';

/** Messages of earlier tests may still be there. */
const toastOf = (text: string) => [...document.querySelectorAll('ion-toast')].find(({ message }) => message === text)!;

describe('Messages', () => {
  const said: string[] = [];
  const toasts = {
    create: async ({ message }: { message: string }) => {
      said.push(message);
      return { style: {}, present: () => undefined };
    },
  };

  it.each<[string, (alerts: AlertService) => void, string[]]>([
    ['said by its request', (a) => (a.requestEnded('No network'), a.refused(undefined)), ['No network']],
    [
      'hidden by the failure of another request',
      (a) => (a.requestEnded('Not allowed'), a.requestEnded(), a.refused(undefined)),
      ['Not allowed', UNREACHED],
    ],
    [
      'that several requests share',
      (a) => (a.requestEnded('No network'), a.refused(undefined), a.requestEnded('No network'), a.refused(undefined)),
      ['No network'],
    ],
    [
      'of a later step, without a request',
      (a) => (a.requestEnded('No network'), a.refused(undefined), a.refused(undefined, 'No room')),
      ['No network', 'No room'],
    ],
    ['in the words of the server', (a) => (a.requestEnded(), a.refused({ message: 'Too late' })), ['Too late']],
    ['that the server leaves unexplained', (a) => (a.requestEnded(), a.refused({})), ['There is some error']],
  ])('tell a failure %s once', async (_, happen, expected) => {
    said.length = 0;
    TestBed.configureTestingModule({ providers: [{ provide: ToastController, useValue: toasts }] });
    happen(TestBed.inject(AlertService));
    await new Promise((resolve) => setTimeout(resolve, 20));
    expect(said).toEqual(expected);
  });

  it("stay in view when the page's buttons go while they come", async () => {
    TestBed.configureTestingModule({ providers: [provideIonicAngular({ animated: false })] });
    const buttons = document.body.appendChild(document.createElement('ion-footer'));
    buttons.style.cssText = 'display: block; height: 60px';
    const controller = TestBed.inject(ToastController);
    const create = controller.create.bind(controller);
    controller.create = async (options) => {
      const toast = await create(options);
      buttons.remove();
      return toast;
    };
    await TestBed.inject(AlertService).showToast({ message: 'Saved' });
    const toast = toastOf('Saved');
    const { top, bottom } = toast.shadowRoot!.querySelector('.toast-wrapper')!.getBoundingClientRect();
    expect(top).toBeGreaterThan(0);
    expect(bottom).toBeLessThanOrEqual(innerHeight);
    await toast.dismiss();
  });

  it('hide no button of a question', async () => {
    TestBed.configureTestingModule({ providers: [provideIonicAngular({ animated: false })] });
    const messages = TestBed.inject(AlertService);
    const answer = messages.confirm('Declaration', 'I certify that this is true. '.repeat(60));
    await expect.poll(() => document.querySelector('.alert-button-group')?.clientHeight).toBeGreaterThan(0);
    await messages.showToast({ message: 'Please Select Checkbox' });
    const toast = toastOf('Please Select Checkbox');
    await vi.waitFor(() => {
      const { bottom } = toast.shadowRoot!.querySelector('.toast-wrapper')!.getBoundingClientRect();
      expect(bottom).toBeLessThan(document.querySelector('.alert-button-group')!.getBoundingClientRect().top);
    }, 20_000);
    await toast.dismiss();
    await document.querySelector('ion-alert')!.dismiss();
    expect(await answer).toBe(false);
  });
});
