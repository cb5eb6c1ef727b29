import { inject, Injectable } from '@angular/core';
import { AwsService } from '../../core/api/aws.service';
import { NetworkService } from '../../core/device/network.service';
import { Position } from '../../core/device/position.service';
import { Code, Row } from '../../core/http/envelope';
import { UNSENT } from '../../core/school/pe-lists';
import { PeSchoolsService } from '../../core/school/pe-schools.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import type { Statement } from '../../core/storage/sql-engine';
import { insertsInto, SqliteDbService } from '../../core/storage/sqlite-db.service';
import { today } from '../../core/ui/day';
import { GONE } from '../battery-test/test-results';

const REQUEST = 4;

const nameOf = ({ schoolid, class: classId, section }: Row) => ['petStudent', schoolid, classId, section].join('-');

/** The schools and sections that a physical-education teacher looks after, as the sync settings brought them. */
@Injectable({ providedIn: 'root' })
export class MappedSectionsService {
  private readonly aws = inject(AwsService);
  private readonly session = inject(UserSessionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly peSchools = inject(PeSchoolsService);
  private readonly ownLists = inject(OwnListsService);
  private readonly network = inject(NetworkService);

  async schools(): Promise<Row[]> {
    return (await this.sqliteDB.getDataLocalDB('SELECT * FROM petSchoolList'))?.rows ?? [];
  }

  /** After another login the teacher may have others. */
  async renewSchools(): Promise<void> {
    if (this.network.isOnline()) await this.peSchools.have();
  }

  async nameOf(school: Code): Promise<Code> {
    const [row] = await this.sqliteDB.getExistData('petSchoolList', school, 'AssiSchlId');
    return row?.['AssiSchlName'];
  }

  /** By class as text: "10" comes before "6". */
  sections(school: Code): Promise<Row[]> {
    return this.sqliteDB
      .getDataLocalDB('SELECT * FROM petClassList WHERE schoolid = ? ORDER BY class, Id', [school])
      .then((outcome) => outcome?.rows ?? []);
  }

  /**
   * Another login asks for a section's pupils anew, and so does the user. Those from before serve while the line is weak, and
   * an empty list takes nobody away.
   */
  async renewPupils(section: Row, isAsked = false): Promise<void> {
    const fetch = async () => {
      const pupils = await this.pupilsOf(section);
      return !!pupils?.length && !!(await this.keep(section, pupils));
    };
    if (isAsked) await this.ownLists.renew(nameOf(section), fetch);
    else if (this.network.isOnline()) await this.ownLists.have(nameOf(section), async () => true, fetch);
  }

  /**
   * Brings the section's pupils onto the device; one with unsent results stays. Gives their number, undefined when they
   * could not be fetched, null when the device can't keep them.
   */
  async download(section: Row, position?: Position): Promise<number | null | undefined> {
    let count: number | null | undefined;
    await this.ownLists.renew(nameOf(section), async () => {
      const pupils = await this.pupilsOf(section);
      count = pupils && (await this.keep(section, pupils, position));
      return !!count;
    });
    return count;
  }

  private async pupilsOf({ schoolid, class: classId, section }: Row): Promise<Row[] | undefined> {
    const pupils = await this.aws.getStudentList(REQUEST, schoolid, classId, section);
    return Array.isArray(pupils) ? pupils : undefined;
  }

  private async keep(
    { schoolid, class: classId, section }: Row,
    pupils: readonly Row[],
    position?: Position,
  ): Promise<number | null> {
    const rows = pupils.map((pupil) => [
      null,
      pupil['name'],
      '',
      pupil['gender'],
      pupil['phone_number'],
      pupil['id'],
      this.session.ulor_username(),
      classId,
      `SCH#${schoolid}`,
      pupil['unique_id_no'],
      1, // present, until the test says otherwise
      2,
      section,
      position?.latitude,
      position?.longitude,
      this.session.udise_code(),
      schoolid,
    ]);
    const ofSection = 'Stud_ClsID = ? AND SECTION = ? AND schoolid = ?';
    const key = [classId, section, schoolid];
    const statements: Statement[] = [
      [
        `DELETE FROM petStudent WHERE ${ofSection} AND
         UNIQUEID NOT IN (SELECT Stud_UNIQUEID FROM petstudentstatus WHERE ${UNSENT})`,
        key,
      ],
      [`UPDATE petStudent SET SmcPRST_ABST = ${GONE} WHERE ${ofSection}`, key],
      ...insertsInto('petStudent', rows),
      [
        `DELETE FROM petStudent WHERE ${ofSection} AND SmcPRST_ABST = ${GONE} AND
         UNIQUEID IN (SELECT UNIQUEID FROM petStudent WHERE ${ofSection} AND SmcPRST_ABST <> ${GONE})`,
        [...key, ...key],
      ],
    ];
    if (rows.length)
      statements.push([
        'UPDATE petClassList SET SyncClassDate = 1, date = ? WHERE schoolid = ? AND class = ? AND section = ?',
        [today('dd-MM-yyyy'), schoolid, classId, section],
      ]);
    try {
      await this.sqliteDB.bulkInsert(statements);
      return rows.length;
    } catch (error) {
      console.error('The pupils could not be kept', error);
      return null;
    }
  }
}
