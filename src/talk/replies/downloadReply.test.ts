/*
 * Checks the sentences about downloads, their bold part and their detail, both for the first
 * answer and for the later states of a download. English is compared word for word. Across all
 * locales the tests ask only that the bold words occur in the text.
 */
import { setLocale } from '@/core/texts/texts';
import { LOCALE_CODES } from '@/core/texts/locales';

import type { VoiceDownloadVerdict, VoiceDownloadView } from '../commands/command.types';
import {
  describeVoiceDownload,
  describeVoiceDownloadState,
  voiceDownloadErrorText,
} from './downloadReply';

const MIB = 1_048_576;
const nuvi = { kind: 'assistant', model: 'nuvi' } as const;
const trip = (name: string) =>
  ({ kind: 'trip', tripId: '7', tripType: 'user_trip', userId: '1', name }) as const;
const verdict = (
  word: VoiceDownloadVerdict['verdict'],
  rest: Partial<VoiceDownloadVerdict> = {},
): VoiceDownloadVerdict => ({ command: 'ShowDownloads', verdict: word, ...rest });

/**
 * 3000 MiB divided by 1024 is 2.93, which the text below shows as 2.9 GB.
 */
const asked = verdict('no_space', { target: nuvi, bytesNeeded: 3000 * MIB, bytesFree: 900 * MIB });
const status = verdict('status', {
  items: [
    { id: 'a', target: trip('Kyoto trip'), status: 'running', progress: 41.6 },
    { id: 'b', target: nuvi, status: 'stopped', progress: 12 },
  ],
});

afterEach(() => setLocale('en'));

// A trip without a name reads “this trip”, and the bold part has to take the capital along when it
// opens the sentence. Progress is rounded: 30.5 becomes 31 and 41.6 becomes 42.
test.each([
  [verdict('started', { target: trip('Kyoto') }), 'Saving “Kyoto” for offline.', '“Kyoto”'],
  [verdict('started', { target: trip('') }), 'Saving this trip for offline.', 'this trip'],
  [
    verdict('already_saved', { target: trip('') }),
    'This trip is already saved for offline.',
    'This trip',
  ],
  [verdict('resumed', { target: nuvi, progress: 30.5 }), 'Picking Nuvi up again at 31%.', 'Nuvi'],
  [status, '“Kyoto trip” is 42% done. Nuvi stopped at 12%.', undefined],
  [
    verdict('nothing', { nextTripName: 'Kyoto' }),
    'Nothing is downloading. “Kyoto” isn’t saved for offline yet.',
    undefined,
  ],
  [asked, 'Not enough space for Nuvi.', 'Not enough space for Nuvi.'],
])('%j reads "%s"', (given, text, emphasis) => {
  // The bold part is compared only in rows that name one; undefined leaves it unchecked.
  expect(describeVoiceDownload(given)).toMatchObject({ text, ...(emphasis && { emphasis }) });
});

test('a full phone is told how much is missing, and of the smaller assistant where that fits', () => {
  expect(voiceDownloadErrorText({ ...asked, offerModel: 'dessa' })).toBe(
    'Not enough space for Nuvi. Nuvi needs about 2.9 GB and this phone has 900 MB free. Free up space, or take Dessa, the smaller one.',
  );
  // Without the free space the offer can't be worded, so the general storage text appears although
  // `offerModel` is set.
  expect(
    describeVoiceDownload({ ...asked, offerModel: 'dessa', bytesFree: undefined }).detail,
  ).toBe('Phone storage is full. Free up some space, then try again.');
});

// A stop has a detail only with an `errorKind`, and missing progress reads as 0%. `running`
// repeats the first answer.
test.each<[VoiceDownloadView, string, string | undefined]>([
  [{ state: 'done' }, '“Kyoto” is saved for offline.', undefined],
  [{ state: 'stopped', progress: 40 }, '“Kyoto” stopped at 40%.', undefined],
  [
    { state: 'stopped', errorKind: 'timeout' },
    '“Kyoto” stopped at 0%.',
    'The download timed out. Check your connection and try again.',
  ],
  [{ state: 'failed', error: 'The trip is gone' }, 'Couldn’t save “Kyoto”.', 'The trip is gone'],
  [{ state: 'running', progress: 40 }, 'Saving “Kyoto” for offline.', undefined],
])('%j reads "%s"', (view, text, detail) => {
  const started = verdict('started', { target: trip('Kyoto') });
  const said = describeVoiceDownloadState(started, view);
  expect([said.text, said.detail]).toEqual([text, detail]);
});

test('sentences follow one another as their language sets them', () => {
  setLocale('ja');
  // The full-width stop already sets the sentences apart, so no space may follow it.
  expect(describeVoiceDownload(status).text).toMatch(/。Nuviは/);
});

test.each(LOCALE_CODES)('in %s the words in bold stand in the text', (code) => {
  setLocale(code);
  for (const target of [trip('Kyoto'), trip(''), nuvi])
    for (const state of ['done', 'paused', 'failed', 'cancelled', 'running'] as const) {
      // The verdict `resumed` matters only for `running`, the one state in this list that falls
      // back to the verdict's sentence.
      const { text, emphasis } = describeVoiceDownloadState(verdict('resumed', { target }), {
        state,
      });
      expect(text).toContain(emphasis);
    }
});
