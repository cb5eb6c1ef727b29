import {
  HttpErrorResponse,
  HttpEvent,
  HttpHandlerFn,
  HttpInterceptorFn,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, concat, finalize, NEVER, Observable, takeUntil, tap, throwError, timeout } from 'rxjs';
import { AlertService } from '../feedback/alert.service';
import { AuthenticationService } from '../session/authentication.service';
import { ConnectionStatus, NetworkService } from '../device/network.service';
import { AppEnvironment } from '../settings/app-environment';
import { PendingRequests } from './pending-requests';

/** How long (ms) nothing may move on a line: no page waits for good. */
const STANDSTILL = 100_000;
/** A phone takes the last bytes into a buffer of its own, and tells nothing while they are on a line of 2 kB/s or more. */
const BUFFER = 500_000;
const PER_BYTE = 0.5;

function patience(request: HttpRequest<unknown>): number {
  const body = request.serializeBody();
  const size = body instanceof Blob ? body.size : typeof body === 'string' ? body.length : 0;
  return STANDSTILL + Math.min(size, BUFFER) * PER_BYTE;
}

/** Adds the headers that each backend expects, and turns HTTP errors into a logout or a toast. */
@Injectable({ providedIn: 'root' })
class HeaderInterceptor {
  private readonly environment = inject(AppEnvironment);
  private readonly authentication = inject(AuthenticationService);
  private readonly alertService = inject(AlertService);
  private readonly network = inject(NetworkService);
  private readonly pending = inject(PendingRequests);

  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    this.pending.add();
    const answer = next(request.clone({ setHeaders: this.headersFor(request.url) })).pipe(
      timeout({ each: patience(request) }),
      tap((event) => event instanceof HttpResponse && this.alertService.requestEnded()),
      catchError((error: unknown) => this.report(error)),
      takeUntil(this.authentication.ended),
      finalize(() => this.pending.remove()),
    );
    // An answer that arrives after the logout reaches nobody: whoever waits for it belongs to the session that ended.
    return concat(answer, NEVER);
  }

  private headersFor(address: string): Record<string, string> {
    const e = this.environment;
    const token = this.authentication.token();
    const json = { 'Content-Type': 'application/json' };
    const department = { ...json, Authorization: e.authorization, ...(token !== null && { Token: token }) };
    // The first row that fits decides. A base that is not set fits nothing.
    const rules: [begins: string[], needsToken: boolean, headers: Record<string, string>][] = [
      [[`${e.ulorLoginUrl}/login`], false, { ...json, Authorization: e.authorization }],
      [[e.awsApiUrl], true, { ...json, 'x-api-key': e.awsApiKey }],
      [[e.awsApiUrlNew], true, json],
      [[e.awsApiUrlQV], true, { ...json, 'x-api-key': '' }],
      [[e.ulorApiUrl], true, department],
      [[e.ulorApiUrl3], false, department],
      [[e.zarpApiUrl], true, { ...department, Authorization: e.zarpAuthorization }],
      [[e.QV_API_URL, e.API_URL, e.ulorApiUrlWeb], true, department],
    ];
    const rule = rules.find(
      ([begins, needsToken]) =>
        (!needsToken || token !== null) && begins.some((base) => base && address.startsWith(base)),
    );
    return rule?.[2] ?? {};
  }

  private report(error: unknown): Observable<never> {
    if (error instanceof HttpErrorResponse) {
      if (error.status === 401 && this.authentication.token() !== null) {
        this.authentication.appLogout({ keepUnsent: true });
        return NEVER;
      }
      this.alertService.requestEnded(this.reasonOf(error));
    }
    return throwError(() => error);
  }

  /** What the user is told; most failures are left to the page. */
  private reasonOf({ status, statusText, error }: HttpErrorResponse): string | undefined {
    if ([400, 401].includes(status)) return errorText(error); // without a session a 401 refuses the login
    const unreachable = status === 0 && ['', 'Unknown Error'].includes(statusText ?? '');
    return unreachable && this.network.getCurrentNetworkStatus() === ConnectionStatus.Offline
      ? 'No network connection. Please Connect to the Internet'
      : undefined;
  }
}

function errorText(body: unknown): string {
  if (typeof body === 'string') return body;
  const { error_description, error, message } = (body ?? {}) as Record<string, unknown>;
  return [error_description, error, message].find((text): text is string => typeof text === 'string') ?? '';
}

export const headerInterceptor: HttpInterceptorFn = (request, next) =>
  inject(HeaderInterceptor).intercept(request, next);
