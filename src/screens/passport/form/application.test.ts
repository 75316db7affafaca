/*
 * Checks how a filled form becomes a request, which schools are offered for a kind of pass, what
 * the approval mail says and how each paper is photographed. Most cases start from one complete
 * staff form and vary it, so that form has to stay valid for the null cases to prove anything.
 */
import { ApplyPassportForm } from '@/models/applyPassportForm';
import { getApplyPictureInfo } from '../document/documentLooks';
import { applicationOf, approvalMailLines, schoolNamesFor } from './application';

const schools = { lake: { name: '湖畔大學', shortName: '湖大' }, hill: { name: '山丘大學', shortName: '山大' } };
/**
 * The lake school has passes for both kinds and the hill school for students alone, which is what
 * makes the lists for Student and Staff differ.
 */
const passports = [
  { id: 1, type: 'lake_Student' },
  { id: 2, type: 'lake_Staff' },
  { id: 3, type: 'hill_Student' },
];
const picture = (uploadImageId: number) => ({ uploadImageId, pictureData: { path: 'photo' } });

test.each([
  ['Student', { lake: '湖畔大學', hill: '山丘大學' }],
  ['Staff', { lake: '湖畔大學' }],
  ['Guest', {}],
])('schools with a pass for %s', (kind, names) => expect(schoolNamesFor(kind, schools, passports)).toEqual(names));

const staff = new ApplyPassportForm({
  passportType: 'Staff',
  school: 'lake',
  sex: 'F',
  // Taken before the rider chose to apply as staff.
  studentCardFront: picture(3),
  staffCardFront: picture(4),
  staffCardBack: picture(5),
});

// Pass 2 is found through lake_Staff. The student card's id 3 is expected although the form is for
// staff. The text is compared as a whole string, so the order of the keys matters too.
test('an application names the pass and carries every picture that the form holds', () => {
  const application = applicationOf(staff, { accountId: 7, passports });
  expect(application).toMatchObject({ accountId: 7, applyFor: 'Passport', itemId: 2, endTime: staff.availableDate });
  expect(application?.applicationForm).toBe(
    '{"passportType":"Staff","school":"lake","validateStudentType":"STUDENT_CARD","degree":null,"grade":null,' +
      '"studentCardFront":3,"staffCardFront":4,"staffCardBack":5}',
  );
});

// Each change spoils one condition of a valid form. With hill, for instance, the form is filled in
// but there is no hill_Staff to apply for.
test.each([{ school: 'hill' }, { school: null }, { sex: null }, { staffCardBack: null }])(
  'nothing is sent with %j',
  (change) => {
    expect(applicationOf(new ApplyPassportForm({ ...staff, ...change }), { accountId: 7, passports })).toBeNull();
  },
);

// Midnight on 1 August at +08:00 is still 31 July in UTC, so the expected text stops at 2030-0 and
// fits either day. Staff get four lines, without the one about the end.
test('students are told by mail when their pass ends', () => {
  const [, end] = approvalMailLines(new ApplyPassportForm({ passportType: 'Student' }), '2030-08-01T00:00:00+08:00');
  expect(end).toContain(' 2030-0');
  expect(approvalMailLines(staff, staff.availableDate)).toHaveLength(4);
});

// On a width of 390, cards take 351, which is nine tenths, while the admission notice takes all
// 390.
test.each([
  ['studentCardFront', '拍照證件正面', 351],
  ['staffCardBack', '拍照證件反面', 351],
  ['studentAdmissionNotification', '拍照新生入學通知', 390],
])('how %s is photographed', (key, title, width) => {
  const look = getApplyPictureInfo(key);
  expect([look.camera.title, look.sizeWithin(390).width]).toEqual([title, width]);
});

test('papers that nobody asks for have no look', () => {
  expect(() => getApplyPictureInfo('passport')).toThrow('Have no apply picture type: passport');
});
