import { inject, Injectable } from '@angular/core';
import { ShareService } from '../device/share.service';
import { AlertService } from '../feedback/alert.service';
import { withQuery } from '../http/address';
import { DataService } from '../http/data.service';
import { Code } from '../http/envelope';
import { AuthenticationService } from '../session/authentication.service';
import { AppEnvironment } from '../settings/app-environment';
import { ViewerService } from '../viewers/viewer.service';
import { extensionOf, splitName } from './file-name';
import { ReportPdfService } from './report-pdf.service';

/** Where to put a file, once, and the key under which the storage keeps it. Records hold the key. */
export interface PresignedUrlAnswer {
  url: string;
  key: string;
}

const READ_FOR = 1800;

/** The way to the object storage, for files that are sent and shown. */
@Injectable({ providedIn: 'root' })
export class UploadService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);
  private readonly alertService = inject(AlertService);
  private readonly viewer = inject(ViewerService);
  private readonly reportPdf = inject(ReportPdfService);
  private readonly shareService = inject(ShareService);
  /** The key of the document that is on its way to the screen. */
  private opening?: string | null;

  constructor() {
    inject(AuthenticationService).ended.subscribe(() => (this.opening = undefined));
  }

  /** The whole way of a file into the storage. Gives its key, undefined when it didn't get there, null when refused. */
  async upload(
    file: File,
    { bucket = this.environment.uploadsBucket, expiry = 300 } = {},
  ): Promise<string | null | undefined> {
    const { filename, ext } = splitName(file.name);
    const target = await this.getSignedUrl(bucket, ext, filename, expiry);
    if (!target) return target;
    const stored = (await this.uploadFile(target.url, file)) !== undefined;
    return stored ? target.key : undefined;
  }

  /** Null when the storage gives no address. The expiry counts in seconds. */
  async getSignedUrl(bucket: string, ext: string, filename: string, expiry: number | string) {
    const query = { bcktId: bucket, ext, filename, expiry };
    const answer = await this.data.getRecord<PresignedUrlAnswer>(withQuery(this.environment.presignUrl, query));
    if (answer === undefined) return undefined;
    return answer?.url ? answer : null;
  }

  /** Undefined when the transfer failed. */
  uploadFile(address: string, body: Blob | string) {
    return this.data.put(address, body);
  }

  /** Undefined when the request failed; an answer without an address when there is no such file. */
  getUploadedFiles(bucket: string, key: string, expiry: number | string) {
    const query = { bcktId: bucket, filename: key, expiry };
    return this.data.getRecord<{ url?: string } | null>(withQuery(this.environment.readUrl, query));
  }

  /** Where a stored file can be read for half an hour. A photo kept as a data address needs no other. */
  async addressOf(key: string): Promise<string | undefined> {
    return (await this.read(key))?.url;
  }

  /** Where anybody can read a stored file. Nothing for none. */
  publicAddressOf(key: Code): string {
    const path = String(key ?? '')
      .split('/')
      .map(encodeURIComponent);
    return key ? this.environment.uploadsPublicUrl + path.join('/') : '';
  }

  /**
   * Opens a stored PDF or picture, and with a second tap no other one. The text is for a file that isn't there; the name
   * tells its kind when the key doesn't. False when nothing could be shown.
   */
  async openStored(
    key: string | null | undefined,
    missing = 'Error in getting document',
    name = key,
    show = this.show,
  ): Promise<boolean> {
    if (key && this.opening === key) return false;
    this.opening = key;
    try {
      const answer = key ? await this.read(key) : null;
      if (this.opening !== key) return false; // another one was asked for meanwhile
      if (answer === undefined) this.alertService.refused(undefined);
      else if (!answer?.url) this.alertService.error(missing);
      else await show(answer.url, extensionOf(name!));
      return !!answer?.url;
    } finally {
      if (this.opening === key) this.opening = undefined;
    }
  }

  private readonly show = (address: string, extension: string) =>
    extension === 'pdf' ? this.viewPdf(address) : this.viewer.image(address);

  private async read(key: string) {
    if (key.startsWith('data:')) return { url: key };
    return this.getUploadedFiles(this.environment.uploadsBucket, key, READ_FOR);
  }

  viewPdf(address: string) {
    return this.viewer.pdf(address);
  }

  /** Shares a part of the page as a PDF. */
  async generatePdf(block: HTMLElement) {
    try {
      await this.shareService.share('buspass_chellan.pdf', await this.reportPdf.flowing(block));
    } catch (error) {
      console.error('The PDF could not be made', error);
      this.alertService.error('Error generating PDF');
    }
  }
}
