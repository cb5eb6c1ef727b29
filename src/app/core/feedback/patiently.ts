import { firstValueFrom, timer } from 'rxjs';
import { ofSession } from '../session/of-session';

/** What a task gives, or what is assumed when that takes long (ms). The task itself goes on. */
export const patiently = <T>(task: Promise<T>, assumed: T, patience = 10_000): Promise<T> =>
  ofSession(Promise.race([task, firstValueFrom(timer(patience)).then(() => assumed)]));
