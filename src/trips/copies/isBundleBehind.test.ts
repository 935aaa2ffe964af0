/*
 * Checks when a saved trip counts as behind the backend, by its own time or, without one, by when
 * it was downloaded.
 */
import { isBundleBehind } from './isBundleBehind';

/**
 * This downloadedAt lies far ahead, so the first case fails if it is used in place of updated_at.
 */
const older = { trip: { updated_at: '2026-05-01T10:00:00Z' }, downloadedAt: 9e15 };

test.each([
  ['older than the backend', older, '2026-05-01T10:00:01Z', true],
  ['as the backend has it', older, '2026-05-01T12:00:00+02:00', false],
  ['with days that did not arrive', { ...older, lacks: ['days'] }, '2026-05-01', true],
  ['without a time, saved before', { downloadedAt: 0 }, '2026-05-01', true],
  ['without a time, saved after', { downloadedAt: 9e15 }, '2026-05-01', false],
  ['without any time', {}, '2026-05-01', false],
  ['compared with no time', older, 'soon', false],
  ['not there', null, '2026-05-01', false],
])('a copy %s', (_name, saved, server, behind) => {
  expect(isBundleBehind(saved, server)).toBe(behind);
});
