/*
 * Tests asAsked by setting a request against a plan that another request has made. judge has the
 * planner carry out one wording on a trip to Lisbon, then lets the check read a different one
 * against the result. The first table expects a refusal for each mismatch, and the second uses the
 * same wording on both sides and expects the plan to pass.
 */
import { plainText } from '../../../planner/words/plainText';
import { tripWords } from '../../../planner/words/tripWords';
import { planner } from '../../../testing/plannedTrip';
import { draftDays } from '../../draftDays';
import { asAsked } from './asAsked';
import type { Task } from '../plan';

const { planned, close } = planner();
afterAll(close);

const lisbon = planned('Lisbon from 2 to 5 May 2027');

/** What the check says where one thing was asked for and another has been done. */
function judge(asked: string, done: string) {
  const { result } = lisbon.ask(`Update the entire trip with: ${done}`);
  // A request that the planner itself refuses leaves no plan to judge, so the case fails here with
  // its reason.
  if (!('changes' in result)) throw new Error(`${done}: ${result.refused}`);
  // The task holds the wording asked for and the days from before the change; `at` is null, so the
  // days have to be read from the text.
  const task: Task = {
    ...{ text: asked, plain: plainText(asked), at: null },
    ...{ plan: { days: lisbon.days }, today: '2027-03-01', newRow: () => 0 },
    ...{ telling: { month: 5, words: tripWords('en') }, words: tripWords('en') },
  };
  return asAsked(task, { plan: { days: draftDays(lisbon.days, result.changes) } });
}

const bothMeals = 'Lunch at 1 and dinner at 8 on day 2';

// Each row gives a fragment of the reply, what was asked and what was done. Days changed beyond
// the request are reported first, then lost stops and meals, and only then parts left undone, so a
// row with several faults shows the earliest.
test.each([
  ['would also change day 3', 'Make day 2 calmer', 'Make day 3 calmer'],
  ['would also change day 1', 'Dinner at 8 on day 2', 'Dinner at 8 every day'],
  ['no time for Lisbon Cathedral', 'Remove the castle', 'Remove the castle and the cathedral'],
  ['no time for São Jorge Castle', 'Cheaper restaurants', 'Remove the castle'],
  ['no time for São Jorge Castle', 'レストランを全部外して', 'Remove the castle'],
  ['no time for Lunch', 'La tour de Belém le matin', 'Skip lunch on day 1'],
  ['no time for', 'Remove the second viewpoint', 'No viewpoints'],
  ['part: “lunch at 1”', `${bothMeals.toLowerCase()}`, 'Dinner at 8 on day 2'],
  ['part: “comida a la una”', 'El día 2 cena a las ocho, comida a la una', 'Dinner at 8 on day 2'],
  [
    'part: “Remove São Jorge Castle”',
    'Remove São Jorge Castle and Belém Tower',
    'Remove Belém Tower',
  ],
  ['part: “Take the market out”', 'Take the market out and start day 3 at 11', 'Start day 3 at 11'],
])('%s: %s, where this has been done: %s', (reply, asked, done) =>
  expect(judge(asked, done)).toEqual({ refused: expect.stringContaining(reply) }),
);

// An accepted outcome comes back as it went in, with its plan, where a refusal would have none.
test.each([
  bothMeals,
  'Make day 2 calmer',
  'Remove all restaurants',
  'Start day 3 at 11',
  'Swap the cathedral and the castle',
  'Nichts nach sieben am Tag 2',
])('%s: what was asked for counts', (request) =>
  expect(judge(request, request)).toHaveProperty('plan'),
);
