/*
 * Reads the query or body of each voice request, hands the values to the finders and wraps what
 * they return as JSON. The searches give a count beside their list, and the routes that answer in
 * sentences first choose the words of a language. Nothing is kept between calls: trips, account
 * and clock are reached through the call itself.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, textField, wholeNumber, wordsFor } from '../core/caller';
import { Refusal } from '../core/refusal';
import { tripWords } from '../planner/words/tripWords';
import { answerQuestion } from './answerQuestion';
import { findDay } from './findDay';
import { ownStops, placesMeant } from './placesMeant';
import { findTrips, tripOption } from './findTrips';
import { whereWeGo } from './goingOn';
import { tripTown } from './tripTown';

/** Finds what travellers speak of, and answers in the language that they speak. */
export const voiceRoutes = new Hono<ServerEnv>();

/** In characters. What follows makes no question clearer, and reading it would keep others waiting. */
const longestQuestion = 5000;

/**
 * A parameter that is absent reads as an empty string, the same as one sent empty.
 */
const text = (call: Call, name: string) => call.req.query(name) ?? '';
const number = (call: Call, name: string) => wholeNumber(call.req.query(name));
/**
 * A language that was sent wins, and an empty one falls back to the words for the caller. The
 * answer route passes its own, since its language comes in the body and not in the query.
 */
const spokenWords = (call: Call, language = text(call, 'language')) =>
  language ? tripWords(language) : wordsFor(call);

voiceRoutes.get('/audio_commands/search_trips', (call) => {
  const trips = findTrips(call, text(call, 'region'), number(call, 'no_of_days')).map(tripOption);
  return call.json({ count: trips.length, trips });
});

voiceRoutes.get('/audio_commands/search_destinations', (call) => {
  const destinations = placesMeant(call, text(call, 'destination'), number(call, 'trip_id'));
  return call.json({ count: destinations.length, destinations });
});

voiceRoutes.get('/audio_commands/search_day_itinerary', (call) => {
  const asked = {
    number: number(call, 'day_number'),
    region: text(call, 'region'),
    days: number(call, 'no_of_days'),
    tripId: number(call, 'trip_id'),
  };
  return call.json(findDay(call, asked, spokenWords(call)));
});

voiceRoutes.get('/audio_commands/where_are_we_going', (call) => {
  // Anything but "tomorrow", even a missing value, counts as today.
  const asked = {
    reference: text(call, 'day_reference') === 'tomorrow' ? 'tomorrow' : 'today',
    timeZone: text(call, 'timezone') || 'UTC',
    tripId: number(call, 'trip_id'),
  } as const;
  return call.json(whereWeGo(call, asked, spokenWords(call)));
});

voiceRoutes.post('/audio_commands/answer', async (call) => {
  const body = await jsonBody(call);
  // The cut comes before the check for blanks, so a question with 5000 leading spaces is refused
  // as empty.
  const question = textField(body, 'question').slice(0, longestQuestion);
  if (!question.trim()) throw new Refusal(400, 'Send the question as "question"');
  const words = spokenWords(call, textField(body, 'language'));
  const own = { stops: ownStops(call), ...tripTown(call) };
  const answer = answerQuestion(question, { words, now: call.get('backend').now(), ...own });
  // An unknown answer is told by its text alone, so the comparison needs the same words that the
  // answer was made with.
  return call.json({ answer, unknown: answer === words.say('answer_unknown', {}) });
});
