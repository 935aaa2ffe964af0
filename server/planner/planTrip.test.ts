/*
 * Runs the planner end to end on written requests and checks the finished trip: its stops, hours,
 * hotels, transport and wording. A request goes through planTrip with a fixed today; small helpers
 * flatten the chapters into days and stops, and look places up again by id in the guide. One block
 * puts the same thirteen requests to each city of the guide, and the tests after it take single
 * requests whose answer is known. Hours come partly from the HTML of a day's details and partly
 * from the visit of a stop, and are compared as minutes since midnight.
 */
import { destinationDetails } from '../destinations/destinationDetails';
import { escapeHtml } from './days/render';
import type { PlannedStop } from './days/plan.types';
import { kilometres } from './guide/distance';
import { allCities, cityOf, placeById } from './guide/places';
import type { AnyPlace, WeekHours } from './guide/places.types';
import { planTrip, type PlannedDay, type PlannedTrip } from '../testing/planTold';

/**
 * Requests without a year or month are read from this date, a Wednesday: “on the 20th” has to
 * become 2027-03-20 further down. Moving it shifts weekdays, seasons and expected dates in many
 * tests.
 */
const today = '2027-03-10';

function plan(query: string, focusTags: string[] = []): PlannedTrip {
  const result = planTrip({ query, focusTags, today });
  // A refusal throws with the request and the reason, so a test that expects a plan fails with a
  // readable message and not on a missing chapter. Tests that expect a refusal call planTrip
  // themselves.
  if ('refused' in result) throw new Error(`${query}: ${result.refused.failure_reason}`);
  return result.planned;
}

const daysOf = (trip: PlannedTrip) => trip.chapters.flatMap((chapter) => chapter.days);
/**
 * The cast and the exclamation mark only quiet the type checker. A stop whose id the guide doesn't
 * have fails at the next property that is read from the result.
 */
const placeOf = (stop: PlannedStop): AnyPlace => placeById(stop.id as number)!;
const isHub = (stop: PlannedStop) => !!stop.transit_hub_type;
/** The day's stops without the hotel that ends it. */
const visited = ({ destinations, stay }: PlannedDay) =>
  stay?.stop_key ? destinations.slice(0, -1) : destinations;
/**
 * The hotel at the end of a day is gone here, so a stay of several nights doesn't look like a
 * place that is visited again and again. Stations and airports are still in the list; tests that
 * count sights or compare ids have to drop them with isHub.
 */
const stopsOf = (trip: PlannedTrip) => daysOf(trip).flatMap(visited);

/**
 * The order counts. Tests below take the first nine as the short stays and pick the plain,
 * children's, art, budget, luxury, relaxed and packed trips by position, so a new request belongs
 * at the end.
 */
const requests = (city: string) => [
  `${city}, a day`,
  `a weekend in ${city} in November`,
  `4 days in ${city}`,
  `4 days in ${city} with two kids`,
  `4 days in ${city}, art and museums`,
  `3 days in ${city} on a small budget`,
  `5 days in ${city}, luxury and nightlife`,
  `5 relaxed days in ${city}`,
  `4 packed days in ${city}`,
  `${city} from 3 to 8 February`,
  `${city} from 22 to 28 December with kids`,
  `${city} 12 to 21 July`,
  `4 days in ${city}, no stairs`,
];

/**
 * Reads two digits, any separator and two digits: “09:30” gives 570. An hour with a single digit
 * would be cut in the wrong place.
 */
const clock = (text: string) => Number(text.slice(0, 2)) * 60 + Number(text.slice(3, 5));

/** When the day's text says that each of its stops is visited. */
function visits(day: PlannedDay): { stop: PlannedStop; from: number; to: number }[] {
  // A range that is followed by nothing but “Lunch” or “Dinner” is a meal without a stop of its
  // own, and the lookahead skips it. The bracket of the closing tag belongs to the pattern, so a
  // stop whose name merely begins with one of these words still counts.
  const times = [
    ...(day.details ?? '').matchAll(/<strong>(\d\d:\d\d)–(\d\d:\d\d) (?!Lunch<|Dinner<)/g),
  ];
  const stops = visited(day).filter((stop) => !isHub(stop));
  // Ranges and stops are matched by position alone. With one range too few, each later stop would
  // get its neighbour's hours, so a difference in number ends the test here.
  if (times.length !== stops.length) throw new Error(`${day.name}: a stop has no time`);
  return stops.map((stop, index) => {
    const from = clock(times[index][1]);
    const to = clock(times[index][2]);
    // A visit from 22:30 to 00:30 is read as 1350 and 30; adding a day makes the end 1470, so that
    // the end stays behind the beginning for the comparison with opening hours.
    return { stop, from, to: to < from ? to + 1440 : to };
  });
}

/**
 * In the order of getUTCDay, where 0 is Sunday: the number it returns is used as an index into
 * this list.
 */
const weekdays = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

/**
 * The whole visit has to lie in one window, so a stay across a midday break is not open. A window
 * of 18:00-02:00 is read as 1080 to 1560, which holds a visit from 23:00 to 00:30, that is 1380 to
 * 1470. A weekday with an empty list of windows is closed.
 */
function isOpen(hours: WeekHours, weekday: (typeof weekdays)[number], from: number, to: number) {
  if (hours === 'always') return true;
  return hours[weekday].some((window) => {
    const [open, close] = window.split('-').map(clock) as [number, number];
    return open <= from && to <= (close <= open ? close + 1440 : close);
  });
}

/** A day with a date is open on it, one without on some weekday that suits all of its stops. */
function closedStops(day: PlannedDay): string[] {
  const timed = visits(day).flatMap(({ stop, from, to }) => {
    const { place } = placeOf(stop);
    return 'hours' in place ? [{ place, from, to }] : [];
  });
  // Midnight in UTC, read back with getUTCDay, gives the same weekday whatever time zone the tests
  // run in. A day without a date keeps all seven candidates.
  const possible = day.date ? [weekdays[new Date(`${day.date}T00:00Z`).getUTCDay()]] : weekdays;
  const closed = possible.map((weekday) =>
    timed.filter(({ place, from, to }) => {
      const seasons = 'seasons' in place ? (place.seasons ?? []) : [];
      // Month and day, as in “04-13”. Two digits each make the order of the text the order of the
      // calendar, so seasons are compared without parsing. On a day without a date this is
      // undefined, both comparisons are false, and no seasonal closure applies.
      const date = day.date?.slice(5);
      const isOff = seasons.some(
        (season) =>
          season.closed && season.from <= season.to && date! >= season.from && date! <= season.to,
      );
      return isOff || !isOpen(place.hours, weekday, from, to);
    }),
  );
  // The weekday with the fewest closed stops speaks for the day. If one sight is closed on Mondays
  // and another on Tuesdays, Wednesday gives an empty list and the day passes; a day with a date
  // has one candidate and no such choice.
  const least = closed.reduce((a, b) => (a.length <= b.length ? a : b));
  return least.map(({ place, from }) => `${day.date ?? 'undated'} ${from / 60} h ${place.name}`);
}

/** The day's way from the hotel and back, beside the shortest with meals at the same hours. */
function detour(day: PlannedDay): { km: number; shortest: number } {
  // Stations and trips out of town are taken out, because their distance is given by the journey
  // and no order of the stops could shorten it.
  const way = visited(day)
    .filter((stop) => !isHub(stop) && placeOf(stop).type !== 'day_trip')
    .map(placeOf);
  // One hotel stands at both ends of the way: the first of the day's two ends that is a hotel. On
  // a day that begins at an airport that is the bed of the coming night. Without a hotel the way
  // is measured from the first stop to the last.
  const hotel = [day.location_to_start, day.location_for_sleep]
    .map((end) => placeById(end!.id as number)!)
    .filter((end) => end.type === 'hotel')
    .slice(0, 1);
  const length = (order: AnyPlace[]) => {
    const spots = [...hotel, ...order, ...hotel];
    return spots.slice(1).reduce((sum, to, at) => sum + kilometres(spots[at].place, to.place), 0);
  };
  // All orders of the stops, each stop taking the first place once and the rest following by
  // recursion: three stops give 6 orders, five give 120. An empty list gives one empty order, so
  // the minimum below has something to compare.
  const orders = (left: AnyPlace[]): AnyPlace[][] =>
    left.length < 2
      ? [left]
      : left.flatMap((one) =>
          orders(left.filter((each) => each !== one)).map((rest) => [one, ...rest]),
        );
  // Restaurants keep their position, since meals are bound to their hour, and the other stops fill
  // the gaps in the order that is tried. A way of sight A, table, sight B is compared with B,
  // table, A. Both lists hold the same number of other stops, so the iterator doesn't run out.
  const withMeals = (order: AnyPlace[]) => {
    const next = order.values();
    return way.map((spot) => (spot.type === 'restaurant' ? spot : next.next().value!));
  };
  const others = orders(way.filter((spot) => spot.type !== 'restaurant'));
  return {
    km: length(way),
    shortest: Math.min(...others.map((order) => length(withMeals(order)))),
  };
}

