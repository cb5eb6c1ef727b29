import { inject } from '@angular/core';
import { CanActivateFn, createUrlTreeFromSnapshot } from '@angular/router';
import { AuthenticationService } from '../session/authentication.service';

/** Who has a token goes straight on to the dashboard, without an announcement. */
export const alreadyLoggedIn: CanActivateFn = (route) =>
  inject(AuthenticationService).token() === null ||
  createUrlTreeFromSnapshot(route, ['/tabs/dashboard'], { loginid: 2 });
