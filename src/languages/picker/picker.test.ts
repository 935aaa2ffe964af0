/*
 * Tests what the picker lists for a query and the line it writes about offline use. The lists are
 * flattened into short strings, popular languages before the first bar and each group after its
 * own, so that order and grouping are checked at once.
 */
import { setLocale } from '@/core/texts/texts';
import type { LanguageCoverage } from '../coverage';
import { languageGroups } from './languageGroups';
import { missingParts, offlineNote } from './offlineNote';

// One test searches in German, and the names searched follow the locale.
afterEach(() => setLocale('en'));

const codes = (languages: { code: string }[]) => languages.map(({ code }) => code).join(' ');
const shown = (query: string, exclude?: string) => {
  const { popular, groups } = languageGroups(query, exclude);
  // The popular part is there even when empty: ' | pt' means no popular match and one other, while
  // '' means nothing at all.
  return [popular, ...groups.map(({ languages }) => languages)].map(codes).join(' | ');
};

test('languages are found by their own names, by English ones and by those of the traveller', () => {
  // Dutch turns up because 'Nederlands' contains 'de'.
  expect(shown('de')).toBe('de | nl');
  expect(shown('chinese')).toBe('zh | zh-TW zh-HK');
  expect(shown('PT ')).toBe(' | pt');
  expect(shown('xyz')).toBe('');
  expect(shown('japan')).toBe('ja');
  setLocale('de');
  expect(shown('niederl')).toBe(' | nl');
});

test('without a search, the popular ones stand ahead of the regions, and the other side’s nowhere', () => {
  // Blanks count as no search.
  const { popular, groups } = languageGroups('  ', 'fr');
  expect(codes(popular)).toBe('en zh es ja de ko ar');
  const [first] = groups;
  // Chinese, Japanese and Korean are missing from their region because they already stand among
  // the popular ones.
  expect([first.region, codes(first.languages)]).toEqual(['East Asia', 'zh-TW zh-HK']);
  expect(groups.every(({ languages }) => languages.length > 0)).toBe(true);
});

const ready = { state: 'ready' } as const;
const needed = { state: 'needed', bytes: 1 } as const;
const downloading = (progress: number) => ({ state: 'downloading', progress }) as const;
const unsupported = { state: 'unsupported' } as const;

// The columns are photo, voice, the note and the parts still to download. The two system rows
// differ only in pending, which turns a voice to be downloaded into one that isn't asked for.
test.each<[LanguageCoverage, LanguageCoverage, string, string]>([
  [ready, ready, 'Works offline on this phone', ''],
  [downloading(0.3), downloading(0.55), 'Saving for offline · 55%', 'photo voice'],
  [needed, needed, 'Offline: typing works · photos and voice need a download', 'photo voice'],
  [ready, { state: 'system' }, 'Offline: typing works · voice needs a download', 'voice'],
  [ready, { state: 'system', pending: true }, 'Offline: typing and photos work', ''],
  [unsupported, unsupported, 'Offline: typing works', ''],
])('photos %j and voice %j: %s', (photo, voice, note, missing) => {
  // Japanese, because its voice isn't rough: a rough one would change the first row's note. The
  // null assistant keeps the Nuvi note out.
  const entry = { language: 'ja', photo, voice };
  expect(offlineNote(entry, null).text).toBe(note);
  expect(missingParts(entry).join(' ')).toBe(missing);
});

test('a language that only the larger assistant knows needs it first', () => {
  const entry = { language: 'is', photo: needed, voice: needed };
  expect(offlineNote(entry, 'dessa').text).toBe('Offline needs Nuvi');
  // With the larger assistant the same entry falls through to its missing parts.
  expect(offlineNote(entry, 'nuvi').text).toMatch(/download$/);
});