const cities = allCities().map((city) => city.city);
/**
 * The first entry of a city's list in the guide. The tests expect it on each trip, or a reason for
 * its absence, so reordering the guide's data changes what they ask for.
 */
const firstSights = new Map(allCities().map(({ city, sights }) => [city, sights[0]]));

describe.each(cities)('%s', (name) => {
  const first = firstSights.get(name)!;
  // The thirteen plans are made once for the city, before its tests run, and shared by them. Tests
  // may filter and map them but must not change them, and a request that is refused throws here.
  const plans = requests(name).map((query) => ({ query, trip: plan(query) }));
  // Faults are gathered as text with the request and the day in front and then compared with an
  // empty list, so one failing run shows all offending days together.
  const eachDay = (trips: typeof plans, faultsOf: (day: PlannedDay, query: string) => string[]) =>
    trips.flatMap(({ query, trip }) =>
      daysOf(trip).flatMap((day) =>
        faultsOf(day, query).map((fault) => `${query}, ${day.name}: ${fault}`),
      ),
    );

  test('keeps opening hours, visits nothing twice and makes no zigzag', () => {
    expect(eachDay(plans, closedStops)).toEqual([]);
    const zigzag = eachDay(plans, (day) => {
      const { km, shortest } = detour(day);
      // The allowance grows with the day but has a fixed part for short ones: a shortest way of 4
      // km may become 8, one of 1 km may become 3.5. Beyond that the order counts as a zigzag.
      return km > shortest * 1.5 + 2
        ? [`${km.toFixed(1)} km instead of ${shortest.toFixed(1)}`]
        : [];
    });
    expect(zigzag).toEqual([]);
    for (const { query, trip } of plans) {
      const ids = stopsOf(trip).flatMap((stop) => (isHub(stop) ? [] : [stop.id]));
      // A Set drops repeated ids, so equal sizes mean that nothing is visited twice on the whole
      // trip. The request stands on both sides merely to be printed when the numbers differ.
      expect([query, ids.length]).toEqual([query, new Set(ids).size]);
    }
  });

  test('shows its first sight on every trip, or says why not', () => {
    const without = plans.filter(({ trip }) => {
      // Takes the sentence up to the next tag. The details are HTML, so the name has to be escaped
      // before it is looked for; a name with an ampersand would not be found as it stands. Without
      // such a sentence the optional call gives undefined, which counts as not told.
      const leftOut = /Left out[^<]*/.exec(daysOf(trip)[0].details!)?.[0];
      const isSeen = stopsOf(trip).some(({ id }) => id === first.id);
      return !isSeen && !leftOut?.includes(escapeHtml(first.name));
    });
    expect(without.map(({ query }) => query)).toEqual([]);
  });

  test('gives each day of a short stay three to six stops and a table', () => {
    // The first nine requests are the stays of at most five days. The ones with fixed dates and
    // the one without stairs are not held to these numbers.
    const short = plans.slice(0, 9);
    const counts = eachDay(short, (day, query) => {
      const stops = visited(day);
      // Counts the minutes that the guide gives for the places, not the hours in the plan. A sight
      // of 240 minutes and one of 45 make 285, and such a day may end with two stops; places
      // without a duration add nothing.
      const isFilled = stops.reduce((sum, stop) => sum + minutesOf(stop), 0) >= 270;
      const least = isFilled || query.includes('relaxed') ? 2 : 3;
      return stops.length < least || stops.length > 6 ? [`${stops.length} stops`] : [];
    });
    expect(counts).toEqual([]);
    const hungry = short.filter(({ trip }) => {
      const fed = daysOf(trip).filter((day) => day.destinations.some(isTable));
      // Half of the days, rounded down, need somewhere to eat: two of five, two of four, and none
      // on a trip of a single day.
      return fed.length < Math.floor(daysOf(trip).length / 2);
    });
    expect(hungry.map(({ query }) => query)).toEqual([]);
  });

  test('leaves no hole of three hours in a day', () => {
    // The part before the comma may hold more than the city, so the trip with two kids matches
    // too. Together with the plain four days and those without stairs that makes three requests
    // for each city.
    const whole = plans.filter(({ query }) => /^4 days in [^,]+(?:, no stairs)?$/.test(query));
    const holes = eachDay(whole, ({ details }) => {
      // Meals without a restaurant count here, unlike in visits, because they fill the time as
      // well. After slice(1) the index points at the range before the current one, whose end is
      // the beginning of the gap.
      const times = [...details!.matchAll(/<strong>(\d\d:\d\d)–(\d\d:\d\d)/g)];
      return times.slice(1).flatMap(([, from], at) => {
        const end = times[at][2];
        return clock(from) - clock(end) >= 180 ? [`${end} to ${from}`] : [];
      });
    });
    expect(holes).toEqual([]);
  });

  test('names the time for which nothing is planned', () => {
    const holes = eachDay(plans, ({ details }) => {
      // The end of the last block with a time, or null where there is nothing to measure from: at
      // the start of a day, and after a paragraph that names the free time. That paragraph has to
      // be recognised before its hours are read, or the gap it explains would be reported.
      let free: number | null = null;
      let way = 0;
      return (details!.match(/<p>.*?<\/p>/gs) ?? []).flatMap((html) => {
        const [, from, to] = /<strong>(\d\d:\d\d)–(\d\d:\d\d)/.exec(html) ?? [];
        if (html.includes('Free time until')) free = null;
        if (!from) return [];
        const before = free;
        free = clock(to);
        // Part of it is the way back from a trip out of town.
        const wait = before === null ? 0 : clock(from) - before - way;
        // Set after the wait is computed, so that the journey told in one paragraph is taken off
        // the gap before the next. An end at 12:00, a way of 20 minutes and a start at 13:45 leave
        // 85 minutes, which pass. A paragraph about heading back keeps the earlier figure if it
        // names none.
        way = Number(
          /about (\d+) minutes/.exec(html)?.[1] ?? (html.includes('head back') ? way : 0),
        );
        return wait > 90 ? [`${wait} minutes before ${from}`] : [];
      });
    });
    expect(holes).toEqual([]);
  });

  test('changes with children, art, budget and pace', () => {
    // Picked by position from the list of requests, leaving out the single day and the weekend.
    const [, , usual, kids, art, thrifty, luxury, relaxed, packed] = plans.map(({ trip }) => trip);
    const forAdults = stopsOf(kids).filter((stop) => isKind(stop, 'nightlife', 'theatre'));
    // The city's first sight may stay even if it is a theatre or a place for the night, since
    // another test demands it on each trip.
    expect(forAdults.filter(({ id }) => id !== first.id)).toEqual([]);
    // Equal numbers are allowed in a single city. That the wish adds museums in more than 24
    // cities is checked further down.
    expect(exhibitions(art)).toBeGreaterThanOrEqual(exhibitions(usual));
    expect(stars(thrifty)).toBeLessThan(stars(luxury));
    expect(sightsADay(relaxed)).toBeLessThan(sightsADay(packed));
  });
});

/**
 * A market counts as a place to eat, although the guide lists it among other kinds of places. The
 * block above can use these constants because its tests run only after the whole module has been
 * evaluated.
 */
const isTable = (stop: PlannedStop) =>
  placeOf(stop).type === 'restaurant' || isKind(stop, 'market');

function isKind(stop: PlannedStop, ...kinds: string[]) {
  const { place } = placeOf(stop);
  return 'kind' in place && kinds.includes(place.kind);
}

const sights = (trip: PlannedTrip) =>
  stopsOf(trip).filter((stop) => placeOf(stop).type === 'sight');
