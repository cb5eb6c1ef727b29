import { bankDetails, bankForm } from './bank-record';

const record = {
  ...{ VolunteerID: 7, VolunteerName: 'Amudha', Center_Working_Status: '1', Coord_Remarks: 'Seen', Pending_Mths: 0 },
  ...{ Initial_Acc_No: '123456', Initial_IFSC: 'KURB0000417', Initial_Bank: 'Kurinji', Initial_Branch: 'Poonthottam' },
  ...{ Initial_PassbookImg: 'a.jpg', NewAccNo: '', NewPassbookImg: 'b.jpg', LastWorkingDate: null },
};

it.each([
  [{}, true],
  [{ Initial_Acc_No: '12345' }, false],
  [{ Initial_Acc_No: '1234567890123456789' }, false],
  [{ Initial_IFSC: 'kurb0000417' }, false],
  [{ Pending_Mths: '12' }, true],
  [{ Pending_Mths: '13' }, false],
  [{ Pending_Mths: '05' }, false],
  [{ Center_Working_Status: 2 }, false],
  [{ Center_Working_Status: 2, LastWorkingDate: '0000-00-00' }, true],
])('%j can be sent: %s', (more, isValid) => {
  expect(bankForm({ ...record, ...more }).valid).toBe(isValid);
});

it.each([
  [1, '2024-02-29', '00-00-0000'],
  ['2', '2024-02-29T00:00:00', '2024-02-29'],
  [2, '0000-00-00 00:00:00', '0000-00-00'],
  [2, '00-00-0000', '0000-00-00'],
])('with the status %j, the day %s is sent as %s', (Center_Working_Status, LastWorkingDate, sent) => {
  const values = bankForm({ ...record, Center_Working_Status, LastWorkingDate }).getRawValue();
  expect(bankDetails(values).LastWorkingDate).toBe(sent);
});

it('begins with the verified account, if there is one, and always with the passbook on record', () => {
  const verified = { NewAccNo: '654321', New_IFSC: 'KURB0000512', New_Bank: 'Kurinji', NewBranch: 'Thenmalai' };
  expect(bankDetails(bankForm({ ...record, ...verified }).getRawValue())).toMatchObject({
    ...verified,
    NewPassbookImg: 'a.jpg',
  });
});
