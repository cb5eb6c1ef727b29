import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { NetworkService } from '../../core/device/network.service';
import { DataService } from '../../core/http/data.service';
import { Code, Row, rowsOf, rowsWithin, sameCode } from '../../core/http/envelope';
import { oneAtATime } from '../../core/session/one-at-a-time';
import { AppEnvironment } from '../../core/settings/app-environment';
import { OwnListsService } from '../../core/storage/own-lists.service';
import type { Table } from '../../core/storage/schema';
import { replacementOf, SqliteDbService } from '../../core/storage/sqlite-db.service';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { byLabel, optionsOf } from './options';

/** What the local tables keep: each is filled from a list of a data file, its columns from these fields. */
const COUNTRY_TABLES = {
  allCountryDetails: ['country', 'id', 'country_code', 'country_name'],
  allStateDetails: ['state', 'id', 'state_code', 'state_name'],
  allDistrictDetails: ['district', 'disid', 'district_name', 'district_name_tamil'],
} as const;
const BLOCK_TABLE = { allBlockDetails: ['block', 'district_id', 'blkid', 'block_name'] } as const;
const INSTITUTE_TABLE = { instituteList: ['institute', 'id', 'institute_id', 'institute_name_address'] } as const;

type Source = Partial<Record<Table, readonly [list: string, ...fields: string[]]>>;

/** The local body and the habitation that no list has. */
export const OTHER_BODY = '13298';
export const OTHER_HABITATION = '92298';

/**
 * Countries, states, districts, blocks, local bodies, habitations, schools and institutes. Each list belongs to what it
 * was asked for, so a page may ask for several at once. Undefined means that a list could not be had, which is not the
 * same as an empty one.
 */
