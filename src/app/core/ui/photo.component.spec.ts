import { provideHttpClient } from '@angular/common/http';
import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { provideIonicAngular } from '@ionic/angular/provide';
import { testEnvironment } from '../../../testing/environment';
import { CameraService } from '../device/camera.service';
import { FilesService } from '../device/files.service';
import { refusalOf } from './file-rule';
import './icons';
import { Transfers } from './transfers';
import { UI } from './ui';

@Component({
  selector: 'app-visit',
  imports: [UI],
  template: `
    <app-page heading="Visit">
      <app-photo camera gallery [formControl]="photo" [send]="send" />
      <app-action [run]="save">Save</app-action>
    </app-page>
  `,
})
class VisitPage {
  readonly photo = new FormControl('old.jpg');
  readonly arrive: Record<string, (key?: string) => void> = {};
  readonly send = (file: File) => new Promise<string | undefined>((resolve) => (this.arrive[file.name] = resolve));
  readonly save = vi.fn();
}

describe('A photo field', () => {
  let fixture: ComponentFixture<VisitPage>;
  let page: VisitPage;
  let next: File;
  let photo: PromiseWithResolvers<File | undefined>;
  const tap = async (selector: string) => {
    await vi.waitFor(() => fixture.nativeElement.querySelector(selector).click(), 20_000); // it may not be drawn yet
    await new Promise((resolve) => setTimeout(resolve));
  };
  const choose = (name: string) => {
    next = new File(['x'], name);
    return tap('.ways button:last-child');
  };
  const arrive = async (name: string, key?: string) => {
    page.arrive[name](key);
    await new Promise((resolve) => setTimeout(resolve));
  };

  beforeEach(async () => {
    photo = Promise.withResolvers();
    TestBed.configureTestingModule({
      providers: [
        testEnvironment,
        provideHttpClient(),
        provideIonicAngular({ mode: 'md' }),
        { provide: FilesService, useValue: { choose: async () => next } },
        { provide: CameraService, useValue: { takePhoto: () => photo.promise } },
      ],
    });
    fixture = TestBed.createComponent(VisitPage);
    page = fixture.componentInstance;
    await fixture.whenStable();
  });

  it('keeps the key of the file that was chosen last, whichever arrives last', async () => {
    await choose('first.jpg');
    await choose('second.jpg');
    await arrive('second.jpg', 'key 2');
    await arrive('first.jpg', 'key 1');
    expect(page.photo.value).toBe('key 2');
  });

  it('keeps a file on its way out of the record that the page shows next', async () => {
    await choose('first.jpg');
    page.photo.reset('another record.jpg');
    await arrive('first.jpg', 'key 1');
    expect(page.photo.value).toBe('another record.jpg');
  });

  it('lets a save wait for the upload', async () => {
    await choose('first.jpg');
    await tap('app-action ion-button');
    expect(page.save).not.toHaveBeenCalled();
    page.save.mockImplementation(() => expect(page.photo.value).toBe('key 1'));
    await arrive('first.jpg', 'key 1');
    expect(page.save).toHaveBeenCalledOnce();
  });

  it('lets a save wait for the camera, whether it gives a photo or not', async () => {
    await tap('.ways button');
    await tap('app-action ion-button');
    photo.resolve(new File(['x'], 'visit.jpg'));
    await expect.poll(() => page.arrive).toHaveProperty(['visit.jpg']);
    expect(page.save).not.toHaveBeenCalled();
    await arrive('visit.jpg', 'key 1');
    expect(page.save).toHaveBeenCalledOnce();

    photo = Promise.withResolvers();
    await tap('.ways button');
    await tap('app-action ion-button');
    photo.resolve(undefined);
    await expect.poll(() => page.save).toHaveBeenCalledTimes(2);

    photo = Promise.withResolvers();
    await tap('.ways button');
    fixture.destroy();
    expect(TestBed.inject(Transfers).hasUnsent()).toBe(false);
  });

  it('lets no save wait for a file that another one has replaced', async () => {
    await choose('wrong film.jpg');
    await tap('app-action ion-button');
    await choose('right.jpg');
    await arrive('right.jpg', 'key 2');
    expect(page.save).toHaveBeenCalledOnce();
  });

  it('stops the save when the upload fails: the old photo does not go out in its place unless the user wants it', async () => {
    await choose('first.jpg');
    await tap('app-action ion-button');
    await arrive('first.jpg');
    await tap('app-action ion-button');
    await arrive('first.jpg'); // it was sent again
    expect(page.save).not.toHaveBeenCalled();
    expect(page.photo.value).toBe('old.jpg');
    await tap('.again .delete');
    await tap('app-action ion-button');
    expect(page.save).toHaveBeenCalledOnce();
  });

  it('keeps a file that did not arrive, and sends it again', async () => {
    await choose('first.jpg');
    await arrive('first.jpg');
    await tap('.again .app-control');
    await arrive('first.jpg', 'key 1');
    expect(page.photo.value).toBe('key 1');
    await expect.poll(() => fixture.nativeElement.querySelector('.again')).toBeNull();
  });

  it('stops the save when the page turns to another record, or is left', async () => {
    await choose('first.jpg');
    await tap('app-action ion-button');
    page.photo.reset('another record.jpg');
    await arrive('first.jpg', 'key 1');
    expect(page.save).not.toHaveBeenCalled();
  });

  it('stops its film when another part of the page comes', async () => {
    page.photo.reset('lesson.mp4');
    await expect.poll(() => fixture.nativeElement.querySelector('video').offsetHeight).toBeGreaterThan(0);
    const pause = vi.spyOn(fixture.nativeElement.querySelector('video'), 'pause');
    fixture.nativeElement.style.display = 'none';
    await expect.poll(() => pause).toHaveBeenCalled();
  });

  it('shows a chosen picture, whatever its key is', async () => {
    await choose('visit.1.png');
    await arrive('visit.1.png', 'uploads/4711.bin');
    await expect.poll(() => fixture.nativeElement.querySelector('.shown img').src).toContain('blob:');
  });

  it('refuses files by size and by what follows the last dot', () => {
    const types = ['jpg', 'pdf'];
    const tooLarge = 'File Can`t uploaded because Image size should not exceed 3 MB';
    const cases: [name: string, size: number, refusal?: string, smallLetters?: boolean][] = [
      ['a.jpg', 3_145_728],
      ['a.jpg', 3_145_729, tooLarge],
      ['visit.2024.JPG', 1],
      ['visit.2024.JPG', 1, 'File Type Not Valid.', true],
      ['a.jpg.exe', 1, 'File Type Not Valid.'],
      ['jpg', 1, 'File Type Not Valid.'],
    ];
    for (const [name, size, refusal, smallLetters] of cases) {
      expect(refusalOf({ name, size } as File, { types, smallLetters }), name).toBe(refusal);
    }
  });

  it('looks at the media type first where a rule names it', () => {
    const rule = { media: ['video/mp4'], wrongType: 'Only MP4', limit: 10, tooLarge: 'Too large' };
    const refusal = (type: string, size: number) => refusalOf({ name: 'film', type, size } as File, rule);
    const cases = [refusal('video/webm', 11), refusal('video/mp4', 11), refusal('video/mp4', 10)];
    expect(cases).toEqual(['Only MP4', 'Too large', undefined]);
  });
});