/**
 * Per day, because the trips compared have different lengths: the relaxed one has five days and
 * the packed one four.
 */
const sightsADay = (trip: PlannedTrip) => sights(trip).length / daysOf(trip).length;
const exhibitions = (trip: PlannedTrip) =>
  sights(trip).filter((stop) => isKind(stop, 'museum', 'gallery')).length;

function minutesOf(stop: PlannedStop): number {
  const { place } = placeOf(stop);
  return 'minutes' in place ? place.minutes : 0;
}

/**
 * The price that the guide gives the hotel of the first night, taken as a measure of how costly
 * the trip is. A bed that is no hotel gives 0, which counts as cheapest.
 */
function stars(trip: PlannedTrip): number {
  const hotel = placeById(daysOf(trip)[0].location_for_sleep!.id as number)!;
  return hotel.type === 'hotel' ? hotel.place.price : 0;
}

test('an interest and the month show in most cities', () => {
  // Makes two plans of four days for each city, which differ only in the words after its name, and
  // counts the cities where the comparison holds.
  const differ = (
    first: string,
    second: string,
    more: (a: PlannedTrip, b: PlannedTrip) => boolean,
  ) =>
    cities.filter((city) =>
      more(plan(`4 days in ${city}${first}`), plan(`4 days in ${city}${second}`)),
    ).length;
  // Sorted before joining, so the same sights on other days count as the same trip. Only a sight
  // that is gained or lost makes January differ from July.
  const names = (trip: PlannedTrip) =>
    sights(trip)
      .map((stop) => stop.name)
      .sort()
      .join();
  expect(
    differ(', art and museums', '', (a, b) => exhibitions(a) > exhibitions(b)),
  ).toBeGreaterThan(24);
  expect(differ(' in January', ' in July', (a, b) => names(a) !== names(b))).toBeGreaterThan(24);
});

test('a place that we do not know is missing in the plan, which says so', () => {
  // Remarks about the request as a whole stand in the details of the first day. That is why this
  // test and many below read only that day, even where the remark is about a later town.
  const [first] = daysOf(plan('Munich and Gimmelwald, 4 days'));
  expect(first.details).toContain('We don’t know “Gimmelwald” yet');
});

/**
 * Any of these four answers a wish for ice cream that names no shop. The anchors demand the whole
 * name, so a longer name that merely contains one of them doesn't count.
 */
const gelateria = /^(?:Giolitti|Fatamorgana|Gelateria del Teatro|Come il Latte)$/;

test.each<[string, ...RegExp[]]>([
  ['3 days in Rome with ice cream and the zoo', /^Bioparco Zoo$/, gelateria],
  ['4日間のローマ、子供2人と動物園とジェラート', /^Bioparco Zoo$/, gelateria],
  ['3 days in Rome, ice cream at Giolitti, a table at Pierluigi', /^Giolitti$/, /^Pierluigi$/],
  ['Florence and Rome, 6 days, with a zoo', /^Bioparco Zoo$/],
])('%s: what is asked for is in the plan, once', (query, ...wanted) => {
  const days = daysOf(plan(query)).map((day) => visited(day).map(({ name }) => name!));
  // The days are joined before counting: exactly one match on the whole trip, so neither a missing
  // stop nor a second one of the same sort passes.
  for (const one of wanted) expect(days.flat().filter((name) => one.test(name))).toHaveLength(1);
  // The zoo lies in the park of the Villa Borghese.
  const atZoo = days.find((names) => names.includes('Bioparco Zoo'));
  if (atZoo) expect(atZoo.join()).toContain('Borghese');
});

test('what is asked for and the guide has nowhere there is told, and “no zoo” asks for none', () => {
  const [first] = daysOf(plan('3 days in Kyoto with ice cream and no zoo'));
  // The full stop directly after “ice cream” matters. If the unwanted zoo were listed as a missing
  // wish too, it would follow there and the pattern would fail.
  expect(first.details).toMatch(/don’t know where to send you for this yet: ice cream\./);
});

test('several towns are joined by the way between them, a chapter each', () => {
  const trip = plan('12 days in Italy');
  expect(trip.chapters.map(({ title, days }) => [title, days.length])).toEqual([
    ['Rome', 4],
    ['Florence', 4],
    ['Venice', 4],
  ]);
  // The first day of the second chapter is the day of the journey. Its two stations belong to the
  // town that is left and the town that is reached, in this order.
  const [first] = trip.chapters[1].days;
  expect(first.transportation_mode).toBe('train');
  expect(first.destinations.filter(isHub).map((stop) => cityOf(stop.id as number)!.city)).toEqual([
    'Rome',
    'Florence',
  ]);
  // Days are numbered through the whole trip, from 1 to 12, and don't start again with a new
  // chapter.
  expect(daysOf(trip).map((day) => day.day_index)).toEqual(
    Array.from({ length: 12 }, (_, n) => n + 1),
  );
});

test('every night has its hotel, and a day out of town is marked where it leads', () => {
  const days = daysOf(plan('10 days in Portugal'));
  // Pairs the key of the night's hotel with the key of the day's last stop. They have to be equal,
  // because visited relies on it when it cuts off the last stop as the hotel.
  const nights = days.map(({ stay, destinations }) => [
    stay?.stop_key,
    stay && destinations.at(-1)!.stop_key,
  ]);
  expect(nights.slice(0, -1).filter(([stay, last]) => !stay || stay !== last)).toEqual([]);
  // The day of departure has no night. Undefined comes from the optional access and null from the
  // stay itself, so this also pins the missing stay to null.
  expect(nights.at(-1)).toEqual([undefined, null]);
  const outings = days.flatMap(({ destinations, route_point }) =>
    destinations
      .filter((stop) => placeOf(stop).type === 'day_trip')
      .map((stop) => [stop.name, route_point.name]),
  );
  expect(outings.length).toBeGreaterThan(0);
  for (const [outing, point] of outings) expect(point).toBe(outing);
});

// The locale “xx” is unknown and falls back to English. The field en_name stays English in all
// four cases, whatever language the name is in.
test.each([
  ['de', '5 Tage Lissabon', 'Sintra und Pena Palace mit dem Zug'],
  ['zh-CN', '里斯本5日游', '乘火车去 Sintra 和 Pena Palace'],
  ['ar', '5 أيام في لشبونة', 'Sintra وPena Palace بالقطار'],
  ['xx', '5 days in Lisbon', 'Sintra and Pena Palace by train'],
])('names the trip and its days in the language %s', (locale, name, day) => {
  const result = planTrip({ query: '5 days in Lisbon', focusTags: [], today, locale });
  if ('refused' in result) throw new Error('refused');
  expect(result.planned.facts.name).toBe(name);
  const names = daysOf(result.planned);
  expect(names.map((each) => each.name)).toContain(day);
  expect(names.map((each) => each.en_name)).toContain('Sintra and Pena Palace by train');
});

test.each([
  ['Lisbon, Porto, Lisbon, 8 days', 'Lisbon Lisbon Lisbon Porto Porto Porto Porto Lisbon'],
  ['Roma, Florencia y vuelta a Roma, 5 días', 'Rome Rome Florence Florence Rome'],
  ['东京3天，京都3天，东京1天', 'Tokyo Tokyo Tokyo Kyoto Kyoto Kyoto Tokyo'],
  ['Porto and Lisbon for 4 days, we love Porto', 'Porto Porto Lisbon Lisbon'],
  ['Mit dem Mietwagen durch Andalusien, 5 Tage', 'Seville Seville Seville Córdoba Córdoba'],
  ['Road trip through Austria, 7 days', 'Vienna Vienna Vienna Vienna Salzburg Salzburg Salzburg'],
  ['Aix en Provence et Nice, 4 jours', 'Aix-en-Provence Aix-en-Provence Nice Nice'],
])('%s: goes through these towns', (query, towns) => {
  // One town for each day, so the joined string fixes the route, the return and the length of each
  // stay at once. “We love Porto” at the end of a request must not add a third stop there.
  const regions = daysOf(plan(query)).map((day) => day.trip_region!.split(',')[0]);
  expect(regions.join(' ')).toBe(towns);
});

