import { Injectable } from '@angular/core';
@Injectable({ providedIn: 'root' })
export class UploadService {
  async getSignedUrl(b: string, e: string, f: string, x: number): Promise<{ url: string; key: string } | undefined> {
    void [b, e, f, x];
    return undefined;
  }
  async uploadFile(u: string, f: Blob): Promise<string | undefined> {
    void [u, f];
    return undefined;
  }
}
