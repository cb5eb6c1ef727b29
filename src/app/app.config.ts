import { provideHttpClient, withInterceptors, withXhr } from '@angular/common/http';
import { ApplicationConfig, inject, provideBrowserGlobalErrorListeners } from '@angular/core';
import {
  provideRouter,
  RouteReuseStrategy,
  withComponentInputBinding,
  withDisabledInitialNavigation,
  withNavigationErrorHandler,
  withPreloading,
  withRouterConfig,
} from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { routes } from './app.routes';
import { AlertService } from './core/feedback/alert.service';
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
      // A browser fetches a page when it is first opened: without network it can't, and the next tap tries again.
      withNavigationErrorHandler((error) => {
        console.error(error);
        if (error.error instanceof TypeError) inject(AlertService).refused(undefined);
      }),
      withRouterConfig({ resolveNavigationPromiseOnError: true }),
    ),
    // Dialogs take what they are opened with as signal inputs.
    provideIonic({
      mode: 'md',
      hardwareBackButton: true,
      useSetInputAPI: true,
      focusManagerPriority: ['heading', 'content'],
    }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
  ],
});
