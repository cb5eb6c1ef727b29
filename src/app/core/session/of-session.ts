let sessions = 0;

export const currentSession = () => sessions;
export const endSession = () => void sessions++;

/**
 * Settles like the task, but never once the session in which it was begun has ended: whoever waits for it belongs to a
 * page that is gone.
 */
export async function ofSession<T>(task: Promise<T>): Promise<T> {
  const began = sessions;
  await task.catch(() => undefined);
  return began === sessions ? task : new Promise<never>(() => undefined);
}
