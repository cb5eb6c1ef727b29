import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { FileTransfer } from '@capacitor/file-transfer';
import { FileViewer } from '@capacitor/file-viewer';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { dataAddress } from '../files/data-address';
import { ofSession } from '../session/of-session';
import { download } from './download';

/** Files that the user chooses, and files that the app keeps in its data folder. */
@Injectable({ providedIn: 'root' })
export class FilesService {
  /** Accepts what a file input does, as in ".pdf,.jpg" or "image/*". Undefined when the user chose none. */
  async choose(accept: string): Promise<File | undefined> {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, hidden: true });
    document.body.append(input);
    const choice = new Promise<File | undefined>((resolve) => {
      input.onchange = () => resolve(input.files?.[0]);
      input.oncancel = () => resolve(undefined);
      input.click();
    });
    return ofSession(choice.finally(() => input.remove()));
  }

  /** Takes the place of an earlier file of that name. False when it could not be written. */
  async save(name: string, content: Blob, external = false): Promise<boolean> {
    try {
      await writeFile(folder(external), name, content);
      return true;
    } catch (error) {
      console.error(`${name} could not be saved`, error);
      return false;
    }
  }

  /** Opens a saved file with the device's app for its type; a browser downloads it. False when nothing opens it. */
  async open(name: string, external = false): Promise<boolean> {
    const file = { path: name, directory: folder(external) };
    try {
      if (Capacitor.isNativePlatform()) {
        await FileViewer.openDocumentFromLocalPath({ path: (await Filesystem.getUri(file)).uri });
      } else {
        download(name.split('/').at(-1)!, (await Filesystem.readFile(file)).data as Blob);
      }
      return true;
    } catch (error) {
      console.error(`${name} could not be opened`, error);
      return false;
    }
  }

  /** Whether files may go into the phone's downloads. Older phones ask their user; newer ones always allow it. */
  async mayWriteDownloads(): Promise<boolean> {
    if (!Capacitor.isNativePlatform()) return true;
    return (await ofSession(Filesystem.requestPermissions())).publicStorage === 'granted';
  }

  /**
   * Loads a public document into the phone's downloads, where it stays, and opens it with the device's app for its type.
   * False when it could not be loaded.
   */
  async downloadAndOpen(address: string, name: string): Promise<boolean> {
    try {
      if (!Capacitor.isNativePlatform()) {
        const answer = await ofSession(fetch(address));
        if (answer.ok) download(name, await answer.blob());
        return answer.ok;
      }
      const place = { path: `Download/${name}`, directory: Directory.ExternalStorage };
      const path = (await Filesystem.getUri(place)).uri;
      await ofSession(FileTransfer.downloadFile({ url: new URL(address, location.href).href, path }));
      await FileViewer.openDocumentFromLocalPath({ path }).catch((error: unknown) => console.error(name, error));
      return true;
    } catch (error) {
      console.error(`${name} could not be downloaded`, error);
      return false;
    }
  }
}

/** The app's own folder on the device, or that on its external storage. */
const folder = (external: boolean) => (external ? Directory.External : Directory.Data);

/** Gives the file's address on the device. */
export async function writeFile(directory: Directory, path: string, content: Blob): Promise<string> {
  const data = Capacitor.isNativePlatform() ? (await dataAddress(content)).split(',')[1] : content;
  return (await Filesystem.writeFile({ path, directory, data, recursive: true })).uri;
}
