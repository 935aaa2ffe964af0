/*
 * Sends whole requests in English, German and Spanish to one planned trip and checks at which
 * minutes of the day its entries then stand. Most tests go through after(), which lays the changes
 * of a single request over the planned days; the talks of two messages read the days that come of
 * both. Hours are minutes since midnight, so 870 is half past two, and days count from 0.
 */
import { planner } from '../../../../testing/plannedTrip';
import { draftDays } from '../../../draftDays';
import { mealOf } from '../../../hours/mealOf';
import { entriesOf } from '../../../../trips/hours/dayEntries';

const { planned, close } = planner();
afterAll(close);

/**
 * 17 May 2027 is a Monday, so day 0 is Monday and day 4 is Friday, the last one. The weekdays in
 * the requests and the day numbers beside them hold only with this date.
 */
const rome = planned('Rome and Florence, 5 days from 17 May 2027');

/** What stands on a day after a request, with its hours. */
function after(request: string, day: number) {
  // An answer without changes, such as a refusal, leaves the days as planned, so a request that
  // does nothing can be compared too.
  const { result } = rome.ask(`Update the entire trip with: ${request}`);
  const days = 'changes' in result ? draftDays(rome.days, result.changes) : rome.days;
  return entriesOf(days[day]!).filter(({ from }) => from !== null);
}

// Each row has the latest end in minutes. Being at the station at three gives 900 - 30 = 870, a
// train at three gives 900 - 60 = 840, and a flight at five gives 1020 - 180 = 840.
test.each([
  [870, 'Friday we have to be at the station at three, so please finish before'],
  [870, 'Freitag müssen wir um drei am Bahnhof sein, also bitte vorher Schluss machen'],
  [870, 'Back at the hotel by three on Friday'],
  [900, 'Finish by three on Friday'],
  [900, 'Wrap up by three on Friday, we’ve got a massage'],
  // With their luggage
  [840, 'Our train leaves Florence at three on Friday'],
  [
    870,
    'Our train home leaves at half past three on Friday, so we should be at the station by three',
  ],
  [840, 'Our flight home is at 5pm on Friday'],
  [690, 'Am Freitag reisen wir schon mittags ab'],
])('the last day is over by %d: %s', (latest, request) => {
  const ends = Math.max(...after(request, 4).map(({ to }) => to ?? 0));
  expect(ends).toBeLessThanOrEqual(latest);
  // The day has to end within the hour before the limit, so that a plan emptied far too early
  // fails as well.
  expect(ends).toBeGreaterThan(latest - 60);
});

// A landing at two counts two hours until they are in town, 840 + 120 = 960, while "in town from
// two" is taken as it is, 840.
test.each([
  [960, 'We land at 2pm on Monday, so the Colosseum in the morning won’t work'],
  [960, 'Wir landen erst um 14 Uhr, das Kolosseum am Vormittag geht also nicht'],
  [900, 'Our flight lands at 1 on Monday, so we won’t be in town before 3. Can you start later?'],
  [900, 'Wir landen um 13 Uhr und sind erst um 15 Uhr in der Stadt'],
  [900, 'El lunes llegamos por la tarde'],
  // Whatever else is wanted, nobody has lunch before they land.
  [900, 'Our flight lands at 1pm on Monday, so can you put the Colosseum on another day'],
  [870, 'Wir kommen am Montag erst gegen 14 Uhr an'],
  [840, 'We’re only in town from two on Monday'],
  [780, 'The Colosseum later on Monday, we’re only in town at one'],
])('who comes later begins at %d: %s', (begins, request) => {
  expect(Math.min(...after(request, 0).map(({ from }) => from!))).toBe(begins);
});

// The two numbers are the earliest start and the latest end of dinner; 0 and 1440 leave that side
// open. Before a show at 1200 it is over by 1170, half an hour ahead, when they go to their seats.
test.each([
  ['We’ve got tickets for a show on Tuesday at 8pm, need to eat before that', 0, 1170],
  ['Wir haben Karten für die Oper am Dienstag um 20 Uhr', 0, 1170],
  ['Tickets for a concert on Tuesday at 8pm, food before please, not after', 0, 1170],
  ['The kids have to be in bed by eight', 0, 1200],
  ['Dinner a bit earlier on Tuesday, around 6? We’ll be shattered from the flight', 1080, 1200],
  ['My sister joins us for dinner on Tuesday, her train only gets in at 8pm', 1230, 1440],
  ['We’ve booked a table at 7:30 pm on Tuesday, so be done with sightseeing by 5', 1170, 1260],
  ['We booked a bike tour for Tuesday at 10 am, it takes three hours', 1080, 1320],
])('%s: dinner is between %d and %d', (request, first, last) => {
  const dinner = after(request, 1).find((one) => mealOf(one) === 'dinner')!;
  expect(dinner.from).toBeGreaterThanOrEqual(first);
  expect(dinner.to).toBeLessThanOrEqual(last);
});

