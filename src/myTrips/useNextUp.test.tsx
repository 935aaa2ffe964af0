import { renderHook } from '@testing-library/react-native';

import { setTimeZone } from '@/core/tools/timeZone.testkit';

import { useNextUp } from './useNextUp';

const tokyo = { id: 1, from_date: '2026-05-02', to_date: '2026-05-04', timezone: 'Asia/Tokyo' };
const later = { id: 2, from_date: '2026-05-06', to_date: '2026-05-07' };

test.each([
  ['2026-05-01T20:00+09:00', 'America/Los_Angeles', 1, /tomorrow/],
  ['2026-05-02T07:00+09:00', 'America/Los_Angeles', 1, /day 1 of 3/],
  ['2026-05-03T09:00+09:00', 'America/Los_Angeles', 1, /day 2 of 3/],
  ['2026-05-05T00:20+09:00', 'Asia/Tokyo', 1, /day 3 of 3/],
  ['2026-05-05T09:00+09:00', 'Asia/Tokyo', 2, /tomorrow/i],
])('at %s, with the phone in %s, trip %d is next', (now, phone, id, label) => {
  setTimeZone(phone);
  const { result } = renderHook(() => useNextUp([later, tokyo], new Date(now)));
  expect(result.current).toEqual({ id, label: expect.stringMatching(label) });
});
