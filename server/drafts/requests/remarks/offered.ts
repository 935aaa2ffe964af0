import { isThing, placesAsked, valueOf, type Question } from './asked';
import { planAsked } from './comparedAsked';
import { worthAsked } from './guideAsked';
import { hoursAsked } from './hoursAsked';
import type { Reply } from './offer';
import { newAsked } from './tips/tipsAsked';

/** When it is planned, or else whether they'd like it to be. */
export function plannedAsked(question: Question): Reply | null {
  const [{ name, at } = { name: '' }] = placesAsked(question);
  return at === undefined
    ? (newAsked(question) ?? question.words.say('not_in_plan', { place: name }))
    : hoursAsked(question);
}

/** What a day has, and how to make less of it. */
export function doubtAsked(question: Question): Reply | null {
  const [place] = placesAsked(question);
  // "The Vatican and St Peter's in one day, is that too much?"
  const [at = place?.at, ...more] = valueOf<number[]>(question.tokens, 'days') ?? [];
  const { words } = question;
  // "Is tram 28 always packed?" is about no day.
  if (at === undefined && question.is('crowds')) return null;
  // "He's mad about football. Anything for him?" is no doubt.
  if (at === undefined && question.tokens.some(isThing)) return null;
  if (at === undefined || more.length) return planAsked(question);
  const offer = words.say('calmer_offer', { day: at + 1 });
  // "Isn't the first day too much after a night flight?"
  const tokens = [{ is: 'days', value: [at], said: '' }];
  return {
    reply: [hoursAsked({ ...question, tokens }) ?? [], offer].flat().join('\n'),
    order: { do: 'ease', like: 'calm', days: [at] },
  };
}

/** "Is the Borghese Gallery worth squeezing in?" What isn't planned yet is proposed as well. */
export function worthOffered(question: Question): Reply | null {
  const [place, ...more] = placesAsked(question);
  const offer = place?.at === undefined && !more.length ? newAsked(question) : null;
  if (!place || !offer || typeof offer === 'string') return worthAsked(question);
  const worth = question.words.say('worth_seeing', { place: place.name });
  return { ...offer, reply: `${worth}\n${offer.reply}` };
}
