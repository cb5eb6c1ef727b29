import { inject } from '@angular/core';
import { CanActivateFn, createUrlTreeFromSnapshot } from '@angular/router';
import { AuthenticationService } from '../session/authentication.service';

const isLoggedIn = () => inject(AuthenticationService).token() !== null;

/** Who has a token goes straight on to the dashboard, without an announcement. */
export const skipsLogin: CanActivateFn = (route) =>
  !isLoggedIn() || createUrlTreeFromSnapshot(route, ['/tabs/dashboard'], { loginid: 2 });

/** A browser's back button would lead into the app again after a logout. */
export const needsLogin: CanActivateFn = (route) => isLoggedIn() || createUrlTreeFromSnapshot(route, ['/login']);
