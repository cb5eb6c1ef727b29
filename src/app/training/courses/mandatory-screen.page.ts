import { Component, inject } from '@angular/core';
import { NavigateService } from '../../core/feedback/navigate.service';
import { UI } from '../../core/ui/ui';

/** The courses by subject, each a row of pictures. Only the first course can be opened yet. */
@Component({
  selector: 'app-mandatory-screen',
  imports: [UI],
  template: `
    <app-page heading="Mandatory Screen" backTo="/tabs/my-courses">
      <h2 class="app-heading">Spoken English</h2>
      <div class="strip">
        <figure>
          <button type="button" aria-label="Spoken English" (click)="navigate.navigatePage('/tabs/spoken-english')">
            <img src="assets/images/mycourses/Spoken English.svg" alt="" />
          </button>
          <figcaption>Spoken English</figcaption>
        </figure>
      </div>
      @for (subject of subjects; track subject.name) {
        <h2 class="app-heading">{{ subject.name }}</h2>
        <div class="strip" tabindex="0" role="group" [attr.aria-label]="subject.name">
          @for (card of subject.cards; track $index) {
            <figure><img alt="" [src]="'assets/images/mycourses/' + subject.image" /></figure>
          }
        </div>
      }
    </app-page>
  `,
  styles: `
    .strip {
      display: flex;
      gap: 12px;
      padding: 4px 16px 12px;
      overflow-x: auto;
    }
    figure {
      flex: none;
      width: 112px;
      padding: 16px 8px;
      margin: 0;
      text-align: center;
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    button {
      padding: 0;
      background: none;
    }
    img {
      display: block;
      width: 56px;
      height: 56px;
      margin: 0 auto;
    }
    figcaption {
      margin-top: 8px;
      font-size: 0.8125rem;
      font-weight: 500;
    }
  `,
})
export default class MandatoryScreenPage {
  protected readonly navigate = inject(NavigateService);
  protected readonly subjects = [
    { name: 'Tamil', image: 'Image 8.svg', cards: Array(11) },
    { name: 'Mathematics', image: 'math.svg', cards: Array(10) },
    { name: 'Science', image: 'Image 7.svg', cards: Array(11) },
  ];
}
