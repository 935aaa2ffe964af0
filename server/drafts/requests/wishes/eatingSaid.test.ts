import { planner } from '../../../testing/plannedTrip';
import { draftDays } from '../../draftDays';
import { visitsOf } from '../../plan';

const { planned, close } = planner();
afterAll(close);

const lisbon = planned('Lisbon from 2 to 5 May 2027');
const vienna = planned('Vienna and Prague, 4 days from 7 June 2027');

test.each([
  [
    'Another place for dinner on Tuesday, my husband is allergic to seafood',
    'Tell every restaurant',
  ],
  ['Am Dienstagabend ein anderes Restaurant, meine Frau ist allergisch gegen Fisch', 'allergisch'],
  ['火曜の夕食は別の店に、妻は海鮮アレルギーなので', 'アレルギー'],
  ["I don't eat fish, other restaurant for Tuesday dinner please", 'Say what you don’t eat'],
])('nobody is sent to what they can’t eat, or to the dearest table: %s', (request, note) => {
  const { result, reply } = lisbon.ask(`Update the entire trip with: ${request}`);
  const days = 'changes' in result ? draftDays(lisbon.days, result.changes) : lisbon.days;
  const names = visitsOf(days[2]!).map(({ name }) => name);
  for (const gone of ['Cervejaria Ramiro', 'Gambrinus', 'Belcanto'])
    expect(names).not.toContain(gone);
  expect(reply).toContain(note);
});

test('who puts in lunch hears that the market is one', () =>
  expect(vienna.ask('Update the entire trip with: Put in lunch on Monday at one').reply).toContain(
    'you’ll eat here: Naschmarkt, 13:00',
  ));
