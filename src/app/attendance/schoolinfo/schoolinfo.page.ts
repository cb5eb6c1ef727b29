import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { inView } from '../../core/ui/in-view';
import { UI } from '../../core/ui/ui';
import { LocalListsService } from '../sync-settings/local-lists.service';

type Line = readonly [label: string, value: Code];

/** The school in figures, as the sync settings have stored it. */
@Component({
  selector: 'app-schoolinfo',
  imports: [UI],
  providers: [LocalListsService],
  template: `
    <app-page heading="School Information" backTo="/tabs/attendance/sync-settings">
      @if (school(); as school) {
        <ion-card>
          <h2>{{ school['schoolName'] }}</h2>
          <p>{{ school['udise'] }}</p>
        </ion-card>
        @for (card of cardsOf(school); track $index) {
          <ion-card>
            <dl>
              @for (line of card; track line[0]) {
                <div>
                  <dt>{{ line[0] }}</dt>
                  <dd>{{ line[1] }}</dd>
                </div>
              }
            </dl>
          </ion-card>
        }
      }
    </app-page>
  `,
  styleUrl: './schoolinfo.page.css',
})
export default class SchoolinfoPage {
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly session = inject(UserSessionService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);
  private readonly lists = inject(LocalListsService);
  private readonly network = inject(NetworkService);
  private readonly isInView = inView();

  protected readonly school = signal<Row | undefined>(undefined);

  async ionViewWillEnter() {
    this.school.set(undefined);
    if (!(await this.show()) || !this.network.isOnline()) return;
    await this.lists.renewSchool();
    if (this.isInView()) await this.show();
  }

  private async show(): Promise<boolean> {
    const [school] = await this.sqliteDB.getExistData('SchoolInformation', this.session.udise_code(), 'udise');
    this.school.set(school);
    if (school) return true;
    this.alertService.error('Please Sync School Information');
    await this.nav.navigateBack('/tabs/attendance/sync-settings');
    return false;
  }

  protected cardsOf(school: Row): Line[][] {
    const { district, block, management, category } = school;
    const { teachingStaff, nonTeachStaff, totalBoys, totalGirls } = school;
    return [
      [
        ['District Name', district],
        ['Block Name', block],
        ['Management', management],
        ['Category', category],
      ],
      [
        ['Total Staff', Number(teachingStaff) + Number(nonTeachStaff)],
        ['Teaching', teachingStaff],
        ['Non-Teaching', nonTeachStaff],
      ],
      [
        ['Total Students', Number(totalBoys) + Number(totalGirls)],
        ['Boys', totalBoys],
        ['Girls', totalGirls],
      ],
    ];
  }
}
