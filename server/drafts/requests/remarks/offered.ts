import { isForKids, suitsKind } from '../../orders/apply/suits';
import { says, type Token } from '../../orders/token';
import { isThing, placesAsked, valueOf, type Question } from './asked';
import { planAsked } from './comparedAsked';
import { sightsAsked, worthAsked } from './guideAsked';
import { hoursAsked } from './hoursAsked';
import type { Reply } from './offer';
import { newAsked } from './tips/tipsAsked';
import { describe, hourTold } from './toldInGuide';

/** "Is there a good view from the hill?", "is there a playground in the park?": where it is known for that. */
export function fitsThere(question: Question): string | null {
  const { tokens, words, is } = question;
  const isNamed = (one: Token) => one.is === 'place' && (!one.case || one.case === 'from');
  const [sight, ...more] = sightsAsked({ ...question, tokens: tokens.filter(isNamed) });
  const kinds = tokens.flatMap((one) => {
    if (one.case) return [];
    return one.is === 'kind' ? String(one.value) : one.is === 'tables' ? 'foodmarket' : [];
  });
  const isGood = says(tokens, 'good') && says(tokens, 'for');
  const isAsked = is('exists') || isGood || (says(tokens, 'can') && !is('way'));
  if (!isAsked || !sight || more.length || !kinds.length) return null;
  const suits = (kind: string) => (kind === 'family' ? isForKids : suitsKind(kind))(sight);
  if (!kinds.every(suits)) return null;
  const about = words.language === 'en' ? [sight.summary] : [];
  return [words.say('food_fits', { places: sight.name }), ...about].join('\n');
}

/** What the plan says, and beside that, "what can you do there?", "do we see the changing of the guard?" */
export function hoursThere(question: Question): string | null {
  const hours = hoursAsked(question);
  return hours && [describe(question) ?? hourTold(question) ?? [], hours].flat().join('\n');
}

/** When it is planned, or else whether they'd like it to be. */
export function plannedAsked(question: Question): Reply | null {
  const [{ name, at } = { name: '' }] = placesAsked(question);
  if (at === undefined)
    return newAsked(question) ?? question.words.say('not_in_plan', { place: name });
  // "What can you do at the Plaza de España?"
  if (!question.is('about') && question.is('advice')) return null;
  return hoursThere(question);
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
