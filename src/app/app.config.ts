import { provideHttpClient, withInterceptors, withXhr } from '@angular/common/http';
import { ApplicationConfig, provideBrowserGlobalErrorListeners } from '@angular/core';
import {
  provideRouter,
  RouteReuseStrategy,
  withComponentInputBinding,
  withDisabledInitialNavigation,
  withPreloading,
} from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { routes } from './app.routes';
import { headerInterceptor } from './core/http/header-interceptor';
import { FetchNeighbours } from './core/tabs/neighbours';
import { AppEnvironment } from './core/settings/app-environment';
import { provideIonic } from './core/ui/provide-ionic';

export const appConfig = (settings: AppEnvironment): ApplicationConfig => ({
  providers: [
    { provide: AppEnvironment, useValue: settings },
    provideBrowserGlobalErrorListeners(),
    // Only this way a long upload tells its progress.
    provideHttpClient(withXhr(), withInterceptors([headerInterceptor])),
    // The start page is chosen by the root component, whatever the address says.
    provideRouter(
      routes,
      withComponentInputBinding(),
      withDisabledInitialNavigation(),
      withPreloading(FetchNeighbours),
    ),
    // Dialogs take what they are opened with as signal inputs.
    provideIonic({ mode: 'md', hardwareBackButton: true, useSetInputAPI: true }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
  ],
});
