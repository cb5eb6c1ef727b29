import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../testing/environment';
import { AuthenticationService } from '../core/session/authentication.service';
import { SavedSinceService } from './saved-since.service';

it('a child whose save was under way when the login expired opens from the next list', () => {
  TestBed.configureTestingModule({ providers: [testEnvironment] });
  const savedSince = TestBed.inject(SavedSinceService);
  void savedSince.saving('never-enrolled', 1, () => new Promise(() => undefined));
  expect(savedSince.has('never-enrolled', '1')).toBe(true);
  TestBed.inject(AuthenticationService).ended.next();
  expect(savedSince.has('never-enrolled', '1')).toBe(false);
});
