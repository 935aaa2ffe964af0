import type { User } from '@/records/user';

import {
  bornOn,
  childAgeOf,
  passengerOf,
  problemOf,
  travellersOf,
  withOwnSaved,
} from './travellers';

const ann = {
  given_name: 'Ann',
  family_name: 'Lee',
  email: 'a@b.c',
  phone_number: '+1 (415) 555-01',
  born_on: '1990-04-27',
  gender: 'f' as const,
};

test.each([
  ['en', {}, null],
  ['en', { given_name: 'Zoë-Mae', family_name: 'O’Brien' }, null],
  ['en', { family_name: '山田' }, 'family_name not_latin'],
  ['en', { gender: null }, 'gender missing'],
  ['en', { email: ' eve@mail.example.com ' }, null],
  ['en', { email: 'eveexample' }, 'email no_email'],
  ['en', { email: 'eve@example' }, 'email no_email'],
  ['ar', { phone_number: '+٢٠ ١٠٠ ١٢٣' }, null],
  ['en', { phone_number: '12' }, 'phone_number no_phone'],
  ['en', { phone_number: '1234567890123456' }, 'phone_number no_phone'],
  ['en', { born_on: '' }, 'born_on missing'],
  ['en', { born_on: '02/30/1990' }, 'born_on no_date'],
  ['de', { born_on: '4.1990' }, 'born_on no_date'],
  ['en', { born_on: '01/02/2999' }, 'born_on no_date'],
] as const)('%s %j', (locale, given, problem) => {
  const [traveller] = travellersOf();
  const found = problemOf([{ ...traveller, ...ann, ...given }], locale);
  expect(found && `${found.field} ${found.fault}`).toBe(problem);
});

test.each([
  ['en', '04/03/1990', '1990-04-03'],
  ['de', '4.3.1990', '1990-03-04'],
  ['en', '27/04/1990', '1990-04-27'],
  ['fr', '27041990', '1990-04-27'],
  ['ja', '１９９０年４月２７日', '1990-04-27'],
  ['ar', '٢٧/٠٤/١٩٩٠', '1990-04-27'],
  ['es', '1990-04-27', '1990-04-27'],
] as const)('in %s, %s is %s', (locale, typed, date) => expect(bornOn(typed, locale)).toBe(date));

test.each([
  ['04/27/2010', 16],
  ['01/20/2009', null],
  ['01/21/2009', 17],
  ['12/01/2026', 0],
  ['04/27/20', 5],
])('who was born on %s flies on January 20, 2027 at the age of %s', (born_on, age) => {
  const child = { ...travellersOf('1', '5')[1], born_on };
  expect(childAgeOf(child, 'en', '2027-01-20')).toBe(age);
});

test.each(['+٢٠ ١٠٠ ١٢٣', '+۲۰ ۱۰۰ ۱۲۳', '＋２０　１００　１２３'])(
  '%s is sent in digits',
  (phone_number) => {
    const [traveller] = travellersOf();
    const { phone_number: sent } = passengerOf({ ...traveller, ...ann, phone_number }, 'ar');
    expect(sent).toBe('+20 100 123');
  },
);

test('who books for themselves again is filled in, unless they have begun to type', () => {
  const user = { id: 1, full_name: 'Ann Lee', email: 'ann@new.example' } as User;
  const party = travellersOf('2', '', user);
  const saved = [
    { ...ann, given_name: 'Bo', id: 1 },
    { ...ann, id: 2 },
  ].map((one) => ({
    ...one,
    title: 'ms' as const,
  }));
  expect(withOwnSaved(party, saved)).toMatchObject([ann, { given_name: '', born_on: '' }]);
  const typed = [{ ...party[0], phone_number: '7' }, party[1]];
  expect(withOwnSaved(typed, saved)).toBe(typed);
});
