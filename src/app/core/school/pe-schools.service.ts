import { inject, Injectable } from '@angular/core';
import { UlorService } from '../api/ulor.service';
import { rowsOf } from '../http/envelope';
import { UserSessionService } from '../session/user-session.service';
import { OwnListsService } from '../storage/own-lists.service';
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

  /** `fetched` only when they came just now. Until all results are sent, the older ones stay: no result is lost sight of. */
  async have(): Promise<{ areThere: boolean; fetched?: Fetched }> {
    let fetched: Fetched | undefined;
    const isKept = () => this.sqliteDB.checkDataExists('petSchoolList');
    const unsent = await this.sqliteDB.getDataLocalDB(`SELECT Id FROM petstudentstatus WHERE ${UNSENT} LIMIT 1`);
    if (unsent?.rows.length && (await isKept())) return { areThere: true };
    const areThere = await this.ownLists.have('peSchools', isKept, async () => {
      fetched = await this.fetch();
      return !!fetched?.schools;
    });
    return { areThere, fetched };
  }

  private async fetch(): Promise<Fetched | undefined> {
    const answer = await this.ulor.getMappedSchoolClass();
    if (!answer) return undefined;
    const mapped = rowsOf(answer);
    const sections = peSections(mapped, this.session.ulor_username(), today('dd-MM-yyyy'));
    await this.sqliteDB.bulkInsert([
      ...replacementOf('petSchoolList', peSchools(mapped)),
      ...replacementOf('petClassList', sections),
    ]);
    return { schools: mapped.length, sections: sections.length };
  }
}
