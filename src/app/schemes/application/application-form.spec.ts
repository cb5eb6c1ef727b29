import { applicationForm, applicationRecord } from './application-form';

const record = {
  IndxId: 7,
  StudName: "Priya O'Neil 2",
  Cls_Sec: '6-A',
  Address: '12/3',
  StreetName: 'Temple Street (East)',
  AreaVillage: 'Poonthottam',
  Pincode: 600001,
  RoutNo: '12,45,7',
  FromResidBusStop: 'Temple',
  ToSchoolBusStop: 'School Gate 2',
  StudPhoto: 'p.jpg',
};

it('sends the record back with its routes from last to first', () => {
  const form = applicationForm(record);
  expect(form.valid).toBe(true);
  expect(applicationRecord(form.getRawValue(), 1, 2)).toMatchObject({
    IndxId: 7,
    SchlId: 1,
    StudId: 2,
    RoutNo: '7,45,12',
    CheckRout: '1',
    ApplicantImage: '',
    City: '',
  });
  expect(applicationRecord(applicationForm({ RoutNo: null, CheckRout: '2' }).getRawValue(), 1, 2)).toMatchObject({
    RoutNo: '',
    CheckRout: '2',
  });
});

it.each<[keyof typeof record, string]>([
  ['StreetName', 'Temple; Street'],
  ['Pincode', '60001'],
  ['ToSchoolBusStop', 'School-Gate'],
  ['FromResidBusStop', ''],
])('%s can\'t be "%s"', (name, value) => {
  expect(applicationForm({ ...record, [name]: value }).controls[name].invalid).toBe(true);
});

it('needs a photo from who has none, also once it has been deleted', () => {
  const photoOf = (photos: object) => applicationForm({ ...record, StudPhoto: null, ...photos }).controls.StudNewPhoto;
  expect(photoOf({}).invalid).toBe(true);
  expect(photoOf({ StudPhoto: 'school.jpg' }).valid).toBe(true);
  const photo = photoOf({ StudNewPhoto: 'new.jpg' });
  expect(photo.valid).toBe(true);
  photo.setValue('');
  expect(photo.invalid).toBe(true);
});
