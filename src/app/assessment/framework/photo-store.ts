import { promisifyRequest } from 'idb-keyval';

// Photos of answer sheets that wait on the device to be read. They outlive a logout.

const STORE = 'offline_image_store';
let database: Promise<IDBDatabase> | undefined;

export const openDatabase = async () => !!(await opened());

export async function getAllItems<Photo>(): Promise<Photo[]> {
  const photos = (await opened()).transaction(STORE).objectStore(STORE);
  return promisifyRequest(photos.getAll()).catch((error: DOMException) => {
    throw new Error(`Error retrieving items: ${error.code}`);
  });
}

/** Gives the photo's `id` once it is kept. */
export const addItem = (photo: object) => change((photos) => photos.add(photo) as IDBRequest<number>);

export const deleteItem = (id: number) => change((photos) => photos.delete(id));

async function change<T>(task: (photos: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const transaction = (await opened()).transaction(STORE, 'readwrite');
  const request = task(transaction.objectStore(STORE));
  await promisifyRequest(transaction);
  return request.result;
}

function opened(): Promise<IDBDatabase> {
  database ??= open().catch((error: DOMException) => {
    database = undefined; // the next call tries again
    throw new Error(`IndexedDB failed to open: ${error.code}`);
  });
  return database;
}

function open(): Promise<IDBDatabase> {
  const request = indexedDB.open('pelvar_drosvit', 1);
  request.onupgradeneeded = () => request.result.createObjectStore(STORE, { keyPath: 'id', autoIncrement: true });
  return promisifyRequest(request);
}
