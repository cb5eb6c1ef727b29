import { Component } from '@angular/core';
import { UI } from '../../core/ui/ui';
import { SAMPLES } from '../sessions/samples';

/** A sample of a session's details. */
@Component({
  selector: 'app-session-details',
  imports: [UI],
  template: `
    <app-page heading="Session Details" backTo="/tabs/art-culture">
      <table class="app-table">
        <thead>
          <tr>
            <th>Group Name</th>
            <th>Art Form</th>
            <th>ARP Name</th>
            <th>No. Of Students</th>
          </tr>
        </thead>
        <tbody>
          <tr>
            <td class="group">{{ sample.group }}</td>
            <td>{{ sample.form }}</td>
            <td>{{ sample.person }}</td>
            <td>40</td>
          </tr>
        </tbody>
      </table>
    </app-page>
  `,
  styles: `
    table {
      margin-top: 12px;
    }
  `,
})
export default class SessionDetailsPage {
  protected readonly sample = SAMPLES[0];
}