test('the last day begins in the booked bed of the night before, whose price is no budget', () => {
  const trip = plan(`Hotel Borges Chiado, Lisbon
Check-in: 13 April 2027
Check-out: 17 April 2027
Total: 612 €`);
  const days = daysOf(trip);
  // Check-in on the 13th and check-out on the 17th make four nights and five days. The four days
  // after the first begin in the booked house, the day of departure among them, and the list of
  // four also fixes the number of days.
  expect(days.slice(1).map((day) => day.location_to_start?.name)).toEqual(
    Array(4).fill('Hotel Borges Chiado'),
  );
  // The total on the booking is a price already paid. Read as a wish it would add a tag.
  expect(trip.facts.focus_tags).toEqual([]);
});

test('a city that is used up hands over to its neighbour and says so', () => {
  const trip = plan('14 days in Lisbon');
  expect(trip.chapters.map(({ title }) => title)).toEqual(['Lisbon', 'Porto']);
  expect(daysOf(trip)[0].details).toContain('continues to Porto');
});

test.each(['18 days in Australia', '14 days in Greece'])('%s: no day is empty', (query) => {
  const empty = daysOf(plan(query)).filter((day) => visited(day).length === 0);
  expect(empty.map(({ name }) => name)).toEqual([]);
});

test('a town that the guide does not know gets no invented places and no two days alike', () => {
  const trip = plan('8 days in Ljubljana');
  expect(trip.facts.places_without_guide).toEqual(['Ljubljana']);
  expect(stopsOf(trip).map((stop) => placeOf(stop).type)).not.toContain('sight');
  // Without sights from a guide the days could easily read the same, so eight days must give eight
  // different summaries.
  expect(new Set(daysOf(trip).map((day) => day.summary)).size).toBe(8);
  // Seville's guide shows the Alhambra.
  for (const query of ['3 days in Lisbon', 'Seville and Granada, 7 days'])
    expect(plan(query).facts.places_without_guide).toEqual([]);
});

test('a name that several towns share says which one the trip took', () => {
  // The country is added only where the request leaves it open; with Argentina written out the
  // name stays short.
  expect(plan('3 days in Córdoba').facts.name).toBe('3 days in Córdoba (Spain)');
  expect(plan('3 days in Córdoba, Argentina').facts.name).toBe('3 days in Córdoba');
});

test.each([
  ['Portugal from north to south, 8 days', ['Porto', 'Lisbon']],
  ['Portugal von Süd nach Nord, 8 Tage', ['Lisbon', 'Porto']],
  ['从北到南游葡萄牙8天', ['Porto', 'Lisbon']],
])('%s', (query, towns) => {
  expect(plan(query).chapters.map(({ title }) => title)).toEqual(towns);
});

test.each([
  '4 days in Lisbon, no stairs',
  'Lissabon ohne Treppen, 4 Tage',
  'リスボン4日間、階段なし',
])('%s: no castle, no lookout and no tram 28', (query) => {
  const trip = plan(query);
  expect(stopsOf(trip).filter((stop) => isKind(stop, 'castle', 'viewpoint'))).toEqual([]);
  // The words “tram 28” and “stairs” may not appear on any day, so a tip or remark that mentions
  // them fails the test just as a stop would.
  expect(daysOf(trip).filter(({ details }) => /tram 28|stairs/i.test(details!))).toEqual([]);
});

test.each([
  ['3 jours à Paris sans la tour Eiffel ni le Louvre', ['Eiffel Tower', 'Louvre']],
  ['エッフェル塔以外でパリ3日間', ['Eiffel Tower']],
  ['Italien ohne Rom, 10 Tage', ['Colosseum', 'Pantheon']],
])('%s leaves out what it names', (query, unwanted) => {
  const names = stopsOf(plan(query)).map(({ name }) => name);
  expect(names.filter((name) => unwanted.includes(name!))).toEqual([]);
});

// Three outcomes: a sum that is too small, one that suffices, and a town whose prices the guide
// doesn't know. The sum is repeated in the style of the text, so 3000 comes back as €3,000.
test.each([
  ['3 days in Rome for 100 euros', 'costs more than your €100'],
  ['3 days in Rome for 3000 euros', 'stays within your €3,000'],
  ['2 days in Ljubljana for 400 euros', 'don’t know the prices in Ljubljana'],
])('%s: the plan says whether that is enough', (query, note) =>
  expect(daysOf(plan(query))[0].details).toContain(note),
);

test.each([
  ['3 Tage Wien, wir essen vegetarisch', 'without meat or fish'],
  ['4 أيام في فيينا، لا نأكل اللحم', 'without meat or fish'],
  ['3 days in Singapore, vegan', 'has vegan dishes'],
  ['로마 3일, 할랄 음식', 'food is halal'],
  ['2 days in Ljubljana, one of us is coeliac', 'gluten-free'],
  ['3 jours à Paris, allergique aux noix', 'your allergies'],
])('%s: the plan says what it can’t tell of the kitchens', (query, note) =>
  expect(daysOf(plan(query))[0].details).toContain(note),
);

test('who eats no meat is sent where the guide knows that they can eat', () => {
  const tables = (query: string) =>
    stopsOf(plan(query)).flatMap((stop) => {
      const found = placeOf(stop);
      return found.type === 'restaurant' ? [found.place.name] : [];
    });
  expect(tables('4 days in Vienna')).toContain('Figlmüller');
  // No restaurant at all is expected here, rather than another one whose kitchen is uncertain. In
  // Singapore the guide knows a suitable table, and there the same wish finds it.
  expect(tables('4 days in Vienna, vegetarian')).toEqual([]);
  expect(tables('3 days in Singapore, vegetarian')).toContain('Komala Vilas');
  // “No allergies” contains the word but denies it, so no warning may follow.
  expect(daysOf(plan('3 days in Rome, no allergies'))[0].details).not.toContain('allergies');
});

const tableNames = (day: PlannedDay) =>
  visited(day).flatMap((stop) => (placeOf(stop).type === 'restaurant' ? [stop.name!] : []));

test.each([
  ['4 days in Lisbon, allergic to shellfish', /Ramiro/, 'your allergies'],
  ['4 days in Lisbon, I don’t eat seafood', /Ramiro/, 'what you don’t eat'],
  ['4 days in Prague, gluten-free', /U Fleků|U Zlatého/, 'gluten-free'],
  ['4 days in Amsterdam, vegetarian', /Van Dobben/, 'without meat'],
])('%s: no table that lives from it, and a word on each day with one', (query, wrong, note) => {
  const fed = daysOf(plan(query)).filter((day) => tableNames(day).length > 0);
  // There must be at least one day with a restaurant. Otherwise the two checks below would compare
  // empty lists and pass without having looked at a table.
  expect(fed.length).toBeGreaterThan(0);
  expect(fed.flatMap(tableNames).filter((name) => wrong.test(name))).toEqual([]);
  expect(fed.filter(({ details }) => !details!.includes(note))).toEqual([]);
});

// The numbers are the index of the travel day, the index of the day with the first visit, and the
// earliest minute for that visit. Landing at 15:35 is minute 935, and 995 leaves an hour to reach
// the town; a landing at 08:00 allows the first visit from 540 on the same day.
test.each([
  // Over the date line one lands the next day, or before one has left.
  ['3 days in San Francisco, then 3 days in Seoul', 3, 'the next day at 15:35', 4, 995],
  ['3 days in Seoul, then 3 days in San Francisco', 3, 'arrive at 08:00', 3, 540],
  ['2 days in Paris and 2 days in London', 2, 'arrive at 10:40', 2, 690],
])('%s: nothing is seen before one is there', (query, journey, lands, next, earliest) => {
  const days = daysOf(plan(query));
  expect(days[journey].details).toContain(lands);
  const [first] = visits(days[next]);
  expect(first.from).toBeGreaterThanOrEqual(earliest);
});

