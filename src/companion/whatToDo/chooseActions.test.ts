/*
 * Pins down which actions a date brings, in which order, and how those in front take places from
 * the others.
 */
import { chooseActions } from './chooseActions';

/**
 * Their order matters: each draws its number in turn, so another order changes the expected lines
 * below.
 */
const OPTIONAL = ['email', 'plan', 'translate', 'avatar', 'share'];
const rows = (ids: string[], isFirst = false) => ids.map((id) => ({ id, isFirst }));

test.each([
  ['2025-01-01', [], 'translate share plan avatar email'],
  ['2025-01-01', ['posters'], 'posters translate share plan avatar'],
  ['2025-01-01', ['today', 'posters'], 'today posters translate share plan'],
  ['2025-01-01', ['a', 'b', 'c', 'd', 'e', 'f'], 'a b c d e'],
])('what to do on %s, with %j in front', (date, first, chosen) => {
  // Those marked as first are put last here, so the test shows that they are moved to the front.
  const available = [...rows(OPTIONAL), ...rows(first, true)];
  expect(
    chooseActions(available, date)
      .map(({ id }) => id)
      .join(' '),
  ).toBe(chosen);
});

test('the choice changes from day to day', () => {
  const days = ['01', '02', '03', '04', '05'].map((day) =>
    JSON.stringify(chooseActions(rows(OPTIONAL), `2025-01-${day}`)),
  );
  // Two dates may happen to bring the same order, so not all five need to differ.
  expect(new Set(days).size).toBeGreaterThan(2);
});
