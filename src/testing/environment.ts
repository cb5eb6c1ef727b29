import settings from '../assets/settings.json';
import { AppEnvironment } from '../app/core/settings/app-environment';

/** The deployment's settings, for tests that inject services. */
export const testEnvironment = { provide: AppEnvironment, useValue: settings };
