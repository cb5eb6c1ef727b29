import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { Code } from '../http/envelope';
import { AppEnvironment } from '../settings/app-environment';
import { DialogComponent } from '../ui/dialog.component';

/** One of the course's videos, in the video service's own player. */
@Component({
  selector: 'app-video-list',
  imports: [DialogComponent],
  template: `
    <app-dialog heading="View Video">
      @if (player(); as player) {
        <iframe title="Video" allow="autoplay; encrypted-media; fullscreen; picture-in-picture" [src]="player"></iframe>
      }
    </app-dialog>
  `,
  styles: `
    iframe {
      display: block;
      width: 100%;
      height: 100%;
      border: 0;
    }
  `,
})
export default class VideoListPage {
  private readonly videos = inject(AppEnvironment).courseVideoUrls;
  private readonly sanitizer = inject(DomSanitizer);

  /** The video's number, from 1. */
  readonly id = input<Code>();

  protected readonly player = computed(() => {
    const address = this.videos[Number(this.id()) - 1];
    return address && this.sanitizer.bypassSecurityTrustResourceUrl(address);
  });
}
