import { promisifyRequest, UseStore } from 'idb-keyval';

/** For idb-keyval: what is written counts as written once it is on the disk, whatever happens to the power then. */
export function durableStore(name: string, table: string): UseStore {
  let opened: Promise<IDBDatabase> | undefined;
  const forget = () => (opened = undefined);

  function open() {
    const request = indexedDB.open(name);
    request.onupgradeneeded = () => request.result.createObjectStore(table);
    const opening = promisifyRequest(request);
    opening.then((database) => (database.onclose = forget), forget);
    return opening;
  }

  return async (mode, use) => {
    const database = await (opened ??= open());
    return use(database.transaction(table, mode, { durability: 'strict' }).objectStore(table));
  };
}
