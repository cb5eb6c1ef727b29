import { inject, resource } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { ApiService } from './api.service';

/** Who logged in, as the assessment pages send it. */
export interface UserInfo {
  username: string;
  school_id: Code;
  token: string;
  school_name: string;
}

/** For a page's field: the user, once read. */
export function userInfo() {
  const apiService = inject(ApiService);
  return resource({ loader: () => apiService.user() });
}
