import { Component, input } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { FileRule } from '../../core/ui/file-rule';
import { UI } from '../../core/ui/ui';
import { CrcCardComponent } from './crc-card.component';

const MB = 1024 * 1024;

/** A photo of the best teaching material or a video of the best role play, or both. */
@Component({
  selector: 'app-crc-media',
  imports: [UI, CrcCardComponent],
  template: `
    <app-crc-card
      heading="தங்கள் மையத்தில் சிறப்பாக பகிரப்பட்ட ஒரு TLM -ன் புகைப்படம் / சிறந்த role play ன் காணொளியை பதிவேற்றம் செய்யவும்"
      [time]="time()"
    >
      <p>
        <b>Note:</b>
        &ngsp;
        <i>Image size up to 5 MB, video size up to 200 MB. One of the two is enough.</i>
      </p>
      <ng-container [formGroup]="form()">
        <app-field label="(JPG / JPEG)" required [attr.data-gap]="form().value.Image || form().value.Video ? null : ''">
          <app-photo formControlName="Image" fileText="Click to Upload Image" [file]="photo" />
        </app-field>
        <app-field label="(Mp4)" required>
          <app-photo formControlName="Video" fileText="Click to Upload Video" [file]="video" />
        </app-field>
      </ng-container>
      @if (form().value.Video) {
        <p class="uploaded">Video Uploaded Successfully...</p>
      }
    </app-crc-card>
  `,
  styles: `
    p {
      margin: 0 0 16px;
      color: var(--app-muted);
    }
    b {
      color: var(--ion-color-danger);
    }
    .uploaded {
      color: var(--ion-color-success);
    }
  `,
})
export class CrcMediaUpload {
  /** With the controls Image and Video, which hold the files' keys. */
  readonly form = input.required<FormGroup>();
  readonly time = input<string>();

  protected readonly photo: FileRule = {
    types: undefined,
    media: ['image/jpeg', 'image/jpg'],
    accept: 'image/jpg, image/jpeg',
    wrongType: 'Please Upload Only JPG / JPEG Images',
    limit: 5 * MB,
    tooLarge: 'File Can`t uploaded because Image size should not exceed 5MB',
  };
  protected readonly video: FileRule = {
    types: undefined,
    media: ['video/mp4'],
    accept: 'video/*',
    wrongType: 'Please Upload Only MP4 Video',
    limit: 200 * MB,
    tooLarge: 'File Can`t uploaded because Video size should not exceed 200MB',
  };
}