test.each([
  ['Athens', 'Santorini', 'plane'],
  ['Athens', 'Mykonos', 'boat'],
  ['Barcelona', 'Palma', 'plane'],
  ['Hong Kong', 'Macau', 'bus'],
  ['Seoul', 'Jeju', 'plane'],
  ['Dubai', 'Abu Dhabi', 'bus'],
  ['Cairo', 'Sharm el-Sheikh', 'plane'],
  ['Buenos Aires', 'Montevideo', 'boat'],
  ['Seville', 'Faro', 'bus'],
  ['Marrakech', 'Essaouira', 'bus'],
  ['London', 'Dublin', 'plane'],
  ['London', 'Brussels', 'train'],
  ['Tokyo', 'Hiroshima', 'train'],
])('from %s to %s one goes by %s, and back', (from, to, mode) => {
  for (const [one, other] of [
    [from, to],
    [to, from],
  ]) {
    // Two days in the first town make index 2 the day of the journey. Each pair is tried in both
    // directions.
    const day = daysOf(plan(`2 days in ${one}, then 2 days in ${other}`))[2];
    const hubs = day.destinations.filter(isHub).map(({ transit_hub_type: type }) => type);
    // The train is not in this table; the fallback to train_station below covers it. Both ends of
    // a journey have the same sort of hub, so the Set of two stops holds one value.
    const hub = { plane: 'airport', boat: 'ferry_terminal', bus: 'bus_station' }[mode];
    expect([day.transportation_mode, new Set(hubs)]).toEqual([
      mode,
      new Set([hub ?? 'train_station']),
    ]);
  }
});

/** Where each day is spent, and how one goes there. */
const waysOf = (query: string, more = {}) => {
  // Takes more than plan does, such as a locale or the place that the request comes from. A
  // refusal gives an empty list here instead of an error.
  const result = planTrip({ query, focusTags: [], today, ...more });
  return 'planned' in result ? daysOf(result.planned) : [];
};

test.each([
  ['5 days in Lisbon and Sintra', 'Sintra', 'out'],
  ['Nara and Kyoto, 4 days', 'Nara', 'out'],
  ['London, Oxford, London, 6 days', 'Oxford', 'out'],
  // Its great mosque has other hours on one weekday.
  ['4 days in Seville and Córdoba', 'Córdoba', 'out'],
  ['3 days in Madrid and 1 day in Toledo', 'Toledo', 'out'],
  ['2 days Lisbon, 1 day Sintra, 2 days Lisbon', 'Sintra', 'out'],
  ['2 nights in Sintra, 3 nights in Lisbon', 'Sintra', 'moved'],
  ['3 days in Lisbon, 2 days in Sintra', 'Sintra', 'moved'],
  ['a weekend in London and Oxford', 'Oxford', 'moved'],
  ['Berlin and Potsdam from 22 to 27 December', 'Potsdam', 'moved'],
  // Too far from Seville for a day, unless somebody asks for it.
  ['A week in Seville and Granada, to see the Alhambra', 'Granada', 'moved'],
])('%s: %s is seen from the city, or moved to', (query, town, way) => {
  const days = waysOf(query);
  // A region reads like “town, country”; the comma keeps a longer name with the same beginning
  // from matching.
  const isThere = (day: PlannedDay) => day.trip_region!.startsWith(`${town},`);
  const outings = days.filter(
    (day) => !isThere(day) && visited(day).some((stop) => placeOf(stop).type === 'day_trip'),
  );
  // A day trip may be named after a sight and not the town, so its address is searched as well.
  const seen = outings.filter(({ destinations }) =>
    destinations.some(({ name, formatted_address: at }) => `${name} ${at}`.includes(town)),
  );
  // “Out” means exactly one trip to the town and no day spent there as its own stop; “moved” means
  // the opposite. Both numbers are compared together, so a town that is visited as an outing and
  // moved to as well fails either way.
  expect([seen.length, days.some(isThere)]).toEqual(way === 'out' ? [1, false] : [0, true]);
});

test.each([
  ['Berlin and Paris by train, 5 days', 'train', 'about 9 hours'],
  ['3 Tage Berlin und Paris mit dem Zug', 'train', 'about 9 hours'],
  ['Múnich y Venecia en tren, 6 días', 'train', 'about 7½ hours'],
  ['ベルリンとヴェネツィア、電車で7日間', 'train', 'Change trains in Munich'],
  ['Bangkok and Chiang Mai by train, 7 days', 'train', 'leaves in the evening'],
  ['Marrakech and Fes by train, 6 days', 'train', 'about 8 hours'],
  ['Athens and Istanbul by train, 6 days', 'plane', 'no train from Athens to Istanbul'],
  ['Lisbon and Seville by train, 6 days', 'bus', 'too long for this plan'],
  ['Berlin and Paris, 5 days, not by train', 'plane', 'by plane'],
])('%s: by %s', (query, mode, text) => {
  // The first day with a station or an airport among its stops is the one that joins the two
  // towns. Where a train was asked for and another way is taken, its details have to give the
  // reason.
  const way = waysOf(query).find(({ destinations }) => destinations.some(isHub))!;
  expect(way.transportation_mode).toBe(mode);
  expect(way.details).toContain(text);
});

test('a train takes as long as it does, and whoever hates early mornings takes a later one', () => {
  const rides = ['', ', we hate getting up early'].map((more) => {
    const days = daysOf(plan(`3 days in Rome, then 2 days in Florence${more}`));
    // The two hubs of the fourth day are the station of departure and that of arrival. Kept are
    // the minute at which one sets out for the first and the length of the ride between them.
    const [from, to] = days[3].destinations.filter(isHub).map(({ visit }) => visit!);
    return [from.leave, to.from - from.to];
  });
  // 520 is 08:40 and 630 is 10:30. The wish moves the start by almost two hours, while the ride
  // stays at 95 minutes in both plans.
  expect(rides).toEqual([
    [520, 95],
    [630, 95],
  ]);
});

test('nobody who hates early mornings leaves for a day trip early', () => {
  const days = daysOf(plan('7 days in Rome, odio madrugar'));
  const outings = days.flatMap(visits).flatMap(({ stop, from }) => {
    const { type, place } = placeOf(stop);
    // The start of the visit less the journey there is the hour of leaving: a visit at 12:00 after
    // 80 minutes on the way begins at 10:40, or 640.
    return type === 'day_trip' ? [from - place.travel_minutes] : [];
  });
  // Needed before the minimum, because Math.min of nothing is Infinity and would pass the next
  // check without a single outing.
  expect(outings.length).toBeGreaterThan(0);
  expect(Math.min(...outings)).toBeGreaterThanOrEqual(630);
});

/** What each day is travelled by, and everything that its reader sees. */
const carTrips: [query: string, locale: string, ways: string, says: string][] = [
  ['Road trip: 2 days in Porto, 2 in Lisbon, 2 in Faro', 'en', 'car car', 'to Lisbon by car'],
  ['Mit dem Mietwagen: 2 Tage Sevilla, 3 Tage Madrid', 'de', 'car', 'nach Madrid mit dem Auto'],
  ['Im Auto: 2 Tage München, 2 Tage Salzburg', 'de', 'car', 'Von München nach Salzburg'],
  ['En voiture : 2 jours à Vienne, 2 jours à Prague', 'fr', 'car', 'Prague en voiture'],
  ['En coche: 2 días en Madrid, 2 días en Barcelona', 'es', 'car', 'Barcelona al volante'],
  ['レンタカーで東京2日、京都2日', 'ja', 'car', '京都へ、車で'],
  ['렌터카로 서울 2일, 부산 2일', 'ko', 'car', '부산, 자동차로'],
  ['自驾：波尔图2天，里斯本2天', 'zh', 'car', '到里斯本，开车'],
  ['بالسيارة: يومان في روما ويومان في فلورنسا', 'ar', 'car', 'إلى فلورنسا بالسيارة'],
  ['By car: 2 days in Athens, 2 days in Mykonos', 'en', 'boat', 'to Mykonos by boat'],
  ['By car: 2 days in New York, 2 days in Los Angeles', 'en', 'plane', 'too long for one day'],
  ['2 days in Tokyo, 2 days in Kyoto, we can’t drive', 'en', 'train', 'to Kyoto by train'],
];

test.each(carTrips)('%s: how one gets from town to town', (query, locale, ways, says) => {
  const days = waysOf(query, { locale });
  // A day on which the region changes is a move. Porto, Lisbon and Faro give two of them, hence
  // “car car” in the table.
  const moves = days.filter((day, at) => at > 0 && day.trip_region !== days[at - 1].trip_region);
  expect(moves.map((day) => day.transportation_mode).join(' ')).toBe(ways);
  expect(moves.map(({ details }) => details).join()).toContain(says);
  // The traveller who can't drive does go by train, so the rest doesn't apply to that row. For the
  // others no day may use a train, outings included, and no station may be among the stops.
  if (ways === 'train') return;
  expect(days.filter((day) => day.transportation_mode === 'train')).toEqual([]);
  expect(days.flatMap(visited).filter((stop) => stop.is_train_station)).toEqual([]);
});

