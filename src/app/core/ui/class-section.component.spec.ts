import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Code, Row } from '../http/envelope';
import './icons';
import { UI } from './ui';

@Component({
  selector: 'app-classes',
  imports: [UI],
  template: `
    <app-class-section backTo="/tabs/dashboard" [rows]="rows" [mayOpen]="mayOpen" (picked)="picked = $event" />
  `,
})
class ClassesPage {
  readonly rows: Row[] = [
    { ClsID: 13, Sectn: 'A' },
    { ClsID: '10', Sectn: 'B ', present: 1 },
    { ClsID: 10, Sectn: 'A' },
    { ClsID: 10, Sectn: 'B', present: 2 },
    { ClsID: 2, Sectn: 'A' },
  ];
  readonly mayOpen = (classId: Code) => classId !== 13;
  picked?: Row;
}

it('The class cards run from I to PREKG and lead to their sections, each shown once', async () => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular({ mode: 'md' })] });
  const fixture = TestBed.createComponent(ClassesPage);
  const cards = () => [...fixture.nativeElement.querySelectorAll('.cards button')] as HTMLElement[];
  const names = () => cards().map((card) => card.querySelector('strong')!.textContent);
  const tap = async (name: string) => {
    cards()[names().indexOf(name)].click();
    await new Promise((resolve) => setTimeout(resolve));
    await fixture.whenStable();
  };
  await fixture.whenStable();
  expect(names()).toEqual(['II', 'X', 'LKG']);

  await tap('LKG'); // the page keeps it closed
  expect(names()).toEqual(['II', 'X', 'LKG']);
  const card = cards()[names().indexOf('X')];
  card.click();
  await new Promise<void>(queueMicrotask);
  card.click(); // once more before the sections are drawn
  await fixture.whenStable();
  expect(names()).toEqual(['B', 'A']);
  expect(fixture.componentInstance.picked).toBeUndefined();
  await tap('B');
  expect(fixture.componentInstance.picked).toEqual({ ClsID: 10, Sectn: 'B', present: 2 });

  fixture.nativeElement.querySelector('ion-header ion-button').click();
  await fixture.whenStable();
  expect(names()).toEqual(['II', 'X', 'LKG']);
});
