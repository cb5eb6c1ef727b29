import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { jsPDF } from 'jspdf';
import { page } from 'vitest/browser';
import settings from '../../../assets/settings.json';
import { testEnvironment } from '../../../testing/environment';
import { UlorService } from '../api/ulor.service';
import { NavigateService } from '../feedback/navigate.service';
import { closeOverlays, shownOverlays } from '../feedback/overlays';
import { UserSessionService } from '../session/user-session.service';
import '../ui/icons';
import ViewPdfPage from './view-pdf.page';
import { ViewerService } from './viewer.service';

const PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"/>';

function pdf(pages: number): string {
  const document = new jsPDF({ unit: 'px', format: 'a4' });
  for (let number = 1; number <= pages; number++) {
    if (number > 1) document.addPage();
    document.text(`Page ${number}`, 40, 40);
  }
  return String(document.output('bloburl'));
}

describe('Shared dialogs', () => {
  let viewer: ViewerService;
  const heading = (name: string) => expect.element(page.getByRole('heading', { name, exact: true })).toBeVisible();
  const texts = (selector: string) => [...document.querySelectorAll(selector)].map((found) => found.textContent.trim());

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [testEnvironment, provideRouter([]), provideIonicAngular({ animated: false, useSetInputAPI: true })],
    });
    viewer = TestBed.inject(ViewerService);
  });
  afterEach(async () => {
    closeOverlays();
    await expect.poll(() => shownOverlays().length).toBe(0);
  });

  it('draw a PDF within the width of the view, and zoom by tenths', async () => {
    await viewer.pdf(pdf(30));
    await heading('View Pdf');
    await expect.poll(() => document.querySelectorAll('app-pdf-page').length).toBe(30);
    await expect.element(page.getByRole('img', { name: 'Page 1', exact: true })).toBeVisible();
    const first = document.querySelector('app-pdf-page')!;
    await expect
      .poll(() => first.querySelector('canvas')?.width)
      .toBe(Math.floor(first.clientWidth * devicePixelRatio));
    expect(document.querySelectorAll('app-pdf-page canvas').length).toBeLessThan(5);

    const fitted = document.querySelector('app-pdf')!.clientWidth;
    for (const [button, taps, zoom] of [
      ['Zoom in', 5, 1.5],
      ['Zoom out', 5, 1],
      ['Zoom out', 12, 0.1],
    ] as const) {
      for (let tap = 0; tap < taps; tap++) await page.getByRole('button', { name: button }).click();
      await expect.poll(() => first.getBoundingClientRect().width).toBeCloseTo(fitted * zoom, 1);
    }
  });

  it('ask for an opinion on a course document, and close once it is saved', async () => {
    TestBed.inject(UserSessionService).create({ ulor_usertype: 1, school_id: 5, teacher_id: 11 });
    const ulor = TestBed.inject(UlorService);
    ulor.getBookLikeList = async () => ({ dataStatus: true, result: [{ IndexId: 7, Reactions: '0' }] });
    const save = (ulor.saveBookLikeData = vi.fn(async () => ({ dataStatus: true })));
    await viewer.pdf(PICTURE, { module: 'mycourses', pdfName: 'a.pdf', grade: 4, unit: 1, period: 2 });
    await page.getByLabelText('Comments').fill('Clear');
    await page.getByRole('button', { name: 'Like', exact: true }).click();
    const document = { Grade: 4, Unit: 1, Period: 2, PdfNme: 'a.pdf' };
    const records = { IndexId: 7, SchlId: 5, TchId: 11, Reactions: 1, Comments: 'Clear', ...document };
    expect(save).toHaveBeenCalledExactlyOnceWith({ records });
    await expect.poll(() => shownOverlays().length).toBe(0);
  });

  it('show nothing where the PDF or picture is missing', async () => {
    for (const open of [() => viewer.commonPdf('/none.pdf'), () => viewer.image('/none.png')]) {
      await open();
      await expect.poll(() => document.querySelector('ion-modal ion-spinner')).toBeNull();
      expect(document.querySelector('app-pdf-page, ion-modal img')).toBeNull();
      await page.getByRole('button', { name: 'Close' }).click();
      await expect.poll(() => shownOverlays().length).toBe(0);
    }
  });

  it.each([
    ['View Image', () => viewer.image(PICTURE)],
    ['View Video', () => viewer.announceFilm(PICTURE)],
  ])('show a picture that leads outside under "%s"', async (title, open) => {
    await open();
    await heading(title);
    await expect.element(page.getByRole('link', { name: 'Picture' })).toHaveAttribute('href', settings.posterLinkUrl);
  });

  it.each([
    ['PDF', 'app-pdf-page'],
    ['JPEG', 'img'],
    ['png', 'img'],
    ['docx', undefined],
  ])('show an uploaded file by its extension %s', async (extension, shown) => {
    await viewer.file(extension === 'PDF' ? pdf(1) : PICTURE, extension);
    await heading('View Pdf');
    if (shown) await expect.poll(() => document.querySelector(`ion-modal ${shown}`)).not.toBeNull();
    else expect(document.querySelector('app-pdf, ion-modal img')).toBeNull();
  });

  it.each([
    ['5', settings.courseVideoUrls[4]],
    [13, undefined],
  ])('play video %s', async (id, address) => {
    await viewer.video(id);
    await heading('View Video');
    expect(document.querySelector('iframe')?.getAttribute('src')).toBe(address);
  });

  it('count the pupils that a section misses', async () => {
    await viewer.missingStudents([
      { class_studying_id: 8, class_section: 'B', totalstudCount: '30', studCount: 28 },
      { class_studying_id: '9', class_section: 'A', totalstudCount: 31, studCount: '0' },
    ]);
    await heading('Missing Student List');
    expect(texts('ion-modal td')).toEqual(['VIII', 'B', '2', 'IX', 'A', '31']);
  });

  it('number what was observed', async () => {
    await viewer.observation({ strength: ['Clear', 'Patient'] }, { class_observed: 'VI' });
    await heading('Observation of VI');
    expect(texts('ion-modal fieldset')).toEqual(['Strength1. Clear2. Patient', 'Improvment']);
  });

  it('lead back from a page when their address was opened', async () => {
    const back = vi.spyOn(TestBed.inject(NavigateService), 'back').mockResolvedValue();
    TestBed.createComponent(ViewPdfPage);
    await heading('View Pdf');
    await page.getByRole('button', { name: 'Close' }).click();
    expect(back).toHaveBeenCalledOnce();
  });
});
