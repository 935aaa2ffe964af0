/*
 * Checks the two pure functions behind the foot of the screen. The first table feeds
 * voiceOfflineSide one status, failure and network at a time. The second builds on its result: it
 * gives liveControls a turn state and two voices, then writes the enabled buttons as one line of
 * words, so that a row reads like the screen.
 */
import type { LiveTranslationState } from '../liveState';
import { liveControls } from './liveControls';
import { voiceOfflineSide, type VoiceOfflineSideState } from './voiceOfflineSide';

/**
 * A failure of the user's German voice. The rows reuse it to show that a possible download goes
 * before the error, and that it no longer counts once the side speaks 'fr'.
 */
const failed = { speaker: 'user', language: 'de', error: 'no memory' } as const;

// Expected values name only what differs from a side that is heard; the rest is filled in as false
// below.
test.each<[string, Parameters<typeof voiceOfflineSide>, Partial<VoiceOfflineSideState>]>([
  ['its status is not known yet', ['user', 'de', undefined, undefined, false], {}],
  [
    'its voice can be fetched',
    ['user', 'de', { state: 'downloadable' }, failed, true],
    { unavailable: true, needsDownload: true },
  ],
  [
    'its voice can be fetched only with a network',
    ['user', 'de', { state: 'downloadable' }, undefined, false],
    { unavailable: true, micBlocked: true },
  ],
  ['its voice is on its way', ['user', 'de', { state: 'pending' }, undefined, false], {}],
  [
    'nothing hears its language',
    ['user', 'de', { state: 'unavailable' }, undefined, true],
    { unavailable: true, micBlocked: true, isHopeless: true },
  ],
  [
    'its model did not start',
    ['user', 'de', { state: 'ready' }, failed, true],
    { unavailable: true, loadError: 'no memory' },
  ],
  ['it speaks another language now', ['user', 'fr', { state: 'ready' }, failed, true], {}],
])('what one side can do when %s', (_, asked, expected) => {
  expect(voiceOfflineSide(...asked)).toEqual({
    unavailable: false,
    micBlocked: false,
    needsDownload: false,
    ...expected,
  });
});

/**
 * An unknown status with no failure counts as heard, which makes this the plain case.
 */
const heard = voiceOfflineSide('user', 'de', undefined, undefined, true);
const blocked = { ...heard, micBlocked: true };
type Shown = Partial<LiveTranslationState>;

/** The buttons that can be pressed, from the start of the row to its end. */
test.each<[string, Shown, typeof heard, string]>([
  ['nobody speaks', {}, heard, 'mic keyboard guide | keyboard mic'],
  ['the traveller speaks', { turnState: 'listening_user' }, heard, '| stop'],
  ['the other one speaks', { turnState: 'listening_other' }, heard, 'stop |'],
  [
    'the phone listens all the time',
    { turnState: 'listening_other', guideMode: true },
    heard,
    'guide |',
  ],
  [
    'it translates what it has heard all the time',
    { turnState: 'translating', guideMode: true },
    heard,
    'guide |',
  ],
  ['a translation is read aloud', { turnState: 'speaking' }, heard, '|'],
  ['the other one can’t be heard', {}, blocked, 'keyboard | keyboard mic'],
  [
    'the network goes while the other one speaks',
    { turnState: 'listening_other' },
    blocked,
    'stop |',
  ],
])('when %s, only what makes sense can be pressed', (_, state, other, expected) => {
  // The other side's control stays inside controls, because the name other is already taken by the
  // voice from the row.
  const { user, keyboard, guide, ...controls } = liveControls(
    { turnState: 'idle', guideMode: false, ...state },
    { user: heard, other },
  );
  // A disabled button leaves no word, so while a translation is read aloud only '|' remains.
  const named = (name: string, { disabled }: { disabled: boolean }) => (disabled ? [] : [name]);
  const buttons = [
    ...named(controls.other.look, controls.other),
    ...named('keyboard', keyboard),
    ...named('guide', guide),
    '|',
    ...named('keyboard', keyboard),
    ...named(user.look, user),
  ];
  expect(buttons.join(' ')).toBe(expected);
});
