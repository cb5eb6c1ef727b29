import { Component } from '@angular/core';
import { MenuTile } from '../../core/ui/tiles.component';
import { UI } from '../../core/ui/ui';

const tile = (menu: string, image: string, url: string): MenuTile => ({
  menu,
  image: `library/${image}`,
  url,
  query: { title: menu, page: 1, book: 1 },
});

/** Leads to the school's book register. */
@Component({
  selector: 'app-book-stock',
  imports: [UI],
  template: `
    <app-page heading="Book Stock" backTo="/library-tabs/school-dashboard?page=1">
      <app-tiles [tiles]="tiles" />
    </app-page>
  `,
})
export default class BookStockPage {
  protected readonly tiles = [
    tile('Add Books', 'Addbook.svg', '/library-tabs/school/addbook'),
    tile('View Books', 'Viewbook.svg', '/library-tabs/school/booklist'),
  ];
}
