import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { testEnvironment } from '../../../testing/environment';
import { UploadService } from './upload.service';

describe('An upload', () => {
  let http: HttpTestingController;
  const send = (name: string) => TestBed.inject(UploadService).upload(new File(['12'], name, { type: 'image/png' }));
  /** The next request, once the service has sent it. */
  const request = async (method: string) => {
    await new Promise((resolve) => setTimeout(resolve));
    return http.expectOne((sent) => sent.method === method);
  };

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [testEnvironment, provideIonicAngular(), provideHttpClient(), provideHttpClientTesting()],
    });
    http = TestBed.inject(HttpTestingController);
  });
  afterEach(() => http.verify());

  it('asks for an address, puts the file there and gives its key', async () => {
    const key = send('visit.2024 (1).png');
    const presign = await request('GET');
    expect(presign.request.url).toBe(
      `${testEnvironment.useValue.presignUrl}?bcktId=field-app-uploads&ext=png&filename=visit.2024%20%281%29&expiry=300`,
    );
    presign.flush({ url: '/put-here', key: 'k1' });
    const put = await request('PUT');
    expect(put.request.url).toBe('/put-here');
    expect(put.request.body.size).toBe(2);
    put.flush('');
    expect(await key).toBe('k1');
  });

  it('gives no key, and puts nothing, without an address', async () => {
    for (const empty of [null, '', {}]) {
      const key = send('a.png');
      (await request('GET')).flush(empty);
      expect(await key).toBeNull();
    }
  });

  it('gives no key when the transfer fails', async () => {
    const key = send('a.png');
    (await request('GET')).flush({ url: '/put-here', key: 'k1' });
    (await request('PUT')).flush('', { status: 403, statusText: 'Expired' });
    expect(await key).toBeUndefined();
  });

  it('can be opened again after its viewer has failed', async () => {
    const open = (show: () => Promise<void>) =>
      TestBed.inject(UploadService).openStored('data:image/png,', undefined, 'a.png', show);
    await expect(open(() => Promise.reject(new Error('Not loaded')))).rejects.toThrow();
    expect(await open(async () => undefined)).toBe(true);
  });
});
