import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Directory } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { download } from './download';
import { writeFile } from './files.service';

@Injectable({ providedIn: 'root' })
export class ShareService {
  /** Hands a file to the device's share dialog. A browser that shares no files downloads it. */
  async share(name: string, content: Blob): Promise<void> {
    if (Capacitor.isNativePlatform()) {
      const address = await writeFile(Directory.Cache, name, content);
      await Share.share({ files: [address] }).catch(unlessClosed);
      return;
    }
    const files = [new File([content], name, { type: content.type })];
    if (!navigator.canShare?.({ files })) return download(name, content);
    // The tap that asked for the file may be too long ago for the browser's dialog.
    await navigator.share({ files }).catch((error: Error) => error.name !== 'AbortError' && download(name, content));
  }
}

/** The dialog's own cancel is no failure. */
function unlessClosed(error: Error) {
  if (!/cancel/i.test(error.message)) throw error;
}
