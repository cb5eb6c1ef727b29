import { Component, inject, input, resource } from '@angular/core';
import type { BusPassForm } from '../../core/api/schemes';
import { PupilPhotosService } from '../pupil-photos.service';

/** A pupil's application as the transport corporation gets it on paper. */
@Component({
  selector: 'app-bus-pass-form',
  template: `
    @let pupil = form();
    <table>
      <tr>
        <td colspan="2" class="number">Application No : {{ pupil.ApplicationNo }}</td>
        <td colspan="2" rowspan="8">
          <div class="frame">
            @if (photo.value(); as address) {
              <img alt="Photo" [src]="address" (error)="photo.set(undefined)" />
            } @else {
              <p>Affix</p>
              <p>3.5cm X 4.5cm</p>
              <p>(Passport Size Photo Only)</p>
            }
          </div>
        </td>
      </tr>
      <tr>
        <td colspan="2">Student Name: {{ pupil.StudentName }}</td>
      </tr>
      <tr>
        <td>Class: {{ pupil.Class }}</td>
        <td>Sec: {{ pupil.Section }}</td>
      </tr>
      <tr>
        <td colspan="2">
          Door No, Street Name:
          <br />
          {{ pupil.Door_Street }}
        </td>
      </tr>
      <tr>
        <td colspan="2">
          City / Village:
          <br />
          {{ pupil.Area }}
        </td>
      </tr>
      <tr>
        <td colspan="2">Pincode: {{ pupil.Pincode }}</td>
      </tr>
      <tr>
        <td colspan="2">Journey From: {{ pupil.JourneyFrom }}</td>
      </tr>
      <tr>
        <td colspan="2">Journey To: {{ pupil.JourneyTo }}</td>
      </tr>
    </table>
  `,
  styleUrl: './paper-table.css',
})
export class BusPassFormComponent {
  private readonly photos = inject(PupilPhotosService);

  readonly form = input.required<BusPassForm>();
  protected readonly photo = resource({
    params: this.form,
    loader: ({ params: { Photo, old_photo } }) => this.photos.addressOf(Photo, old_photo),
  });
}