// A road trip starts at the traveller's door if the distance allows it, while a rental car is
// picked up at the destination. So the same home and the same town need no flight in the first
// request and one in the last.
test('a road trip drives out of town, and begins at home where that is near', () => {
  const near = { latitude: 48.14, longitude: 11.58 };
  const days = waysOf('Road trip to Florence, 6 days', { near });
  expect(days[0]).toMatchObject({ needs_arrival_flight: false });
  expect(days[0].details).toContain('to Florence by car');
  const outing = days.find((day) => day.transportation_mode === 'car')!;
  expect(outing.name).toContain('by car');
  expect(outing.details).not.toMatch(/train|station/i);
  const oneWay = 'Mit dem Auto von München über Salzburg nach Wien und Budapest, 8 Tage';
  // The route that names its own start is tried with no known home, with one near that start and
  // with one farther away. None of them may bring in a flight, in either direction.
  const flights = [undefined, near, { latitude: 52.5, longitude: 13.4 }].flatMap((home) =>
    waysOf(oneWay, { near: home }).filter(
      (day) => day.needs_arrival_flight || day.needs_departure_flight,
    ),
  );
  expect(flights).toEqual([]);
  const flown = waysOf('Florence with a rental car, 6 days', { near });
  expect(flown[0]).toMatchObject({ needs_arrival_flight: true });
  expect(flown[0].details).toContain('Book your rental car');
});

test('whoever comes by train gets no flight, and sees the town when they are there', () => {
  const near = { latitude: 52.5, longitude: 13.4 };
  const [first] = waysOf('4 days in Paris by train', { near });
  expect(first).toMatchObject({ needs_arrival_flight: false });
  expect(first.details).toContain('From Berlin to Paris by train');
  // 960 is 16:00: the ride from Berlin takes up the larger part of the first day, and nothing may
  // be planned while one is still in the train. The next line shows that the same home leads to a
  // flight when no train is asked for.
  expect(visits(first)[0].from).toBeGreaterThan(960);
  expect(waysOf('4 days in Paris', { near })[0]).toMatchObject({ needs_arrival_flight: true });
});

const [london, munich] = [
  { latitude: 51.5, longitude: -0.1 },
  { latitude: 48.14, longitude: 11.58 },
];

// A train between the towns of a trip doesn't rule out flying there; a train for the whole trip
// does, if the distance allows it. Patterns that begin with a negative lookahead ask that a word
// is absent, so that no home is claimed where the request gives no reason to count from one.
test.each([
  ['Rome, then Florence and Venice by train, 9 days', london, true, /^(?!.*London)/],
  ['We fly to Vienna, then by train to Prague, 6 days', munich, true, /^(?!.*Munich)/],
  ['4 days in Rome by train', london, true, /counts from London.*too long/],
  ['Vienna and Prague by train, 6 days', munich, false, /counts from Munich.*by train/],
  ['Rome and Florence, we’re afraid of flying, 8 days', london, false, /counts from London.*Milan/],
  ['4 days in London, we fly from Amman', london, true, /^(?!.*by train)/],
  ['Rom und Florenz ohne Flüge, 8 Tage', munich, false, /by train/],
  ['روما وفلورنسا دون رحلات جوية، 8 أيام', munich, false, /by train/],
])('%s, asked from %j: flies (%s), and no start is made up', (query, near, flies, text) => {
  const [first] = waysOf(query, { near });
  expect(first.needs_arrival_flight).toBe(flies);
  expect(first.details).toMatch(text);
});

test.each(['Osaka and Nara, 5 days', 'Nara and Osaka, 9 days'])('%s: no town twice', (query) => {
  const names = waysOf(query).map(({ name }) => name);
  // Names of days are compared, so two days with the same heading fail even if their stops differ.
  expect(new Set(names).size).toBe(names.length);
});

test('nobody is sent to another island for the day', () => {
  const outings = daysOf(plan('6 days in Santorini')).flatMap(({ destinations }) =>
    destinations.map(({ name }) => name),
  );
  // Each stop on the six days carries the island's own name, so a single stop with another name is
  // enough to fail.
  expect(new Set(outings)).toEqual(new Set(['Santorini']));
});

// Each expected text joins the reason with the beginning of the sight's name. The right sight with
// a wrong reason fails as well.
test.each([
  ['2 days in Monaco in January', 'closed then: Prince'],
  ['2 days in Madrid without the Prado', 'as you asked: Prado'],
  ['2 days in Madrid, no museums', 'as you asked: Prado'],
  ['2 days in Dubai, my son is afraid of heights', 'as you asked: Burj Khalifa'],
  ['a day in Cairo, we arrive at 15:00', 'enough time: Pyramids'],
])('%s: the plan says why its first sight is missing', (query, reason) =>
  expect(daysOf(plan(query))[0].details).toContain(reason),
);

test('what the plan keeps of a request, and what it leaves to the traveller', () => {
  const days = daysOf(plan('4 days in Lisbon, late start, a rental car and a cooking class'));
  expect(days[0].details).toMatch(/without a rental car.*Classes, tours/);
  // 630 is 10:30, the earliest start after the wish for late mornings. It holds for each visit of
  // the four days, not just for the first day.
  expect(days.flatMap(visits).filter(({ from }) => from < 630)).toEqual([]);
  // The denied rental car is no open wish, so the plan has nothing to say about it.
  expect(daysOf(plan('3 days in Lisbon, no rental car'))[0].details).not.toContain('rental');
});

test.each([
  ['3 days in Cairo, no stairs', 'Pyramids of Giza and the Sphinx', 'climb: Citadel'],
  ['3 days in Beijing with my grandmother', 'Forbidden City', 'climb: Jingshan'],
  ['3 days in Dubai, no stairs', 'Burj Khalifa', 'step-free'],
])('%s: what can be seen is seen, and the rest has its reason', (query, name, reason) => {
  // The city's great sight stays in the plan although the request speaks of stairs or of an old
  // companion, and the first day explains what was left out or what is known of the access.
  const trip = plan(query);
  expect(stopsOf(trip).map((stop) => stop.name)).toContain(name);
  expect(daysOf(trip)[0].details).toContain(reason);
  expect(daysOf(trip).filter(({ details }) => details!.includes('vouch for'))).toEqual([]);
});

test.each(['es', 'fr', 'de', 'zh', 'ja', 'ko', 'ar'])(
  'days in %s say the meals in it',
  (locale) => {
    // The dates cover Christmas Eve and short winter days, and two towns need a journey. That
    // gives the remarks on holidays, dusk and travel an occasion to appear, and any of them left
    // in English is caught by the pattern.
    const query = 'Rome and Florence from 22 to 27 December 2027';
    const result = planTrip({ query, focusTags: [], today, locale });
    const days = 'planned' in result ? daysOf(result.planned) : [];
    const text = days.map(({ name, details }) => `${name} ${details}`).join();
    expect(text).not.toMatch(
      /Lunch<|Lunch at|Dinner|It gets dark|Christmas Eve|door to door|From Rome/,
    );
  },
);

test('a beer garden is no dinner in winter', () => {
  // Pools the stops of three trips with different wishes. June has to show the beer garden, since
  // its absence in January would mean nothing if these requests never led there.
  const tables = (month: string) =>
    ['a small budget', 'food', 'two kids']
      .flatMap((wish) => stopsOf(plan(`9 days in Vienna in ${month}, ${wish}`)))
      .map(({ name }) => name);
  expect(tables('January')).not.toContain('Schweizerhaus');
  expect(tables('June')).toContain('Schweizerhaus');
});

test('what the guide recommends fits the hour and the weekday of the visit', () => {
  // The hour is written into the request, so the stop is certain and only the tip can change.
  // Advice to come before 10:00 is of use at 9:00 and of none at 15:00.
  const tipsAt = (hour: string) =>
    daysOf(plan(`Lisbon\nDay 1: ${hour} Miradouro de Santa Luzia\nDay 2: Belém`))[0].details;
  expect(tipsAt('9:00')).toContain('Come before 10:00');
  expect(tipsAt('15:00')).not.toContain('Come before 10:00');
  // The first date is a Saturday and the second a Thursday. The tip about Saturdays belongs only
  // to a visit that falls on one.
  const tipsOn = (date: string) =>
    daysOf(plan(`Vienna, ${date}\nDay 1: 10:00 Naschmarkt\nDay 2: Albertina`))[0].details;
  expect(tipsOn('22 May 2027')).toContain('Come on a Saturday');
  expect(tipsOn('20 May 2027')).not.toContain('Come on a Saturday');
});

