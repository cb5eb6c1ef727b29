import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { ArtSessionGroup } from '../../core/api/art';
import { SavedRecord } from '../../core/http/saved-record';
import { today } from '../../core/ui/day';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { periodPair } from '../common/groups';
import { dayName, groupTitle, isEnded, isStarted, isToday } from '../session/art-session';
import { ArtSessionsService } from '../session/art-sessions.service';

/** The groups of a resource person at the school. On a group's day its session is started and ended here. */
@Component({
  selector: 'app-my-session-detail',
  imports: [UI],
  templateUrl: './my-session-detail.page.html',
  styleUrl: './my-session-detail.page.css',
})
export default class MySessionDetailPage {
  private readonly sessions = inject(ArtSessionsService);
  private readonly nav = inject(NavController);

  protected readonly day = signal(today());
  protected readonly groups = signal<readonly ArtSessionGroup[]>([]);
  protected readonly list = new SavedRecord<void, ArtSessionGroup[]>(
    () => this.sessions.groups(),
    (groups) => this.groups.set(groups),
  );

  protected readonly groupTitle = groupTitle;
  protected readonly dayName = dayName;
  protected readonly periodPair = periodPair;
  protected readonly isToday = isToday;
  protected readonly isStarted = isStarted;
  protected readonly isEnded = isEnded;

  constructor() {
    onLateSave(this.list.read);
  }

  ionViewWillEnter() {
    this.day.set(today());
    return this.list.read();
  }

  protected arpcoursematerial() {
    return this.nav.navigateForward('/tabs/arp-course-material');
  }

  protected generate_otp(row: ArtSessionGroup) {
    return this.nav.navigateForward(['/tabs/otp-submission'], { queryParams: { data: JSON.stringify(row) } });
  }

  protected showsession(row: ArtSessionGroup) {
    return this.nav.navigateForward(['/tabs/session-summary'], { queryParams: { data: JSON.stringify(row) } });
  }
}
