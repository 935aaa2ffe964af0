import type { CommandMatch } from '@/records/voiceCommand';
import { aimOf } from '@/sentences/aims/aimOf';
import { plainAim } from '@/sentences/aims/plainAim';
import { tellsOfPlace } from '@/sentences/onlyTold';
import { anyPhrase } from '@/sentences/phrases';
import { plainRequest } from '@/sentences/plainRequest';
import { GUESSED } from '@/sentences/steps';
import { says } from '@/sentences/understand';

import words from './moodWords.json';

type Mood = keyof typeof words;

const MOODS = Object.entries(words).map(
  ([mood, phrases]) => [mood as Mood, anyPhrase(Object.values(phrases).flat())] as const,
);

/** Whether a remark tells of a delay, complains, thanks or rejoices. Null where it is unclear: "not bad at all". */
function moodOf(text: string): Mood | null {
  if (says('no', text)) return null;
  const heard = MOODS.flatMap(([mood, phrases]) => (phrases.test(text) ? mood : []));
  return heard.includes('bad') && heard.includes('good') ? null : (heard[0] ?? null);
}

const REPLIES = {
  late: ['late'],
  bad: ['sorry', 'sorry_too'],
  thanks: ['thanks'],
  good: ['glad', 'glad_too'],
  other: ['told', 'told_too'],
} as const;

/** "Last night's hotel was awful" asks for nothing: it gets a kind word in place of an answer. */
export function heardRemark(match: CommandMatch, request: string): CommandMatch {
  const { command, args = {}, confidence } = match;
  const isKnown = args.courtesy === 'told';
  const isOpen =
    command === 'AnswerQuestion' && !args.about && !args.page && (isKnown || !args.courtesy);
  if (!isOpen || /[?？؟]/.test(request)) return match;
  const { text } = plainRequest(request);
  const mood = moodOf(text);
  const { aim, certainty } = aimOf(request);
  const isTold =
    isKnown ||
    // What is spoken has no question mark.
    (!says('question', text) &&
      ((aim === 'told' && certainty > 0) ||
        plainAim(request, aim) === 'told' ||
        tellsOfPlace(request)));
  // "I'm tired" is too short to sound like anything.
  if (!isTold && !(mood && confidence === GUESSED && !says('orders', text))) return match;
  const replies = REPLIES[mood ?? 'other'];
  return { ...match, args: { ...args, courtesy: replies[request.length % replies.length] } };
}
