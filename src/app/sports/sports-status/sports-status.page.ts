import { Component, computed, inject, input, signal } from '@angular/core';
import type { BatteryCount } from '../../core/api/sports';
import { UlorService } from '../../core/api/ulor.service';
import { Code } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { UI } from '../../core/ui/ui';
import { classCards } from './class-cards';

@Component({
  selector: 'app-sports-status',
  imports: [UI],
  template: `
    <app-page [heading]="AssiSchlName() || 'Status'" backTo="/tabs/sports-schoollist">
      <app-saved [of]="counts">
        <div class="cards">
          @for (card of cards(); track $index) {
            <section>
              <h2>{{ card.name }}</h2>
              <dl>
                @for (event of card.events; track event.name) {
                  <div>
                    <dt>{{ event.name }}</dt>
                    <dd>
                      <b>{{ event.total }}</b>
                      / {{ card.strength }}
                    </dd>
                  </div>
                }
              </dl>
            </section>
          }
        </div>
        @if (!cards().length) {
          <p class="app-empty">No Data Found</p>
        }
      </app-saved>
    </app-page>
  `,
  styles: `
    .cards {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 12px;
      padding: 12px;
    }
    section {
      padding: 12px;
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    h2 {
      margin: 0 0 8px;
      font-size: 1.0625rem;
      font-weight: 600;
    }
    dl {
      display: grid;
      gap: 8px;
      margin: 0;
    }
    dt {
      font-size: 0.8125rem;
      color: var(--app-muted);
    }
    dd {
      margin: 0;
    }
  `,
})
export default class SportsStatusPage {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);

  readonly AssiSchlId = input<string>();
  readonly AssiSchlName = input('');

  private readonly rows = signal<readonly BatteryCount[]>([]);
  protected readonly cards = computed(() => classCards(this.rows()));
  protected readonly counts = new SavedRecord(
    (school: Code) => this.ulorService.getPetStatus(school, this.session.ulor_username()),
    ({ result }) => Array.isArray(result) && this.rows.set(result),
  );

  ionViewWillEnter() {
    return this.counts.read(this.AssiSchlId());
  }
}
