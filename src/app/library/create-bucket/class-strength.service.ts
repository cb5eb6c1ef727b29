import { inject, Injectable } from '@angular/core';
import { AwsService } from '../../core/api/aws.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { today } from '../../core/ui/day';
import { ClassSection } from '../common/class-shelf.service';

/** How many pupils a section has: asked once a day, then known on the device. */
@Injectable({ providedIn: 'root' })
export class ClassStrengthService {
  private readonly awsService = inject(AwsService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly ownLists = inject(OwnListsService);

  /** Undefined when it can't be had. */
  async of({ SchlD, ClsID, Sectn }: ClassSection): Promise<number | undefined> {
    const place = [SchlD, ClsID, Sectn, today('dd-MM-yyyy')].map(String);
    const known = async () => {
      const where = 'schoolid = ? AND class = ? AND section = ? AND date = ?';
      const found = await this.sqliteDB.getDataLocalDB(
        `SELECT total FROM library_students WHERE ${where} ORDER BY id DESC`,
        place,
      );
      return found?.rows[0];
    };
    const fetch = async () => {
      const pupils = await this.awsService.getStudentList(4, SchlD, ClsID, Sectn);
      if (!Array.isArray(pupils)) return false;
      const [school, cls, section, day] = place;
      const row = [null, school, cls, section, String(pupils.length), day];
      await this.sqliteDB.insert('INSERT INTO library_students VALUES (?, ?, ?, ?, ?, ?)', row);
      return true;
    };
    await this.ownLists.have(`library_students/${place}`, async () => !!(await known()), fetch);
    const row = await known();
    return row && Number(row['total']);
  }
}
