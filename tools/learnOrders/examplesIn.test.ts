import { tripCalled } from '../../server/changes/read/requests/requests.testkit';
import { examplesIn } from './examplesIn';

const read = (...lines: string[]) => {
  const { examples, lost } = examplesIn(['# rome', ...lines].join('\n'), 'en', tripCalled);
  const told = examples.map(({ steps, words }) =>
    steps.map((step) => (typeof step === 'number' ? `[${words[step]![1]}]` : step)).join(' '),
  );
  return { examples, lost, told };
};

test.each([
  [
    'Dinner at half eight on Monday = put dinner at 20:30 on 1',
    'put dinner at [half eight] on [monday]',
  ],
  ['Less walking every day but Monday = ease walk on 2,3,4,5,6,7', 'ease walk on not [monday]'],
  [
    'Afternoon tea instead of the Pantheon = put afternoon tea instead of Pantheon',
    'put [afternoon tea] instead [pantheon]',
  ],
  ['Skip a museum on Friday = drop 1 museum on 5', 'drop one [museum] on [friday]'],
  ['Drop the museum = drop Borghese Gallery', 'drop own [museum]'],
  ['Drop the museum = ask which museum', 'drop own [museum]'],
  ['Begin a bit later on Tuesday = day begin +60 on 2', 'begin later on [tuesday]'],
  ['Dinner two hours later = put dinner +120', 'put dinner later for [two hours]'],
  [
    'Sushi for dinner, and on Monday only the Pantheon = eat sushi dinner; drop all but Pantheon on 1',
    'eat [sushi] dinner drop all but [pantheon] on [monday]',
  ],
  [
    '{My feet hurt,} keep one to three free = free from 13:00 to 15:00',
    'free from [one] to [three]',
  ],
  ['Dinner near the hotel = put dinner near hotel', 'put dinner near [hotel]'],
  ['The Pantheon at nine = put Pantheon at 9:00', 'put [pantheon] at [nine]'],
  ['Drop the last one on Friday = drop #-1 stop on 5', 'drop stop last on [friday]'],
  ['Add the Zorblat Museum on Friday = ask word zorblat museum', 'put [zorblat] on [friday]'],
  ['If it rains, drop the Pantheon = ask', 'ask'],
])('%s', (line, steps) => {
  expect(read(line).told).toEqual([steps]);
});

test('a message points at what it goes on from', () => {
  const { examples, told } = read(
    'Dinner at nine on Monday = put dinner at 21:00 on 1',
    '> No, Thursday = instead put dinner at 21:00 on 4',
  );
  expect(told[1]).toBe('anew put dinner at [nine] on [thursday]');
  expect(examples[1]!.words[examples[1]!.start]).toEqual(['no', 'no']);
});

test('nothing is learned from orders that the message doesn’t speak of', () => {
  const line = 'Dinner on Monday = put dinner at 21:00 on 1';
  expect(read(line)).toMatchObject({ examples: [], lost: [line] });
});

test.each([
  ['Is the Pantheon open on Mondays?', [[]]],
  ['Add the Zorblat', [['put', 2]]],
  ['Don’t drop the Pantheon', []],
])('a tested message that leaves the plan alone: %s', (said, steps) => {
  const { examples } = examplesIn(`# rome\n${said} = -`, 'en', tripCalled, true);
  expect(examples.map((one) => one.steps)).toEqual(steps);
});
