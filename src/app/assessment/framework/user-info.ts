import { inject, resource } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';

/** Who logged in, as the assessment pages send it. */
export interface UserInfo {
  username: string;
  school_id: Code;
  token: string;
  school_name: string;
}

/** For a page's field: the user, once read. */
export function userInfo() {
  const store = inject(KeyValueStoreService);
  return resource({ loader: () => store.getData<UserInfo>('userInfo') });
}