// A trip of 30 days is planned further down, so 31 is the first length that is too long. The
// repeated request has 20,400 characters and is refused for its length, though each sentence in it
// could be planned.
test.each([
  ['31 days in Paris', 'day_limit_exceeded'],
  ['10 days in Tokelau', 'place_not_found'],
  ['How do I cook pasta?', 'not_travel_content'],
  ['5 days in Lisbon '.repeat(1200), 'text_too_long'],
])('refuses "%.40s"', (query, code) => {
  const result = planTrip({ query, focusTags: [], today });
  // For a request that was planned after all the expression is false, which equals no code and
  // fails the test.
  expect('refused' in result && result.refused.error_code).toBe(code);
});

test('every stop that promises details has them, and every id is given once', () => {
  const places = allCities().flatMap((city) => [
    ...city.sights,
    ...city.day_trips,
    ...city.restaurants,
    ...city.stays,
  ]);
  // Ids are unique across sights, day trips, restaurants and hotels of all cities together.
  // Lookups by id alone, as in placeOf, depend on that.
  expect(new Set(places.map(({ id }) => id)).size).toBe(places.length);
  for (const stop of stopsOf(plan('30 days in Europe'))) {
    // Holds in both directions: a promise without details fails, and so do details that the stop
    // doesn't announce.
    expect([stop.name, destinationDetails(stop.id as number) !== null]).toEqual([
      stop.name,
      stop.has_details,
    ]);
  }
});

// Without dates a trip has no weekday yet, so a closing day must not remove the sight. It is
// enough that some weekday suits all stops of its day.
test('without dates a sight that closes on Wednesdays is in the plan as well', () => {
  const trip = plan('3 days in New York with the Metropolitan Museum');
  const names = stopsOf(trip).map(({ name }) => name);
  expect(names).toContain('The Metropolitan Museum of Art');
  expect(names).toContain('Statue of Liberty and Ellis Island');
});

/**
 * "work" for a day on which everything is in the evening and the text says why, "half" after a morning, "taken"
 * for one without a stop, and "evening" for one that ends in time.
 */
const workdays = (query: string) =>
  daysOf(plan(query)).map((day) => {
    // The earliest hour of the day, from stops that have one. With no such stop it is Infinity.
    const from = Math.min(...day.destinations.flatMap(({ visit }) => visit?.from ?? []));
    // The text of a day says what kind it is and the hours have to agree, otherwise the answer is
    // “wrong”, which no expected row contains. An evening event leaves the day to begin before
    // noon, a morning of work lets nothing start before 12:30, and a full working day nothing
    // before 17:30.
    if (day.details!.includes('evening is taken')) return from < 720 ? 'evening' : 'wrong';
    if (day.details!.includes('nothing else is planned'))
      return visited(day).length === 0 ? 'taken' : 'wrong';
    if (day.details!.includes('morning is for your work')) return from >= 750 ? 'half' : 'wrong';
    if (!day.details!.includes('day is for your work')) return 'free';
    return from >= 1050 ? 'work' : 'wrong';
  });

// One word for each day, so the number of words checks the length of the stay too. Monday to
// Wednesday with free time after it gives five days, and leaving after work on Friday makes no
// working day at all.
test.each([
  ['Meetings Monday to Wednesday in London, then free time', 'work work work free free'],
  ['Conference in Vienna, Thursday and Friday, staying until Sunday', 'work work free free'],
  ['A week in Berlin, meetings on Tuesday and Thursday', 'work free work free free free free'],
  ['Trade fair in Berlin 12 to 14 April, staying until the 16th', 'work work work free free'],
  ['4 days in Rome, meetings in the mornings', 'half half half half'],
  ['2 days of meetings in Vienna, then 3 free days', 'work work free free free'],
  ['Weekend in Rome, leaving after work on Friday', 'free free free'],
  ['A conference in Rome Thursday and Friday, and we fly home on Sunday', 'work work free free'],
  ['Two days of meetings in Rome from Monday, then two free days', 'work work free free'],
  ['4 days in Prague. On the last day I have a workshop.', 'free free free work'],
  ['Meetings in Vienna Monday and Tuesday, one extra day', 'work work free'],
  ['Montag und Dienstag Tagung in Wien und ein Tag länger', 'work work free'],
  ['월요일과 화요일 빈에서 회의, 하루 더', 'work work free'],
  ['Dienstag und Mittwoch Tagung in Wien, ich bleibe noch bis Freitag', 'work work free free'],
  ['Congrès à Vienne jeudi et vendredi, je reste jusqu’à dimanche', 'work work free free'],
  ['Reuniones en Londres de lunes a miércoles, luego dos días libres', 'work work work free free'],
  ['木曜と金曜はウィーンで学会、日曜まで滞在', 'work work free free'],
  ['목요일과 금요일 빈에서 학회, 일요일까지 머물러요', 'work work free free'],
  ['周四周五在维也纳开会，玩到周日', 'work work free free'],
  ['مؤتمر في فيينا يوم الخميس والجمعة وأبقى حتى الأحد', 'work work free free'],
])('%s: working days keep their evening', (query, days) =>
  expect(workdays(query).join(' ')).toBe(days),
);

test.each([
  // Only the days that are named, and the stay is as long as was said.
  [
    'Business trip to Madrid, 12 to 16 April, I work Monday to Wednesday',
    'work work work free free',
  ],
  ['Vienna Friday to Sunday, meetings Friday 9 to 5', 'work free free'],
  ['London, 3. bis 7. Mai, Termine Dienstag und Mittwoch 9 bis 17 Uhr', 'free work work free free'],
  ['Bruxelles de lundi à jeudi pour le travail, sauf mercredi', 'work work free work'],
  ['周二周三在柏林开会，周一到周五都在那儿', 'free work work free free'],
  ['أنا في لندن من 3 إلى 7 مايو لكنني أعمل الثلاثاء فقط', 'free work free free free'],
  ['Work in Lisbon 12-16 April, meetings only Monday till Wednesday', 'work work work free free'],
  ['I have a meeting in Vienna on Monday and another on Wednesday', 'work free work'],
  // One doesn't arrive on the day of a wedding, and nothing else is on it.
  ['Wedding on 19 June in Rome, we arrive Thursday and leave Monday', 'free free taken free free'],
  [
    'Mein Bruder heiratet am 5. Juni in Wien. Wir sind vom 3. bis 8. da.',
    'free free taken free free free',
  ],
  [
    'Boda el 19 de junio en Sevilla, llegamos el jueves y nos vamos el lunes',
    'free free taken free free',
  ],
  ['6月19日にローマで結婚式、木曜に着いて月曜に帰る', 'free free taken free free'],
  ['6월 19일 로마에서 결혼식, 목요일에 도착해서 월요일에 떠나요', 'free free taken free free'],
  ['6月17日から21日までセビリア、19日は妹の結婚式', 'free free taken free free'],
  ['A concert in Vienna on 12 June, 3 days', 'free evening free'],
])('%s: days belong to what is on them', (query, days) =>
  expect(workdays(query).join(' ')).toBe(days),
);

test('what winter means for a day is said of one that has daylight to fill', () => {
  const days = daysOf(plan('Meetings in Vienna 10 to 11 January, staying until the 13th'));
  // The remark comes once, on the first day after the meetings. The two working days have no
  // daylight to fill, and the fourth day doesn't repeat it.
  expect(days.map(({ details }) => details!.includes('It gets dark'))).toEqual([
    false,
    false,
    true,
    false,
  ]);
});

test('an appointment has its hour among the sights of the day', () => {
  const [, second] = daysOf(plan('3 days in Lisbon from Monday, a meeting on Tuesday at 3 pm'));
  // Keeps the name beside the hours, because the appointment is found by its title and its
  // neighbours by their position.
  const visits = visited(second).map(({ name, visit }) => ({ name, ...visit }));
  const at = visits.findIndex(({ name }) => name === 'Your appointment');
  expect(visits[at]).toMatchObject({ from: 900, is_written: true });
  // The stop before ends at least 30 minutes ahead of the appointment at 15:00, and the next
  // begins no sooner than 90 minutes after its start. Both neighbours must exist, so an
  // appointment that stands alone on the day fails too.
  expect(visits[at - 1].to).toBeLessThanOrEqual(870);
  expect(visits[at + 1].from).toBeGreaterThanOrEqual(990);
});

