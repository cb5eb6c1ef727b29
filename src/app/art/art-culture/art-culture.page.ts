import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { artPupils, groupsFor } from '../common/art-pupils';
import { entriesFor, isHeadMaster } from './entries';

/** Where the art programme's pages begin: each user sees those of his part in it. */
@Component({
  selector: 'app-art-culture',
  imports: [UI],
  template: `
    <app-page heading="Art and Culture" backTo="/tabs/dashboard">
      <ul>
        @for (entry of entries; track entry.path) {
          <li>
            <h2>{{ entry.label }}</h2>
            <div>
              See more
              <button type="button" class="ion-activatable" [attr.aria-label]="entry.label" (click)="open(entry.path)">
                <ion-icon name="arrow-forward" />
                <ion-ripple-effect />
              </button>
            </div>
          </li>
        }
      </ul>
    </app-page>
  `,
  styleUrl: './art-culture.page.css',
})
export default class ArtCulturePage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly nav = inject(NavController);

  private readonly school = this.session.school_key_id();
  private readonly user = { kind: this.session.ulor_usertype(), designation: this.session.teacher_type() };
  protected readonly entries = entriesFor(this.user);
  /** How many groups the school's pupils make. Undefined until they have been counted. */
  private readonly groupCount = signal<number | undefined>(undefined);

  async ionViewWillEnter() {
    if (!isHeadMaster(this.user)) return;
    const pupils = artPupils(await this.ulorService.schoolFile(this.school, 1));
    if (pupils) this.groupCount.set(groupsFor(pupils.length));
  }

  protected open(path: string) {
    const queryParams = path === 'arp-mapping' ? { groupCount: this.groupCount() } : undefined;
    return this.nav.navigateForward([`/tabs/${path}`], { queryParams });
  }
}
