import { Component, inject } from '@angular/core';
import { FilesService } from '../../core/device/files.service';
import { AlertService } from '../../core/feedback/alert.service';
import { LoaderOverlayService } from '../../core/feedback/loader-overlay.service';
import { splitName } from '../../core/files/file-name';
import { AppEnvironment } from '../../core/settings/app-environment';
import { UI } from '../../core/ui/ui';
import { resourseList } from './documents';

/** Books and presentations about health. A tap loads one into the phone's downloads and opens it. */
@Component({
  selector: 'app-health-resources',
  imports: [UI],
  template: `
    <app-page heading="Resource" backTo="/tabs/health-dashboards">
      <ul class="app-lines">
        @for (document of resourseList; track document.file) {
          <li>
            <button type="button" class="ion-activatable" (click)="downloadFiles(document.file)">
              <span>{{ document.name }}</span>
              <ion-icon name="cloud-download" />
              <ion-ripple-effect />
            </button>
          </li>
        }
      </ul>
    </app-page>
  `,
  styleUrl: '../lines.css',
})
export default class HealthResourcesPage {
  private readonly environment = inject(AppEnvironment);
  private readonly files = inject(FilesService);
  private readonly loader = inject(LoaderOverlayService);
  private readonly alertService = inject(AlertService);

  protected readonly resourseList = resourseList;

  protected async downloadFiles(file: string) {
    if (!(await this.files.mayWriteDownloads())) return;
    const { filename, ext } = splitName(file);
    const address = `${this.environment.uploadsPublicUrl}health_docs/${file}`;
    const isLoaded = await this.loader.during(() =>
      this.files.downloadAndOpen(address, `${filename}_${Date.now()}.${ext}`),
    );
    if (!isLoaded) this.alertService.warning('Error While getting report');
  }
}