@Injectable({ providedIn: 'root' })
export class PlacesService {
  private readonly data = inject(DataService);
  private readonly ulorService = inject(UlorService);
  private readonly network = inject(NetworkService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly ownLists = inject(OwnListsService);
  private readonly environment = inject(AppEnvironment);

  /** The lists `country`, `state` and `district`, as the department's file has them. */
  masterFile = () => this.file<Row>('osc_detail_master_country.json');
  /** The lists `block`, `localbodycode` and `habitation`. It is large: whoever asks while it loads waits for the same one. */
  readonly habitationFile = oneAtATime(() => this.file<Row>('osc_detail_master_habitation.json'));

  /** The file that gave the local bodies, a large one, has their habitations too. */
  private habitationsRead?: Row;

  /** Countries, states and districts: all three are replaced when one of them is fetched. */
  readonly fillMasters = oneAtATime(() => this.fill(COUNTRY_TABLES, this.masterFile));
  private readonly fillBlocks = oneAtATime(() => this.fillOnline(BLOCK_TABLE, this.habitationFile));
  private readonly fillInstitutes = oneAtATime(() =>
    this.fillOnline(INSTITUTE_TABLE, () => this.file<Row>('osc_detail_master_institute.json')),
  );

  /** By `country_id`. */
  countries = () => this.masters('allCountryDetails', 'country_name', 'country_id');
  /** By `state_id`. */
  states = () => this.masters('allStateDetails', 'state_name', 'state_id');
  districts = () => this.masters('allDistrictDetails', 'district_name', 'disid');

  /** From the local table, which serves every district once it holds any block. */
  async blocks(district: Code): Promise<PickerOption[] | undefined> {
    await this.fillBlocks();
    const blocks = await this.rows('allBlockDetails');
    const own = blocks?.filter((block) => sameCode(block['district_id'], district));
    return own && byLabel(optionsOf(own, 'block_name', 'blkid'));
  }

  /** Kind 1 are polytechnics, any other kind industrial training institutes. */
  async institutes(kind: Code): Promise<PickerOption[] | undefined> {
    await this.fillInstitutes();
    const institutes = await this.rows('instituteList');
    const own = institutes?.filter((row) => sameCode(row['institute_id'], sameCode(kind, 1) ? 1 : 2));
    return own && byLabel(optionsOf(own, 'institute_name_address', 'insti_id'));
  }

  async localBodies(block: Code): Promise<PickerOption[] | undefined> {
    this.habitationsRead = await this.habitationFile();
    if (!this.habitationsRead) return undefined;
    const own = rowsWithin(this.habitationsRead['localbodycode']).filter((row) => sameCode(row['BlkId'], block));
    return byLabel([...optionsOf(own, 'Name', 'LoclBodyCode'), { label: 'Other', value: OTHER_BODY }]);
  }

  async habitations(localBody: Code): Promise<PickerOption[] | undefined> {
    const file = this.habitationsRead ?? (await this.habitationFile());
    if (!file) return undefined;
    const own = rowsWithin(file['habitation']).filter((row) => sameCode(row['LocalBodyId'], localBody));
    return byLabel([...optionsOf(own, 'Name', 'HabitCode'), { label: 'Other', value: OTHER_HABITATION }]);
  }

  /** As the server has them at this moment. A refusal means that there are none. */
  async schools(block: Code): Promise<PickerOption[] | undefined> {
    const answer = await this.ulorService.getOoscSchoolList(block);
    return answer && byLabel(optionsOf(rowsOf(answer), 'school_name', 'school_id'));
  }

  /** From the block's own file, if it has one; each option has the school's `udise` code. */
  async schoolsWithUdise(block: Code): Promise<(PickerOption & Record<string, Code>)[] | undefined> {
    const rows = await this.data.getFile(`${this.environment.dataCdnUrl}master_json/${block}-blkwise_school.json`);
    return rows === undefined ? rows : withUdise(rowsWithin(rows).filter((row) => sameCode(row['block_id'], block)));
  }

  /** Kind 1 are places without a UDISE code, 2 and 3 are schools with one. */
  async trainingCentres(kind: Code): Promise<(PickerOption & Record<string, Code>)[] | undefined> {
    const file = await this.file<Row>('osc_detail_master_udise.json');
    if (!file) return undefined;
    if (sameCode(kind, 1)) return byLabel(optionsOf(rowsWithin(file['rstclocation']), 'rstc_location', 'id'));
    return withUdise(rowsWithin(file[sameCode(kind, 2) ? 'spltrainingcenter' : 'udise_36']));
  }

  private file<T>(name: string): Promise<T | undefined> {
    return this.data.getRecord<T>(this.environment.dataCdnUrl + name);
  }

  private async masters(table: Table, label: string, value: string): Promise<PickerOption[] | undefined> {
    await this.fillMasters();
    const rows = await this.rows(table);
    return rows && byLabel(optionsOf(rows, label, value));
  }

  /** Of a table that was never filled nothing is known. */
  private async rows(table: Table): Promise<Row[] | undefined> {
    const rows = (await this.sqliteDB.getDataLocalDB(`SELECT * FROM ${table} ORDER BY Id`))?.rows;
    return rows?.length ? (rows as Row[]) : undefined;
  }

  private async fillOnline(source: Source, fetch: () => Promise<Row | undefined>): Promise<void> {
    if (this.network.isOnline()) await this.fill(source, fetch);
  }

  /** At each login, and when one of the tables is empty, puts each list that the file has in the place of its table's rows. */
  private async fill(source: Source, fetch: () => Promise<Row | undefined>): Promise<void> {
    const tables = Object.keys(source) as Table[];
    const areKept = async () =>
      (await Promise.all(tables.map((table) => this.sqliteDB.checkDataExists(table)))).every(Boolean);
    await this.ownLists.have(tables.join(), areKept, async () => {
      const file = await fetch();
      const statements = tables.flatMap((table) => {
        const [list, ...fields] = source[table]!;
        const rows: Row[] = file?.[list] ?? [];
        const values = rows.map((row) => [null, ...fields.map((field) => row[field] ?? null)]);
        return rows.length ? replacementOf(table, values) : [];
      });
      if (!statements.length) return false;
      return this.sqliteDB.bulkInsert(statements).then(
        () => true,
        (error: unknown) => {
          console.error('The places could not be kept on the device', error);
          return false;
        },
      );
    });
  }
}

/** Schools, with the codes that the department knows them by. */
const withUdise = (rows: readonly Row[]) =>
  byLabel(
    optionsOf(rows, 'school_name', 'school_id', ({ udise_code: code }) => ({
      udise: typeof code === 'string' ? code.trim() : code,
    })),
  );
