import { planner } from '../../testing/plannedTrip';

const { planned, close } = planner();
afterAll(close);

const rome = planned('Rome and Florence, 5 days from 3 May 2027');
const sydney = planned('Sydney, 5 days from 6 March 2027');

const tickets = 'We’ve got Uffizi tickets for 3 pm';
const booked = 'That clashes with what you’ve booked: Uffizi Gallery.';
const daysOut = 'That would leave out Blue Mountains.';

test.each([
  [rome, 'Keep Thursday free from 2 to 4', tickets, booked],
  [rome, 'Thursday off please', tickets, booked],
  [rome, 'Done by noon on Tuesday', tickets, 'St Peter'],
  [rome, 'The Uffizi at four', tickets, '16:00 Uffizi Gallery'],
  [sydney, 'I need a nap on Monday from 2 to 3', undefined, daysOut],
  [sydney, 'A nap from 2 to 3 every day', undefined, 'Day 3 stays as it was'],
  // All that goes is meant.
  [rome, 'Only the Colosseum on Monday', undefined, 'Gone from day 1'],
])('who has tickets, or a day out of town, is asked first: %#', (trip, message, before, reply) => {
  const last = before ? trip.ask(before).said : undefined;
  const answer = trip.ask(message, undefined, last);
  expect(answer.reply ?? answer.result).toContain(reply);
});
