import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UlorService } from '../../core/api/ulor.service';
import { VolunteerSearchRow } from '../../core/api/volunteer';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsOf } from '../../core/http/envelope';
import { UI } from '../../core/ui/ui';

const FIELDS = [
  { name: 'Name', icon: 'person', caption: 'தன்னார்வலர் பெயர் [Volunteer Name]' },
  { name: 'PhoneNo', icon: 'call', caption: 'தொலைபேசி எண் [Mobile Number]' },
  { name: 'Address', icon: 'home', caption: 'முகவரி [Address]' },
  { name: 'Pincode', icon: 'mail', caption: 'அஞ்சல் குறியீடு [Pincode]' },
  { name: 'VolunteerId', icon: 'card', caption: 'தன்னார்வலர் ஐடி [Volunteer Id]' },
  { name: 'VolDistrictName', icon: 'map', caption: 'மாவட்டம் [District]' },
  { name: 'Habitation', icon: 'location', caption: 'வாழ்விடம்[Habitation]' },
] as const;

/** Finds the volunteer whose centre is visited. */
@Component({
  selector: 'app-volunteer-search',
  imports: [UI],
  templateUrl: './volunteer-search.page.html',
  styleUrl: './volunteer-search.page.css',
})
export default class VolunteerSearchPage {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly nav = inject(NavController);

  /** An id or a phone number to begin with. */
  readonly volunId = input<string>();

  protected readonly fields = FIELDS;
  protected readonly mode = signal<'id' | 'phone'>('id');
  protected readonly text = signal('');
  protected readonly volunteer = signal<VolunteerSearchRow | undefined>(undefined);
  /** An answer to an earlier search is dropped. */
  private latest = {};

  async ionViewWillEnter() {
    const text = this.volunId() ?? '';
    this.text.set(text);
    const isLatest = this.begin();
    if (!text) return;
    const { searchVolunteerById, searchVolunteerByPhone } = this.ulorService;
    const answers = await Promise.all(
      [searchVolunteerById, searchVolunteerByPhone].map(async (ask) => {
        const answer = await ask(text);
        const [found] = rowsOf(answer);
        if (isLatest() && found) this.volunteer.set(found);
        return answer;
      }),
    );
    if (isLatest() && !this.volunteer() && answers.includes(undefined)) this.alertService.refused(undefined);
  }

  protected async search(text: string) {
    const byPhone = this.mode() === 'phone';
    if (byPhone && text.length !== 10) return this.alertService.error('Invalid phone number');
    if (!text) return;
    (document.activeElement as HTMLElement | null)?.blur(); // the keyboard would cover the answer
    this.text.set(text);
    const before = this.volunteer();
    const isLatest = this.begin();
    const { searchVolunteerById, searchVolunteerByPhone } = this.ulorService;
    const answer = await (byPhone ? searchVolunteerByPhone : searchVolunteerById)(text);
    if (!isLatest()) return;
    const [found] = rowsOf(answer);
    this.volunteer.set(answer ? found : before);
    if (!found) this.alertService.refused(answer?.dataStatus ? { message: 'No Data Found' } : answer);
  }

  private begin(): () => boolean {
    const search = (this.latest = {});
    this.volunteer.set(undefined);
    return () => search === this.latest;
  }

  protected readonly start = () => {
    const { VolunteerId: volunteerId, PhoneNo: VolUlorUsrName, Name: volunteerName } = this.volunteer()!;
    const queryParams = { volunteerId, searchTxt: this.text(), VolUlorUsrName, volunteerName };
    return this.nav.navigateForward(['/tabs/volunteer-inspection2'], { queryParams });
  };
}
