import { inject, Injectable } from '@angular/core';
import { AwsService } from '../../core/api/aws.service';
import { UlorService } from '../../core/api/ulor.service';
import { PositionService } from '../../core/device/position.service';
import { ResponseEnvelope, Row, rowsOf } from '../../core/http/envelope';
import { AttendanceStoreService } from '../../core/school/attendance-store.service';
import { staffValues } from '../../core/school/roster';
import { UserSessionService } from '../../core/session/user-session.service';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import { today } from '../../core/ui/day';
import { staffMarks, workerRows, Workers } from './staff-marks';

const STAFF_GROUPS = ['TEA', 'NONTEA', 'BATEA'];

/**
 * What the sync settings bring onto the device. A list is replaced when the new one has arrived; a request that failed
 * changes nothing. One instance for each page: it remembers what the page has seen.
 */
@Injectable()
export class LocalListsService {
  private readonly ulor = inject(UlorService);
  private readonly aws = inject(AwsService);
  private readonly store = inject(AttendanceStoreService);
  private readonly session = inject(UserSessionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly ownLists = inject(OwnListsService);
  private readonly positions = inject(PositionService);

  private workers: Workers = { sweepers: ['', ''], sanitary: ['', ''] };

  /** The server's answer; without its acceptance the table is empty afterwards. */
  schoolInformation = () => this.haveSchool(false);

  /** What an earlier login has fetched serves until this one has its own. */
  renewSchool = () => this.haveSchool(true);

  private async haveSchool(hasOlder: boolean) {
    let answer: ResponseEnvelope | undefined;
    const isKept = async () => hasOlder;
    await this.ownLists.have('schoolInformation', isKept, async () => {
      answer = await this.fetchSchool(hasOlder);
      return !!answer?.dataStatus;
    });
    return answer;
  }

  private async fetchSchool(keepsOlder: boolean): Promise<ResponseEnvelope | undefined> {
    const answer = await this.ulor.getAllClassLists({ school_id: this.session.school() });
    if (!answer) return undefined;
    const school: Row | undefined = answer.dataStatus && answer.records?.school_info;
    if (school || !keepsOlder) {
      await this.sqliteDB.replaceRows('SchoolInformation', school ? [schoolRow(school)] : []);
    }
    return school || !answer.dataStatus ? answer : { dataStatus: false, message: 'No Data Found' };
  }

  /** The staff and then their marks of today: each group's for itself. Gives the answers; none without the staff. */
  async staff(): Promise<(ResponseEnvelope | undefined)[]> {
    const day = today();
    const school = this.session.school();
    const username = this.session.ulor_username();
    const staff = await this.aws.getTeacherList(3, school);
    if (!Array.isArray(staff)) return [];
    const login = { school, username, udise: this.session.udise_code(), day };
    await this.sqliteDB.replaceRows(
      'schoolteacherlist',
      staff.map((row) => staffValues(row, login)),
    );
    if (!staff.length) return [{ dataStatus: false, message: 'No Data Found' }];

    const answers = await Promise.all([...STAFF_GROUPS, 'LOB'].map((group) => this.store.ask(group, day)));
    const workers = answers.at(-1);
    const marks = staffMarks(answers.slice(0, -1).flatMap(rowsOf), username, this.positions.last, day);
    const statements = marks.flatMap((mark) =>
      replacementOf('teacherstatus', [mark], { date: day, teacher_id: mark[1] }),
    );
    if (workers?.dataStatus) {
      const { rows, last } = workerRows(rowsOf(workers), this.workers, school, day);
      this.workers = last;
      statements.push(...replacementOf('Localbody', rows, { TodayDate: day }));
    }
    await this.sqliteDB.bulkInsert(statements);
    return answers;
  }
}

const schoolRow = (school: Row) => [
  null,
  school['school_name'],
  school['udise_code'],
  school['district_name'],
  school['block_name'],
  school['management'],
  school['cate_type'],
  school['teach_tot'],
  school['nonteach_tot'],
  school['total_b'],
  school['total_g'],
];
