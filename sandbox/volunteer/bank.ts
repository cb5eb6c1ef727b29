/*
 * Builds one bank record for each volunteer, lists the records by block and changes them when new
 * details are posted. The records stand in the same order as the volunteers, and the list by block
 * relies on that. A second route finds a bank by its IFSC code, from the same table that the
 * records are filled from.
 */
import type { VolunteerBankDetails, VolunteerBankIssue } from '../../src/app/core/api/volunteer.ts';
import { ok, refuse, room } from '../department/room.ts';
import { photoName } from './attendance.ts';
import { volunteers, type Volunteer } from './volunteers.ts';

const banks: Record<string, { bank_name: string; branch: string }> = {
  KURB0000417: { bank_name: 'Kurinji Bank', branch: 'Poonthottam' },
  KURB0000512: { bank_name: 'Kurinji Bank', branch: 'Thenmalai, Old Post Office Street' },
  MULG0VAYAL1: { bank_name: 'Mullai Gramina Bank', branch: 'Vayalur' },
};
const codes = Object.keys(banks);

/** Codes are numbers here and texts there; who isn't verified yet has no new details. */
function bankRecord({ id, name, phone, bank, left }: Volunteer, index: number): VolunteerBankIssue {
  // The codes are dealt out in turn: indexes 0, 1 and 2 get the three codes, and index 3 the first
  // again.
  const ifsc = codes[index % codes.length];
  // Account numbers differ by index: index 1 gives '31000408419'. The 1 at the end marks the
  // details as verified.
  const details = [String(31_000_400_500 + index * 7919), banks[ifsc].bank_name, banks[ifsc].branch, ifsc, 1];
  // With bank at 2 the new details repeat the initial ones; otherwise they are empty, with null
  // for the branch.
  const [NewAccNo, New_Bank, NewBranch, New_IFSC, New_Verified] = bank === 2 ? details : ['', '', null, '', ''];
  return {
    VolunteerID: index % 2 ? String(id) : id,
    VolunteerName: name,
    MblNmbr: phone,
    Center_Working_Status: left ? 2 : '1',
    Coord_verify_status: index % 2 ? String(bank) : bank,
    Initial_Acc_No: details[0],
    Initial_Bank: details[1],
    Initial_Branch: details[2],
    Initial_IFSC: details[3],
    Initial_Verified: details[4],
    Initial_PassbookImg: index % 3 ? photoName(index) : '',
    ...{ NewAccNo, New_Bank, NewBranch, New_IFSC, New_Verified, NewPassbookImg: '' },
    Pending_Mths: bank === 2 ? index : null,
    Coord_Remarks: bank === 2 ? 'Passbook seen' : null,
    LastWorkingDate: left?.on ?? null,
  };
}

/** The volunteers' bank accounts, and the incentives that they wait for. */
export const bankDetails = room({
  data: (of) => ({ records: of(volunteers).map(bankRecord), posted: [] as VolunteerBankDetails[] }),
  open({ of, ulor }, data) {
    ulor.get('/HvbBankAndSalaryIssueDet', ({ query }) => {
      // The block is known only to the volunteer, so the record is fetched by position; sorting or
      // removing records would mix up the accounts. An empty list makes flatMap drop the
      // volunteer.
      const own = of(volunteers).flatMap(({ block_id }, index) =>
        String(block_id) === query['BlkId'] ? data.records[index] : [],
      );
      return own.length ? ok(own) : refuse('No Data Found');
    });

    ulor.get('/RetrieveIfscBankdet', ({ query }) => {
      const bank = banks[query['ifsc_code']];
      // An unknown code isn't refused: it gets dataStatus false and an empty list.
      return { dataStatus: !!bank, data: bank ? [bank] : [] };
    });

    ulor.post('/HvbBankAndSalaryDetUpdate', ({ body }) => {
      const { WrkStatus, ...record }: VolunteerBankDetails = body.records;
      const known = data.records.find(({ VolunteerID }) => String(VolunteerID) === String(record.VolunteerID));
      if (!known) return refuse('This volunteer is not known');
      data.posted.push(body.records);
      // The kept record is changed in place, so the next list shows it. The working status goes
      // under another name there, and the new passbook photo also becomes the initial one.
      Object.assign(known, record, { Center_Working_Status: WrkStatus, Initial_PassbookImg: record.NewPassbookImg });
      return ok([], { message: 'Updated Successfully' });
    });
  },
});
