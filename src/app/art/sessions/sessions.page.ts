/*
 * Holds the state of a sessions screen that runs on fixed samples: two signals say which list and
 * which detail is chosen, and constant arrays supply the buttons, sample rows and pictures. The
 * one action that leaves the page is a forward navigation to the course material.
 */
import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { UI } from '../../core/ui/ui';
import { PICTURES, SAMPLES } from './samples';

type List = 'upcoming' | 'completed' | 'active';
type Detail = 'attendance' | 'summary' | 'rating' | 'gallery';

/** A sample of how sessions are followed: nothing here is loaded or saved. */
@Component({
  selector: 'app-sessions',
  imports: [UI],
  templateUrl: './sessions.page.html',
  styleUrl: './sessions.page.css',
})
export default class SessionsPage {
  private readonly nav = inject(NavController);

  protected readonly list = signal<List>('upcoming');
  /** Of the completed sessions; it stays while another list shows. */
  protected readonly detail = signal<Detail>('attendance');

  /**
   * The value in `list` is what the signal of that name takes; the icon is optional, and the entry
   * for active sessions has none.
   */
  protected readonly lists: { name: string; list: List; icon?: string }[] = [
    { name: 'Upcoming', list: 'upcoming', icon: 'chevron-forward' },
    { name: 'Completed', list: 'completed', icon: 'checkmark' },
    { name: 'Active', list: 'active' },
  ];
  protected readonly details: { name: string; detail: Detail; image: string }[] = [
    { name: 'Attendance', detail: 'attendance', image: 'attendance' },
    { name: 'Summary', detail: 'summary', image: 'summary' },
    { name: 'Gallery', detail: 'gallery', image: 'gallery' },
  ];
  protected readonly forms = [{ label: '', value: '' }];
  protected readonly samples = SAMPLES;
  protected readonly pictures = PICTURES;

  protected Coursematerial() {
    // The navigation's promise is returned, so a caller can wait for it.
    return this.nav.navigateForward('/tabs/course-material');
  }
}
