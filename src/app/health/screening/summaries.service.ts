import { inject, Injectable } from '@angular/core';
import type { ServerScreeningSummary } from '../../core/api/health';
import { UlorService } from '../../core/api/ulor.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import type { Statement } from '../../core/storage/sql-engine';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { ACCEPTED, HealthScreeningSummary, ScreenedPupil, WAITS } from './screening-records';
import { ScreeningsService } from './screenings.service';

type Section = Pick<ScreenedPupil, 'schoolid' | 'class' | 'section'>;

/** Who of a section is screened: a row of `healthStdScrnDetails` for each of these pupils. */
@Injectable({ providedIn: 'root' })
export class SummariesService {
  private readonly db = inject(SqliteDbService);
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly screenings = inject(ScreeningsService);

  /** With all that waits to be sent: its pupil may have moved to another section. */
  async read({ schoolid, class: classId, section }: Section): Promise<HealthScreeningSummary[]> {
    const sql = `SELECT * FROM healthStdScrnDetails
      WHERE (school_id = ? AND class_studying_id = ? AND sec = ?) OR serverSts = '${WAITS}'`;
    return ((await this.db.getDataLocalDB(sql, [schoolid, classId, section]))?.rows ?? []) as HealthScreeningSummary[];
  }

  /** Whether the server has a screening of the pupil at this moment. Undefined when it can't be asked. */
  async isListed(pupil: ScreenedPupil): Promise<boolean | undefined> {
    const answer = await this.refresh(pupil);
    return answer && rowsOf(answer).some(({ StdntId }) => sameCode(StdntId, pupil.studentid));
  }

  /** The same, with what this device knows. */
  async isScreened(pupil: ScreenedPupil): Promise<boolean | undefined> {
    const isListed = await this.isListed(pupil);
    return (await this.read(pupil)).some((row) => sameCode(row.StudId, pupil.studentid)) || isListed;
  }

  /** Takes the server's list; a refusal means that it has nobody new. What waits on the device stays, as the only row of its pupil. */
  async refresh(of: Section): Promise<ResponseEnvelope<ServerScreeningSummary[]> | undefined> {
    const { schoolid, class: classId, section } = of;
    const before = this.screenings.changes();
    const teacher = this.session.ulor_username();
    const answer = await this.ulorService.HealthScrngStdntGet(schoolid, teacher, classId, section);
    if (!answer?.dataStatus) return answer;
    if (before !== this.screenings.changes()) return this.refresh(of); // it doesn't know the latest
    const rows = rowsOf(answer);
    await this.db.bulkInsert([
      ...rows.flatMap(({ StdntId }) => outdated(StdntId)),
      [
        `DELETE FROM healthStdScrnDetails WHERE school_id = ? AND class_studying_id = ? AND sec = ? AND serverSts <> '${WAITS}'`,
        [schoolid, classId, section],
      ],
      ...rows.flatMap((row) => replacement(row, section)),
    ]);
    return answer;
  }
}

/** A screening that was begun here and finished on another phone gives way. */
const outdated = (pupil: Code): Statement[] =>
  [
    ['health_screen_ques', 'StuId'],
    ['document_upload', 'stdId'],
  ].map(([table, id]) => [
    `DELETE FROM ${table} WHERE ${id} = ? AND NOT EXISTS (SELECT 1 FROM healthStdScrnDetails WHERE StudId = ?)`,
    [pupil, pupil],
  ]);

function replacement(row: ServerScreeningSummary, section: Code): Statement[] {
  const flags = [row.pmoa, row.rbsk, row.mentalHealth, row.dentalSpeciallist, row.cwsn];
  const values = [null, row.StdntId, row.ScrngDate, row.SchoolId, section, row.StudentClass, 1, ACCEPTED, ...flags];
  const marks = values.map(() => '?').join(', ');
  return [
    [`DELETE FROM healthStdScrnDetails WHERE StudId = ? AND serverSts <> '${WAITS}'`, [row.StdntId]],
    [
      `INSERT INTO healthStdScrnDetails SELECT ${marks} WHERE NOT EXISTS (SELECT 1 FROM healthStdScrnDetails WHERE StudId = ?)`,
      [...values, row.StdntId],
    ],
  ];
}
