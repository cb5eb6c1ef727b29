import { Component, input } from '@angular/core';
import { sameCode } from '../../core/http/envelope';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';
import { Welcome, WelcomeComponent } from '../common/welcome.component';

/** The school's library. */
@Component({
  selector: 'app-school-dashboard',
  imports: [UI, WelcomeComponent],
  template: `
    @if (welcome.isShown()) {
      <app-library-welcome />
    } @else {
      <app-page heading="Library" backTo="/tabs/dashboard">
        <app-tiles [tiles]="tiles" />
      </app-page>
    }
  `,
})
export default class SchoolDashboardPage {
  /** 1 when one of the library's own pages leads back here. */
  readonly page = input<string>();
  protected readonly welcome = new Welcome();

  protected readonly tiles: readonly MenuTile[] = [
    { menu: 'Book Stock', image: 'library/Stock.svg', url: '/library-tabs/book-stock' },
    { menu: 'Delivery Tracking', image: 'library/books_delivery.svg', url: '/library-tabs/library-tracking' },
    { menu: 'Delete books from shelf', image: 'library/Delete_Book.svg', url: '/library-tabs/shelf-delete-books' },
    {
      menu: 'Luumero Draskel Book List',
      image: 'library/LumaroTracking.svg',
      url: '/library-tabs/lumaro-draskol-book',
    },
  ];

  ionViewWillEnter() {
    if (!sameCode(this.page(), 1)) this.welcome.show();
  }

  ionViewWillLeave() {
    this.welcome.end();
  }
}
