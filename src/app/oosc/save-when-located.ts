import { inject, signal } from '@angular/core';
import { Position, PositionService } from '../core/device/position.service';
import { AlertService } from '../core/feedback/alert.service';
import { AnswerForm } from '../core/questions/answer-form';
import { gapFinder } from '../core/questions/gap-finder';
import { ofSession } from '../core/session/of-session';
import { ActionComponent } from '../core/ui/action.component';
import { inView } from '../core/ui/in-view';

/** Time for the device to find out where it is. */
const WAIT = 10_000;

/** A child's form, and where it was filled in. */
export interface Located {
  position?: Position;
  childName(): unknown;
}

/** Of a form that was left: whatever the reason was, it stood over the next one. An answer that got lost tells nothing. */
export const tellNotSaved = (alertService: AlertService, child: unknown) =>
  alertService.error(`${child || 'The form that you have left'}: perhaps not saved. Please check`, 8000);

/**
 * For a `free` button: its save takes the answers, photos too, as they are once the device has had its time. Only then nothing
 * on the page can be changed. To be called where `inject` may be.
 */
export function saveWhenLocated() {
  const positions = inject(PositionService);
  const alertService = inject(AlertService);
  const showGap = gapFinder();
  const isInView = inView();
  const locating = signal<Located | undefined>(undefined);
  let latest: Located | undefined;

  /** What comes late serves this child's next save. */
  const locate = async (form: Located, how: Parameters<PositionService['current']>[0]) => {
    form.position = (await positions.current(how)) ?? form.position;
  };
  const isOpen = (form: Located) => form === latest && isInView();
  return {
    /** Whether this form's save waits for the device. */
    isLocating: (form: Located) => locating() === form,
    opened(form: Located) {
      latest = form;
      void locate(form, { denied: 'To get current location please turn on device location' });
    },
    async save<T>(action: ActionComponent, form: Located, send: () => T) {
      void locate(form, { isExtra: true });
      locating.set(form);
      await ofSession(new Promise((resolve) => setTimeout(resolve, WAIT)));
      locating.update((last) => (last === form ? undefined : last));
      const saved = await action.save(send);
      if (!saved && !isOpen(form)) tellNotSaved(alertService, form.childName());
      return saved;
    },
    /** Says what keeps it from being sent. */
    refuse(form: Located, answers: AnswerForm, problem: string) {
      alertService.error(problem);
      if (isOpen(form) && answers.invalid) void showGap(answers);
    },
  };
}
