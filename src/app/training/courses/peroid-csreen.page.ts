import { Component } from '@angular/core';
import { UI } from '../../core/ui/ui';

/** The periods of a unit, to be seen only. */
@Component({
  selector: 'app-peroid-csreen',
  imports: [UI],
  template: `
    <app-page heading="Period Unit" backTo="/tabs/grade-units">
      <ul class="numbers">
        @for (_ of periods; track $index) {
          <li>
            Period
            <b>{{ $index + 1 }}</b>
          </li>
        }
      </ul>
      <footer><img src="assets/images/leave/bg.svg" alt="" /></footer>
    </app-page>
  `,
  styleUrl: './numbers.css',
})
export default class PeroidCSreenPage {
  protected readonly periods = Array(20);
}
