import { Component, computed, input, signal } from '@angular/core';
import { UI } from '../../../core/ui/ui';
import { SavedPeopleComponent } from '../saved-people.component';
import { MENU, SAVED, tileOf } from '../tiles';

/** The school's learners and volunteer teachers, only to be looked at. */
@Component({
  selector: 'app-saveddetails',
  imports: [UI, SavedPeopleComponent],
  template: `
    <app-page [heading]="title()" [backTo]="menu">
      @if (isEntered()) {
        <app-saved-people readonly />
      }
    </app-page>
  `,
})
export default class SaveddetailsPage {
  readonly menudata = input<string>();
  protected readonly title = computed(() => tileOf(this.menudata(), SAVED).menu);
  protected readonly menu = MENU;
  /** The lists start anew each time the page is shown. */
  protected readonly isEntered = signal(false);

  ionViewWillEnter() {
    this.isEntered.set(true);
  }

  ionViewDidLeave() {
    this.isEntered.set(false);
  }
}
