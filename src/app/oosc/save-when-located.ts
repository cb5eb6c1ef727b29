import { inject, signal } from '@angular/core';
import { Position, PositionService } from '../core/device/position.service';
import { ofSession } from '../core/session/of-session';
import { ActionComponent } from '../core/ui/action.component';

/** Time for the device to find out where it is. */
const WAIT = 10_000;

/** A child's form, and where it was filled in. */
interface Located {
  position?: Position;
}

/** Nobody takes it for the form that is open by now. */
export const ofLeftForm = (child: unknown, text: string) => `${child || 'The form that you have left'}: ${text}`;

/**
 * For a `free` button: its save takes the answers, photos too, as they are once the device has had its time. Only then nothing
 * on the page can be changed. To be called where `inject` may be.
 */
export function saveWhenLocated() {
  const positions = inject(PositionService);
  const locating = signal<Located | undefined>(undefined);

  /** What comes late serves this child's next save. */
  const locate = async (form: Located, how: Parameters<PositionService['current']>[0]) => {
    form.position = (await positions.current(how)) ?? form.position;
  };
  return {
    /** Whether this form's save waits for the device. */
    isLocating: (form: Located) => locating() === form,
    opened: (form: Located) => void locate(form, { denied: 'To get current location please turn on device location' }),
    async save<T>(action: ActionComponent, form: Located, send: () => T) {
      void locate(form, { isExtra: true });
      locating.set(form);
      await ofSession(new Promise((resolve) => setTimeout(resolve, WAIT)));
      locating.update((last) => (last === form ? undefined : last));
      return action.save(send);
    },
  };
}
