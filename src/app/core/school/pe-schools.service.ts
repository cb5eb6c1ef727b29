import { inject, Injectable } from '@angular/core';
import { UlorService } from '../api/ulor.service';
import { rowsOf } from '../http/envelope';
import { UserSessionService } from '../session/user-session.service';
import { OwnListsService } from '../storage/own-lists.service';
import type { Statement } from '../storage/sql-engine';
import { replacementOf, SqliteDbService } from '../storage/sqlite-db.service';
import { today } from '../ui/day';
import { peSchools, peSections, UNSENT } from './pe-lists';

/** How many have come. */
interface Fetched {
  schools: number;
  sections: number;
}

/** The schools mapped to a physical-education teacher, with their sections: on the device once each login has asked for them. */
@Injectable({ providedIn: 'root' })
export class PeSchoolsService {
  private readonly ulor = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly ownLists = inject(OwnListsService);

  /** `fetched` only when they came just now. */
  async have(): Promise<{ areThere: boolean; fetched?: Fetched }> {
    let fetched: Fetched | undefined;
    const isKept = () => this.sqliteDB.checkDataExists('petSchoolList');
    const unsent = await this.sqliteDB.getDataLocalDB(`SELECT Id FROM petstudentstatus WHERE ${UNSENT} LIMIT 1`);
    const name = unsent?.rows.length ? 'peSchools-and-older' : 'peSchools'; // asked for again once all is sent
    const areThere = await this.ownLists.have(name, isKept, () =>
      this.ownLists.renew('peSchools-and-older', async () => {
        fetched = await this.fetch();
        return !!fetched?.schools;
      }),
    );
    return { areThere, fetched };
  }

  /** What the teacher has no more stays until its results are sent. */
  private async fetch(): Promise<Fetched | undefined> {
    const answer = await this.ulor.getMappedSchoolClass();
    if (!answer) return undefined;
    const schools = peSchools(rowsOf(answer));
    const sections = peSections(rowsOf(answer), this.session.ulor_username(), today('dd-MM-yyyy'));
    const keys = sections.map(([, school, , classId, section]) => [school, classId, section].join('-'));
    await this.sqliteDB.bulkInsert([
      [`DELETE FROM petSchoolList WHERE AssiSchlId NOT IN (SELECT schoolid FROM petstudentstatus WHERE ${UNSENT})`, []],
      ...schools.flatMap((row) => replacementOf('petSchoolList', [row], { AssiSchlId: row[1] })),
      [
        `DELETE FROM petClassList WHERE ${SECTION} NOT IN (${keys.map(() => '?').join(', ')})
         AND ${SECTION} NOT IN (SELECT ${SECTION} FROM petstudentstatus WHERE ${UNSENT})`,
        keys,
      ],
      ...sections.map((row, index): Statement => [
        `INSERT INTO petClassList SELECT ${row.map(() => '?').join(', ')}
         WHERE NOT EXISTS (SELECT 1 FROM petClassList WHERE ${SECTION} = ?)`,
        [...row, keys[index]],
      ]),
    ]);
    return { schools: schools.length, sections: sections.length };
  }
}

const SECTION = "schoolid || '-' || class || '-' || section";
