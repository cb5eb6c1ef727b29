import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { UI } from '../../../core/ui/ui';

/** Shows how a project will be rated. Nothing here is a real pupil's, and nothing is saved. */
@Component({
  selector: 'app-formative-b-student-star-ratings',
  imports: [UI, RouterLink],
  template: `
    <ion-content>
      <p class="app-note">Note : Please enters the answers of the student</p>
      <h1>Class 1 - Tamil</h1>
      <p class="pupil">
        <strong>Devi P</strong>
        (4101000072)
      </p>
      <ion-button class="skip" expand="block" fill="outline" color="danger">
        SKIP TO NEXT STUDENT&nbsp;&gt;&gt;
      </ion-button>
      <ion-card>
        <h2>Rate the students project activity</h2>
        <ol>
          @for (star of stars; track star) {
            <li>
              <ion-icon [name]="star <= 5 ? 'star' : 'star-outline'" />
              {{ star }}
            </li>
          }
        </ol>
        <p>Click a picture of students project</p>
        <ion-button expand="block" fill="outline">Take Photo</ion-button>
      </ion-card>
    </ion-content>
    <ion-footer>
      <div class="both">
        <ion-button expand="block" fill="outline" routerLink="/tabs/formative-student">
          SAVE &amp; BACK TO STUDENT LIST
        </ion-button>
        <ion-button expand="block" routerLink="/tabs/formative-b-success">
          SAVE &amp; PROCEED TO NEXT STUDENT
        </ion-button>
      </div>
    </ion-footer>
  `,
  styles: `
    ion-content {
      --background: url('/assets/images/pelvar-drosket/screen-back.png') center / 100% 100%;
    }
    h1 {
      margin: 12px 16px 0;
      font-size: 1.25rem;
      font-weight: 600;
    }
    .pupil {
      margin: 4px 16px 0;
    }
    .skip {
      margin: 12px 12px 0;
    }
    ion-card {
      padding: 16px;
    }
    ion-card h2 {
      padding: 0;
    }
    ol {
      display: grid;
      grid-template-columns: repeat(10, 1fr);
      padding: 0;
      margin: 16px 0;
      text-align: center;
      list-style: none;
    }
    ion-icon {
      display: block;
      margin: 0 auto 4px;
      font-size: min(24px, 7vw);
      color: #e0a100;
    }
    .both {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 8px;
    }
    .both ion-button {
      font-size: 0.8125rem;
    }
  `,
})
export default class FormativeBStudentStarRatingsPage {
  protected readonly stars = Array.from({ length: 10 }, (_, index) => index + 1);
}
