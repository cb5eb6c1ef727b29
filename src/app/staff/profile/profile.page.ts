import { Component, computed, inject, input, resource } from '@angular/core';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { ProfileService } from './profile.service';
import { SECTIONS } from './sections';

/** One section of a staff member's own service record. */
@Component({
  selector: 'app-profile',
  imports: [UI],
  templateUrl: './profile.page.html',
  styleUrl: './profile.page.css',
})
export default class ProfilePage {
  private readonly profile = inject(ProfileService);
  protected readonly teacher_id = inject(UserSessionService).teacher_id();

  /** The section's number, from 1 on. */
  readonly export = input<string>();

  protected readonly section = computed(() => SECTIONS[Number(this.export()) - 1]);
  protected readonly rows = resource({
    params: () => this.section(),
    loader: ({ params: section }) => this.profile.contentOf(section),
  });
  protected readonly reload = () => this.rows.reload();
}
