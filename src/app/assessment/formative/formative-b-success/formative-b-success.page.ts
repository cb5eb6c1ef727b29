import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { UI } from '../../../core/ui/ui';

/** The end of a sample assessment. */
@Component({
  selector: 'app-formative-b-success',
  imports: [UI, RouterLink],
  template: `
    <ion-content>
      <main>
        <h1>Congratulations</h1>
        <img src="assets/images/pelvar-drosket/success.svg" alt="" />
        <p>You have now successfully completed formative assessment (B) for Class 1 Tamil subject</p>
        <p class="large">Class 1</p>
        <p class="large">Tamil Subject</p>
      </main>
    </ion-content>
    <ion-footer>
      <ion-button expand="block" routerLink="/tabs/formative-class-selection">CONTINUE TO ASSESS</ion-button>
    </ion-footer>
  `,
  styles: `
    ion-content {
      --background: url('/assets/images/pelvar-drosket/screen-back.png') center / 100% 100%;
    }
    main {
      display: flex;
      flex-direction: column;
      gap: 12px;
      align-items: center;
      justify-content: center;
      min-height: 100%;
      padding: 24px;
      text-align: center;
    }
    h1,
    p {
      margin: 0;
      line-height: 1.4;
    }
    h1 {
      font-size: 2rem;
    }
    img {
      width: min(200px, 32vh);
    }
    .large {
      font-size: 1.5rem;
      font-weight: 600;
    }
  `,
})
export default class FormativeBSuccessPage {}
