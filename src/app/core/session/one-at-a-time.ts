import { currentSession } from './of-session';

/**
 * A task that runs once at a time: whoever asks for it meanwhile gets the running one. A logout lets go of it, since the
 * answers that it waits for never come.
 */
export function oneAtATime<Args extends unknown[], T>(task: (...args: Args) => Promise<T>): typeof task {
  let running: Promise<T> | undefined;
  let session: number;
  return (...args) => {
    if (session !== currentSession()) running = undefined;
    session = currentSession();
    const current: Promise<T> = (running ??= task(...args).finally(() => {
      if (running === current) running = undefined;
    }));
    return current;
  };
}
