/*
 * Tests how the traveller's country is found and what is then said about tipping there. The phone
 * helper fakes position, permission and network answer, so the real lookup runs on top of them.
 * Time comes from a clock that the tests move by hand, which matters because the found country is
 * remembered for an hour.
 */
import { LOCALE_CODES } from '@/core/texts/locales';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';

import { formatTippingInfoText, generateTippingInfo, getUserCountryCode } from './tippingCustoms';

const HOUR_MS = 3_600_000;
const osaka = { latitude: 34.7, longitude: 135.5, accuracy: 9 };

/** A phone that may know where it is, and what the address of its connection says. */
function phone(position: 'osaka' | 'denied' | 'unknown', country?: string) {
  const found = position === 'osaka' ? { ...osaka, timestamp: clock.now() } : null;
  const permission = position === 'denied' ? 'denied' : 'granted';
  jest.spyOn(location, 'permission').mockResolvedValue(permission as never);
  jest.spyOn(location, 'lastKnown').mockResolvedValue(null);
  jest.spyOn(location, 'current').mockResolvedValue(found);
  jest.spyOn(location, 'placeAt').mockResolvedValue({ isoCountryCode: 'jp' } as never);
  const answer = { latitude: 1, longitude: 1, country_code: country };
  // The body of a Response can be read only once, so each fetch gets a new one. Without a country
  // the answer is an empty object.
  return jest
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => new Response(JSON.stringify(country ? answer : {})));
}

beforeEach(async () => {
  // The remembered country lives in the module and outlasts a test. A full hour makes whatever an
  // earlier test left there too old to be used.
  await clock.advance(HOUR_MS);
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(() => jest.restoreAllMocks());

test('the country comes from the position, or else from the connection', async () => {
  const ask = jest.spyOn(location, 'askPermission');
  phone('unknown');
  expect(await getUserCountryCode()).toBeNull();
  phone('denied', 'fr');
  expect(await getUserCountryCode()).toBe('FR');

  phone('osaka', 'fr');
  // After 59 minutes FR is still remembered, though the phone could now tell its position. One
  // more minute makes it exactly an hour, which no longer counts, and the position wins over the
  // connection's "fr".
  await clock.advance(HOUR_MS - 60_000);
  expect(await getUserCountryCode()).toBe('FR');
  await clock.advance(60_000);
  expect(await getUserCountryCode()).toBe('JP');
  expect(ask).not.toHaveBeenCalled();
});

test('a position from before the flight tells nothing', async () => {
  phone('unknown', 'TH');
  // The fresh position is null here, so this one, five hours old, is all the phone has. It must be
  // passed over in favour of the connection.
  const old = { ...osaka, timestamp: clock.now() - 5 * HOUR_MS };
  jest.spyOn(location, 'lastKnown').mockResolvedValue(old);
  expect(await getUserCountryCode()).toBe('TH');
});

test('what is said about a country', () => {
  expect(formatTippingInfoText(generateTippingInfo('us')!)).toBe(
    'Tipping in United States: Tipping is expected at restaurants. 15-20% of the pre-tax bill is standard; 20%+ for excellent service. (Tipping necessary: Yes | Suggested: 15-20%)',
  );
  // A country without an entry gives null, and so does a missing or empty code.
  expect(['LI', '', undefined, null].map((code) => generateTippingInfo(code))).toEqual([
    null,
    null,
    null,
    null,
  ]);
});

test('each reader is told in their own language', () => {
  expect(formatTippingInfoText(generateTippingInfo('FR', 'ko')!, 'ko')).toBe(
    '프랑스 팁 안내: 가격에 봉사료가 포함되어 있습니다. 서비스가 좋았다면 조금 더 주면 좋지만 의무는 아닙니다. (필요 여부: 필요 없음 | 권장 금액: 포함됨)',
  );
  // One guidance for each locale and no two alike, so a language that fell back to another's words
  // would make the set smaller. The optional \s lets through the blank that some languages put
  // before the percent sign.
  const told = LOCALE_CODES.map((code) => generateTippingInfo('GB', code)!);
  expect(new Set(told.map(({ guidance }) => guidance)).size).toBe(LOCALE_CODES.length);
  for (const { guidance } of told) expect(guidance).toMatch(/10-15\s?%/);
});