test.each([
  ['3 days in Sydney, we sleep in a hostel', 'Sydney Harbour YHA', ''],
  ['布宜诺斯艾利斯3天，住青年旅舍', 'Milhouse Hostel', ''],
  ['3 Tage Wien in einer Pension', 'Pension Nossek', ''],
  ['3 jours à Lisbonne en auberge de jeunesse', '', 'don’t know a hostel in Lisbon'],
  ['2 days in Ljubljana, in an apartment', '', 'don’t know an apartment in Ljubljana'],
])('%s: sleeps there, or says that we know none', (query, house, note) => {
  const [first] = daysOf(plan(query));
  if (house) expect(first.stay!.name).toBe(house);
  // Each row has either a house or a note. An empty note would be found in any text, so this line
  // does the work for the rows with a house: nothing may be declared unknown there.
  expect(first.details!.includes('We don’t know')).toBe(!!note);
  expect(first.details).toContain(note);
});

test.each([
  ['Edinburgh', 'es', 'Greyfriars Kirkyard', false],
  ['Munich', 'es', 'Marienplatz and the New Town Hall', false],
  ['Munich', 'es', 'Munich Residenz', true],
  ['Munich', 'en', 'Munich Residenz', false],
  ['Osaka', 'es', 'Osaka Castle', false],
  ['Osaka', 'zh', 'Osaka Castle', true],
])('in %s, who reads “%s” is offered a better name for %s: %s', (city, locale, name, isOffered) => {
  const result = planTrip({ query: `4 days in ${city}, ${name}`, focusTags: [], today, locale });
  if ('refused' in result) throw new Error(city);
  const sight = stopsOf(result.planned).find((stop) => stop.name === name)!;
  // The double negation makes a missing field count as not offered. The same sight can differ by
  // language: the Munich Residenz is offered for correction in Spanish but not in English.
  expect(!!sight.can_fix_name).toBe(isOffered);
});

test('a night at the opera leaves lunch and dinner, and ends a short day', () => {
  for (const { city } of allCities()) {
    const trip = plan(`${city} 9 to 11 April, opera, my mother walks with a stick`);
    // The last of the three days is left out, since it ends with the journey home. Days without a
    // theatre or without a night are skipped, so the checks below concern real evenings out.
    for (const { date, stay, content, destinations } of daysOf(trip).slice(0, 2)) {
      const show = destinations.find(({ id }) => {
        const place = placeById(Number(id))?.place;
        return place && 'kind' in place && place.kind === 'theatre';
      });
      if (!show || !stay) continue;
      const meals = content.entries.flatMap(({ meal }) => meal ?? []);
      const last = Math.max(...content.entries.map(({ to }) => to ?? 0));
      expect([city, date, meals.includes('dinner')]).toEqual([city, date, true]);
      // A day that begins by 10:00 needs lunch and dinner, each once and in this order. One that
      // begins later only has to have its dinner.
      if (content.begins! <= 600)
        expect([city, date, meals]).toEqual([city, date, ['lunch', 'dinner']]);
      // The day is over by 21:30, or with the end of the show if that is later: a show until 22:30
      // moves the limit from 1290 to 1350.
      expect(last).toBeLessThanOrEqual(Math.max(1290, show.visit!.to));
    }
  }
});

test('a pub that is wished for stands in the evening', () => {
  const visit = daysOf(plan('4 days in Edinburgh with pubs and history'))
    .flatMap(visited)
    .find(({ name }) => name === "Sandy Bell's")?.visit;
  expect(visit!.from).toBeGreaterThanOrEqual(18 * 60);
});

test('who drinks no alcohol is led to no bars', () => {
  const namesFor = (who: string) =>
    stopsOf(plan(`5 days in Dublin from 3 May 2027${who}`)).map(({ name }) => name);
  const drinks = /Guinness|Jameson|Temple Bar/;
  // Shows that the plain trip does lead to these places, without which their absence below would
  // prove nothing.
  expect(namesFor('').join()).toMatch(drinks);
  for (const who of [
    ', we don’t drink alcohol',
    ', sans alcool',
    '、お酒は飲みません',
    '，我们不喝酒',
  ])
    expect(namesFor(who).join()).not.toMatch(drinks);
  const inPorto = stopsOf(plan('4 days in Porto, halal food')).map(({ name }) => name);
  expect(inPorto.join()).not.toMatch(/tasting/);
});

test.each(['my mother is in a wheelchair', 'mit dem Kinderwagen', 'j’ai mal aux genoux'])(
  'nobody is sent far on foot who says: %s',
  (who) => {
    const days = daysOf(plan(`4 days in Amsterdam from 3 May 2027, ${who}`));
    // Only days that are spent on foot are measured. Where the plan uses other transport, a longer
    // way between two stops is no burden.
    const onFoot = days.filter(({ transportation_mode: mode }) => mode === 'walking');
    const farthest = onFoot.flatMap((day) => {
      const spots = visited(day).map((stop) => ({ lat: +stop.latitude!, lng: +stop.longitude! }));
      // The distance from each stop to the next, where the index after slice(1) points at the stop
      // before. Coordinates come as text, hence the plus signs above.
      return spots.slice(1).map((spot, at) => kilometres(spots[at], spot));
    });
    expect(Math.max(0, ...farthest)).toBeLessThan(0.7);
  },
);

describe('Lisbon with grandpa and a child, and a flight home', () => {
  const wish = 'Lisbon, 4 days, with grandpa who walks slowly and a child of six.';
  // A home in Lisbon itself, for the request that names no destination of the flight. The day
  // still has to end at the airport, although the traveller seems to be at home already.
  const near = { latitude: 38.71, longitude: -9.14 };

  test.each([
    { home: 'We fly home to Chicago on the 20th at 3pm' },
    { home: 'We fly home on the 20th at 3pm', from: near },
    { home: 'Nous rentrons à Chicago le 20, vol à 15h' },
    { home: 'Nous rentrons en avion le 20 à 15h' },
  ])('$home: the last day leads to the airport', ({ home, from }) => {
    const at = '2027-03-20T15:00';
    const result = planTrip({ query: `${wish} ${home}`, focusTags: [], today, near: from });
    if ('refused' in result) throw new Error('refused');
    const last = daysOf(result.planned).at(-1)!;
    expect(last).toMatchObject({
      date: at.slice(0, 10),
      departure_flight_status: { departure: { at, airport: { is_airport: true } } },
      location_for_sleep: { is_airport: true },
    });
    // 750 is 12:30, two and a half hours before the flight at 15:00. Visits that end later would
    // leave too little time for the way and the airport.
    expect(Math.max(...visited(last).map(({ visit }) => visit!.to))).toBeLessThanOrEqual(750);
  });

  test('a train home leaves from its station, which the day reaches in time', () => {
    const last = daysOf(plan('Munich, 4 days, our train home leaves on the 20th at 3pm')).at(-1)!;
    const [before, station] = last.destinations.slice(-2);
    // The time at the station ends at 900, the hour of the train. The next line demands that one
    // sets out for it only after the last visit is over, so the two don't overlap.
    expect(station).toMatchObject({ is_train_station: true, visit: { to: 900 } });
    expect(station.visit!.leave).toBeGreaterThanOrEqual(before.visit!.to);
  });

  test('Belém is seen on one day, without long waits', () => {
    const days = daysOf(plan(wish));
    const inBelem = (stop: PlannedStop) => /Belém|Jerónimos/.test(stop.name!);
    expect(days.filter(({ destinations }) => destinations.some(inBelem))).toHaveLength(1);
    const times = [...days[0].details!.matchAll(/<strong>(\d\d:\d\d)–(\d\d:\d\d)/g)];
    // The gap before the last block is left out by the slice. The others may be an hour at most,
    // and the way between two stops is part of that hour.
    const waits = times.slice(1, -1).map(([, from], at) => clock(from) - clock(times[at][2]));
    expect(Math.max(...waits)).toBeLessThanOrEqual(60);
  });
});
