import { Injectable } from '@angular/core';

/** The application, as it was handed on, that was sent last, or was overtaken by another phone: its form isn't unsaved. */
@Injectable({ providedIn: 'root' })
export class DecidedReliefService {
  application = '';
}
