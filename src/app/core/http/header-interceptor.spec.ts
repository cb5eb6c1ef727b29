import { HttpEventType, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import settings from '../../../assets/settings.json';
import { ConnectionStatus, NetworkService } from '../device/network.service';
import { AlertService } from '../feedback/alert.service';
import { AuthenticationService } from '../session/authentication.service';
import { UserSessionService } from '../session/user-session.service';
import { AppEnvironment } from '../settings/app-environment';
import { DataService } from './data.service';
import { headerInterceptor } from './header-interceptor';

describe('Requests', () => {
  let data: DataService;
  let http: HttpTestingController;
  let network: ConnectionStatus;
  let environment: typeof settings;
  const said = vi.fn();

  beforeEach(() => {
    said.mockClear();
    network = ConnectionStatus.Online;
    environment = { ...settings };
    TestBed.configureTestingModule({
      providers: [
        { provide: AppEnvironment, useValue: environment },
        provideRouter([{ path: 'login', children: [] }]),
        provideHttpClient(withInterceptors([headerInterceptor])),
        provideHttpClientTesting(),
        { provide: AlertService, useValue: { requestEnded: (failure = '') => failure && said(failure) } },
        { provide: NetworkService, useValue: { getCurrentNetworkStatus: () => network } },
      ],
    });
    data = TestBed.inject(DataService);
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(UserSessionService).create({ username: 'teacher-1' });
    localStorage.setItem('user_token', 'token-1');
  });
  afterEach(() => localStorage.clear());

  const { authorization, zarpAuthorization, awsApiKey } = settings;
  const own = { Token: 'token-1', Authorization: authorization };
  it.each([
    ['login', `${settings.ulorLoginUrl}/login`, { Authorization: authorization }],
    ['main API', `${settings.ulorApiUrl}/GetAcYear`, own],
    ['main API by its address with a slash', `${settings.API_URL}x`, own],
    ['web API', `${settings.ulorApiUrlWeb}/x`, own],
    ['forms', `${settings.ulorApiUrl3}/x`, own],
    ['assessments', `${settings.QV_API_URL}x`, own],
    ['trainings', `${settings.zarpApiUrl}/x`, { Token: 'token-1', Authorization: zarpAuthorization }],
    ['first gateway', `${settings.awsApiUrl}/x`, { 'x-api-key': awsApiKey }],
    ['second gateway', `${settings.awsApiUrlNew}/x`, {}],
    ['message queue', `${settings.awsApiUrlQV}/x`, { 'x-api-key': '' }],
    ['data files', `${settings.dataCdnUrl}x.json`, undefined],
  ])('carry the headers of their backend: %s', (_, address, expected) => {
    data.getRecord(address);
    const { headers } = http.expectOne(address).request;
    const sent = Object.fromEntries(headers.keys().map((name) => [name, headers.get(name)]));
    expect(sent).toEqual(expected ? { 'Content-Type': 'application/json', ...expected } : {});
  });

  it('carry nothing of a backend whose address is not set', () => {
    Object.assign(environment, { awsApiUrl: '', ulorApiUrl3: '' });
    data.getRecord('/anywhere');
    expect(http.expectOne('/anywhere').request.headers.keys()).toEqual([]);
  });

  it.each([
    ['nobody is logged in', () => localStorage.clear()],
    ['a token has lost its session', () => TestBed.inject(UserSessionService).create({})],
  ])('carry nothing of the main API when %s, and the forms no empty token', (_, logOut) => {
    logOut();
    data.getRecord(`${settings.ulorApiUrl}/x`);
    data.getRecord(`${settings.ulorApiUrl3}/x`);
    expect(http.expectOne(`${settings.ulorApiUrl}/x`).request.headers.keys()).toEqual([]);
    expect(http.expectOne(`${settings.ulorApiUrl3}/x`).request.headers.has('Token')).toBe(false);
  });

  it.each([
    [400, 'Plain words', 'Plain words'],
    [400, { error_description: 'Described', error: 'e' }, 'Described'],
    [400, { error: { code: 7 }, message: 'A message' }, 'A message'],
    [400, { code: 7 }, undefined],
    [404, 'gone', undefined],
    [500, 'broken', undefined],
  ])('that fail with %i %j say %j', async (status, body, text) => {
    const answer = data.post('/x', {});
    http.expectOne('/x').flush(body, { status, statusText: 'x' });
    expect(await answer).toBeUndefined();
    expect(said.mock.calls).toEqual(text ? [[text]] : []);
  });

  it('that reach nobody tell so only when the device has no network', async () => {
    for (network of [ConnectionStatus.Online, ConnectionStatus.Offline]) {
      const answer = data.getRecord('/x');
      http.expectOne('/x').error(new ProgressEvent('error'));
      await answer;
    }
    expect(said.mock.calls).toEqual([['No network connection. Please Connect to the Internet']]);
  });

  it('answered 401 end the session once, and nothing that arrives later reaches anybody', async () => {
    const logout = vi.spyOn(TestBed.inject(AuthenticationService), 'appLogout');
    const settled = vi.fn();
    for (const path of ['/a', '/b', '/c']) data.getRecord(path).then(settled);
    const [a, b, c] = ['/a', '/b', '/c'].map((path) => http.expectOne(path));
    a.flush('', { status: 401, statusText: 'Unauthorized' });
    expect([b.cancelled, c.cancelled]).toEqual([true, true]);
    await new Promise((resolve) => setTimeout(resolve, 20));
    expect(logout).toHaveBeenCalledExactlyOnceWith({ keepUnsent: true });
    expect(settled).not.toHaveBeenCalled();
    expect(localStorage.getItem('user_token')).toBeNull();
  });

  it.each([
    ['a little', 'x', 100_000],
    ['a film, whose end waits in the buffer of the phone', new Blob(['x'.repeat(3_000_000)]), 350_000],
  ])('that carry %s may take their time while something moves', async (_, body, limit) => {
    vi.useFakeTimers();
    const settled = vi.fn();
    data.put('/x', body).then(settled);
    const request = http.expectOne('/x');
    for (const loaded of [1, 2, 3]) {
      await vi.advanceTimersByTimeAsync(90_000);
      request.event({ type: HttpEventType.UploadProgress, loaded });
    }
    expect(request.cancelled).toBe(false);
    await vi.advanceTimersByTimeAsync(limit - 1000);
    expect(request.cancelled).toBe(false);
    await vi.advanceTimersByTimeAsync(2000);
    expect(request.cancelled).toBe(true);
    expect(settled).toHaveBeenCalledExactlyOnceWith(undefined);
    vi.useRealTimers();
  });

  it('are answered from memory when asked for, each with its own parameters', async () => {
    const ask = (cls: number, refresh?: boolean) => data.getFileWithParams('/list', { cls }, refresh);
    const first = ask(1);
    http.expectOne('/list?cls=1').flush(['one']);
    await first;
    expect(await ask(1)).toEqual(['one']);
    const second = ask(2);
    http.expectOne('/list?cls=2').flush(['two']);
    expect(await second).toEqual(['two']);
    ask(1, true);
    http.expectOne('/list?cls=1');
    data.clearCache();
    ask(2);
    http.expectOne('/list?cls=2');
  });
});
