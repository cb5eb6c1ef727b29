import { inject, Injectable } from '@angular/core';
import { AwsService } from '../../core/api/aws.service';
import { Code, Row } from '../../core/http/envelope';
import { classLabel } from '../../core/school/class-label';
import { newSection } from '../../core/school/roster';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { Table } from '../../core/storage/schema';
import { replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import { today } from '../../core/ui/day';

/** The class sections of the login: a school has all of its own, a member of staff those that they teach. */
@Injectable({ providedIn: 'root' })
export class ClassSectionsService {
  private readonly aws = inject(AwsService);
  private readonly session = inject(UserSessionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly ownLists = inject(OwnListsService);

  /** Where they are kept. */
  table = (): Table => (this.session.isSchoolLogin() ? 'AllClasslist' : 'Classlist');

  stored(): Promise<Row[]> {
    return this.sqliteDB.getExistData(this.table(), this.session.ulor_username(), 'UserName');
  }

  /** Fetches them first when the device has none of the school. Undefined when that failed. */
  async find(): Promise<Row[] | undefined> {
    const school = this.session.school();
    const isKept = () => this.sqliteDB.checkDataExistsWithCondition(this.table(), 'SchlD', school);
    const areThere = await this.ownLists.have('sections', isKept, () => this.fill(school));
    return areThere ? this.stored() : undefined;
  }

  private async fill(school: Code): Promise<boolean> {
    const sections = await this.fetch(school);
    if (!Array.isArray(sections)) return false;
    const login = { school, username: this.session.ulor_username(), day: today('dd-MM-yyyy') };
    const rows = sections.map((row) => {
      const classId = row['class_id'] ?? row['ClsID'];
      const section = String(row['section'] ?? row['Sectn'] ?? '').trim();
      return newSection(login, classId, section, classLabel(classId));
    });
    const tables: Table[] = [this.table(), 'smcAllClasslist'];
    await this.sqliteDB.bulkInsert(tables.flatMap((table) => replacementOf(table, rows)));
    return true;
  }

  private fetch(school: Code) {
    return this.session.isSchoolLogin()
      ? this.aws.getAllClassList(2, school)
      : this.aws.getClassList(1, this.session.teacher_id());
  }
}
