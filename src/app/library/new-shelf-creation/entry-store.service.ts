import { inject, Injectable } from '@angular/core';
import { Code } from '../../core/http/envelope';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { ClassSection } from '../common/class-shelf.service';
import { EntryRow } from './shelf-entries';

const OWN = 'SchlId = ? AND ClsID = ? AND Sectn = ?';
const valuesOf = ({ SchlD, ClsID, Sectn }: ClassSection) => [String(SchlD), String(ClsID), String(Sectn)];

/** A book with the copies that are taken of it. */
export type TakenBook = Pick<EntryRow, 'BookId'> & { SelectedBook: Code };

/** Keeps on the device what the teacher takes for the shelf, for one class at a time. */
@Injectable({ providedIn: 'root' })
export class EntryStoreService {
  private readonly sqliteDB = inject(SqliteDbService);
  private isKept: Promise<boolean> = Promise.resolve(false);

  /** A new list of books takes the place of the one before. */
  begin(section: ClassSection, rows: readonly EntryRow[]) {
    const values = rows.map((row) => [
      null,
      ...valuesOf(section),
      row.AvailBookCopies,
      row.BookCopies,
      row.BookGrade,
      row.BookId,
      row.BookName,
      row.IndxId,
      row.NumBooks,
      row.SelectedBook,
      '1',
    ]);
    this.isKept = this.sqliteDB.replaceRows('libraryBookCreation', values).then(
      () => true,
      (error: unknown) => {
        console.error('The books could not be kept on the device', error);
        return false;
      },
    );
  }

  keep(section: ClassSection, { BookId, SelectedBook }: EntryRow) {
    return this.sqliteDB.update(
      `UPDATE libraryBookCreation SET SelectedBook = ? WHERE ${OWN} AND Page = '1' AND BookId = ?`,
      [SelectedBook, ...valuesOf(section), BookId],
    );
  }

  /** The books that have copies taken; undefined when the device could not keep the list. */
  async taken(section: ClassSection): Promise<TakenBook[] | undefined> {
    if (!(await this.isKept)) return undefined;
    const select = `SELECT BookId, SelectedBook FROM libraryBookCreation WHERE ${OWN} ORDER BY Id`;
    const outcome = await this.sqliteDB.getDataLocalDB(select, valuesOf(section));
    return outcome?.rows.filter((row) => row['SelectedBook']) as TakenBook[] | undefined;
  }
}