test.each([
  ['My husband’s flight only lands at 8pm on Monday, so the kids and I are alone', 0, 'dinner', 1],
  ['Our train home is at half past two on Friday, lunch has to be over by one', 4, 'lunch', 1],
])('%s: what is eaten there', (request, day, meal, count) => {
  const meals = after(request, day).filter((one) => mealOf(one) === meal);
  expect(meals).toHaveLength(count);
  // Lunch that is over by one, 780, can begin at 720 at the latest.
  if (meal === 'lunch') expect(meals[0]!.to).toBeLessThanOrEqual(780);
});

// Whoever has a table somewhere, or is invited, eats there and nowhere else, whether anybody knows that house or not.
test.each([
  ['We’ve booked a table at Chez Lulu on Tuesday at 8pm', 'dinner', 1200, 'Chez Lulu'],
  ['Dinner’s booked at Zorblat & Sons for Tuesday, 7.30 pm', 'dinner', 1170, 'Zorblat & Sons'],
  ['Friends have invited us for lunch on Tuesday at one', 'lunch', 780, ''],
  ['Am Dienstag sind wir um 19 Uhr bei Freunden zum Abendessen eingeladen', 'dinner', 1140, ''],
])('%s: %s at %d', (request, meal, from, house) => {
  const meals = after(request, 1).filter((one) => mealOf(one) === meal);
  // The list must hold exactly this one meal, so a second dinner planned beside the booked table
  // fails.
  expect(meals).toEqual([expect.objectContaining({ from, house })]);
});

test.each([
  'Our train doesn’t get to Florence until 2 pm, so nothing before that please',
  'Unser Zug ist erst um 14 Uhr in Florenz',
  'Nuestro tren no llega a Florencia hasta las 2',
])('a train to another town is about the day on which they go there: %s', (request) => {
  // No day is named, so it has to come from the trip: day 3 begins at 840 + 30 = 870, and the last
  // day still has something later than that.
  expect(after(request, 3)[0]!.from).toBe(870);
  expect(after(request, 4).at(-1)!.from).toBeGreaterThan(870);
});

/**
 * The guide's own name is expected, in whichever language the request names the place.
 */
const vatican = 'Vatican Museums and Sistine Chapel';
test.each([
  ['We want to stay at the Vatican Museums until 2 on Tuesday', vatican, [540, 840]],
  ['Am Dienstag wollen wir bis 14 Uhr in den Vatikanischen Museen bleiben', vatican, [540, 840]],
  ['St Peter’s Basilica from 9 until noon on Tuesday', "St Peter's Basilica", [540, 720]],
  // Who is away all day has dinner, and sees nothing more.
  ['Our bus to Pompeii leaves at 9 on Tuesday and we’re back about 5', 'Pompeii', [510, 1020]],
  ['Friends have invited us over on Tuesday from one to four', undefined, [780, 960]],
])('how long they are there: %s', (request, name, hours) => {
  // Nothing found at that hour gives undefined for the end too, so the row without a name can't
  // pass by accident.
  const there = after(request, 1).find(({ from }) => from === hours[0]);
  expect([there?.stop?.name, there?.to]).toEqual([name, hours[1]]);
  expect(after(request, 1).some(({ from }) => from! > hours[0]! && from! < hours[1]!)).toBe(false);
});

// The hire car at 900 with half an hour there takes 900 - 30 = 870 to 900 + 30 + 30 = 960. The
// interview takes the hours that were said, 780 to 960, and no margin.
test.each([
  ['We’re off to a match on Tuesday, kick-off’s at 2:30', 840, 1020],
  ['My interview is on Tuesday at 2, wish me luck! Keep 1 to 4 clear', 780, 960],
  ['I have to pick up the hire car at 3 on Tuesday, it takes half an hour', 870, 960],
])('%s: nothing between %d and %d, and the morning stays', (request, from, to) => {
  // An entry that ends just when the gap begins, or begins just when it ends, doesn't overlap it.
  const day = after(request, 1);
  expect(day.filter((one) => one.from! < to && one.to! > from)).toEqual([]);
  expect(day[0]!.from).toBe(540);
});

test('who was out at dawn is back for breakfast, and has seen it', () => {
  const days = rome.talk(['Trevi Fountain at sunrise on Tuesday', 'And then nothing until 10']);
  const [dawn, next] = entriesOf(days[1]!);
  expect(dawn!.stop!.name).toBe('Trevi Fountain');
  expect(next!.from).toBeGreaterThanOrEqual(600);
});

test('what was told can be corrected', () => {
  const days = rome.talk(['Our flight lands at 4pm on Monday', 'Sorry, it lands at noon']);
  // Noon and the two hours after a landing make 720 + 120 = 840; the first message alone would
  // give 960 + 120 = 1080.
  expect(entriesOf(days[0]!)[0]!.from).toBe(840);
});

test('a late night makes the next morning later, and a room that has to be empty changes nothing', () => {
  const begins = (request: string, day: number) => after(request, day)[0]!.from!;
  // The thanks ask for nothing, so these are the usual beginnings to compare with.
  const [monday, tuesday] = [0, 1].map((day) => begins('Thanks!', day));
  const late = 'Monday’s going to be a late one, can we have a lie-in on Tuesday';
  expect([begins(late, 0), begins(late, 1) > tuesday!]).toEqual([monday, true]);
  const { result } = rome.ask('We have to check out by 11 on Friday');
  expect(result).toHaveProperty('refused');
});
