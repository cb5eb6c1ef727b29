import { inject, Injectable } from '@angular/core';
import { AwsService } from '../../core/api/aws.service';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { today } from '../../core/ui/day';
import { ClassSection } from '../common/class-shelf.service';

/** How many pupils a section has: asked once a day, then known on the device. */
@Injectable({ providedIn: 'root' })
export class ClassStrengthService {
  private readonly awsService = inject(AwsService);
  private readonly sqliteDB = inject(SqliteDbService);

  /** Undefined when it can't be had. */
  async of({ SchlD, ClsID, Sectn }: ClassSection): Promise<number | undefined> {
    const day = today('dd-MM-yyyy');
    const place = [SchlD, ClsID, Sectn].map(String);
    const known = await this.sqliteDB.getDataLocalDB(
      'SELECT total FROM library_students WHERE date = ? AND schoolid = ? AND class = ? AND section = ?',
      [day, ...place],
    );
    if (known?.rows.length) return Number(known.rows[0]['total']);
    const pupils = await this.awsService.getStudentList(4, SchlD, ClsID, Sectn);
    if (!Array.isArray(pupils)) return undefined;
    await this.sqliteDB.insert('INSERT INTO library_students VALUES (?, ?, ?, ?, ?, ?)', [
      null,
      ...place,
      String(pupils.length),
      day,
    ]);
    return pupils.length;
  }
}
