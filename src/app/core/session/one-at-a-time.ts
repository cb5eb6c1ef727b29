import { inject } from '@angular/core';
import { AuthenticationService } from './authentication.service';

/**
 * A task that runs once at a time: whoever asks for it meanwhile gets the running one. A logout lets go of it, since the
 * answers that it waits for never come. Made where a service is built.
 */
export function oneAtATime<T>(task: () => Promise<T>): () => Promise<T> {
  let running: Promise<T> | undefined;
  inject(AuthenticationService).ended.subscribe(() => (running = undefined));
  return () => {
    const current: Promise<T> = (running ??= task().finally(() => {
      if (running === current) running = undefined;
    }));
    return current;
  };
}
