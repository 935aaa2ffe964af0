/*
 * Plays whole days of saved trips against the running alarms: trips are saved, changed and
 * removed, the clock is moved, and the notice board shows what waits, what has rung and where a
 * press leads. One followToday runs from the first test on, and the trip with id 7, the clock and
 * the waiting notices pass from test to test. The order therefore matters, and a test that adds
 * other trips has to remove them at its end.
 */
import { router } from 'expo-router';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { offlineDataOwner } from '@/core/session/offlineDataOwner';
import { session } from '@/core/session/session';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { positionTask } from '@/platform/location/positionTask';
import { deliverPosition } from '@/platform/location/positionTask.node';
import { setNetwork } from '@/platform/network/network.node';
import { noticeBoard } from '@/platform/notices/noticeBoard';
import { notices } from '@/platform/notices/notices';
import type { NoticePress } from '@/platform/notices/notices.types';
import type { DayItinerary } from '@/records/trip';
import { tripCache } from '@/trips/copies/tripCache';
import { addOwnPlace } from '@/trips/edits/changeStops';
import { flushPlaceQueue } from '@/trips/edits/placeSync';
import { dateAfter, localToday } from '@/trips/facts/tripDates';
import { daySchedule } from '@/trips/timing/daySchedule';
import { loadOfflineDayPlan } from '@/trips/timing/loadOfflineDayPlan';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import { alarmSettings } from './alarms/alarmSettings';
import { createDayAlarms } from './alarms/createDayAlarms';
import { departureAlerts } from './departures/departureAlerts';
import { departureStopsOf } from './departures/departureStops';
import { endAll, followToday, REARM_INTERVAL_MS } from './followToday';
import { armPortAlarms, cancelAllPortAlarms } from './port/portAlarms';
import { buildPortAlarms } from './port/portTimes';

const trip = { id: 7, type: 'user_trip' } as const;
/**
 * Each place lies 0.01 degrees of latitude, about 1.1 km, north of the one with the id before it:
 * place 1 at 38.71, place 3 at 38.73. Later tests put the traveller at such a place by these
 * numbers.
 */
const day = (ids: number[]): DayItinerary => ({
  id: 70,
  day_index: 1,
  editable: true,
  transportation_mode: 'walking',
  destinations: ids.map((id) => ({
    id,
    trip_day_destination_id: id,
    name: `Place ${id}`,
    latitude: 38.7 + id / 100,
    longitude: -9.1,
  })),
});
/**
 * Saves the same one-day trip again, so a new from_date moves it and other ids replace its stops.
 */
const save = (from_date: string, ids = [1, 2, 3]) =>
  tripCache.saveTrip({ ...trip, from_date, no_of_days: 1 }, [day(ids)]);

/**
 * Notices that are scheduled and have not rung yet, in the board's order. Comparisons that mix
 * several trips sort them first.
 */
const waiting = () => noticeBoard.waiting().map(({ id }) => id);
/** Until everything that follows a change is done. */
async function rest(ms = 2000): Promise<void> {
  await clock.advance(ms);
  // Work that follows a change may start more work once its promise is settled. Each round without
  // time lets another link of that chain run.
  for (let i = 0; i < 50; i++) await clock.advance(0);
}

/**
 * Replaced when a later test restarts the following, so that the end of the file stops the one
 * that runs then.
 */
let stop: () => void;
afterAll(async () => {
  stop();
  for (const id of waiting()) await notices.cancel(id);
});
beforeAll(async () => {
  setTimeZone('UTC');
  // Tomorrow at six in the morning.
  const six = Date.parse(`${dateAfter(localToday(), 1)}T06:00Z`);
  // The clock has to move before the trip is saved, as localToday follows it. At six the day's
  // departures are all still ahead.
  await clock.advance(six - clock.now());
  await save(localToday());
  stop = followToday();
  await rest();
});

test('each alarm is armed once, and anew after the day has changed', async () => {
  const before = waiting();
  // An alarm id names the trip, the day and the stop. The first place of the day has none, as
  // nobody has to leave for it.
  expect(before).toEqual(['7:1:2:depart', '7:1:3:depart']);
  // Arming again after the interval must neither double an alarm nor drop one.
  await rest(REARM_INTERVAL_MS);
  expect(waiting()).toEqual(before);

  await tripCache.patchDay(trip, 1, { destinations: day([1, 3]).destinations });
  await rest();
  expect(waiting()).toEqual(['7:1:3:depart']);
  await save(localToday());
  await rest();
  expect(waiting()).toEqual(before);
});

test('what the traveller changes rings as it is listed', async () => {
  const alarms = createDayAlarms({ tripId: trip.id, date: localToday(), isToday: true });
  const stopWatching = alarms.watch();
  await rest();
  const { store, actions } = alarms;
  const [first, second] = store.getState().alarms;
  // Undefined when no such alarm waits, so a removed one cannot pass for one that rings.
  const ringsAt = (id: string) => noticeBoard.waiting().find((notice) => notice.id === id)?.at;

  // Two quick presses: neither undoes the other.
  await Promise.all([actions.move(second, second.fireAtMinutes + 10), actions.remove(first)]);
  expect(waiting()).toEqual([second.id]);
  expect(ringsAt(second.id)).toBe(second.fireAt + 10 * 60_000);
  // A removed alarm is offered again as a candidate, which is how it is added back below.
  expect(store.getState().candidates).toMatchObject([{ alarmId: first.id, name: 'Place 2' }]);

  await actions.setEnabled(false);
  // Switching the day off silences it but keeps the list, so the moved alarm is still there when
  // it is switched on again.
  expect([waiting(), store.getState().alarms.length]).toEqual([[], 1]);
  await actions.setEnabled(true);
  await actions.add(store.getState().candidates[0], first.suggestedMinutes);
  await actions.restore(store.getState().alarms[1]);
  // The one added by hand stays manual even at its suggested time, while restore makes the moved
  // one automatic again and gives it back its first time.
  expect(store.getState().alarms.map(({ source }) => source)).toEqual(['manual', 'auto']);
  expect([ringsAt(first.id), ringsAt(second.id)]).toEqual([first.fireAt, second.fireAt]);

  // Without permission nothing is left waiting. The same call arms both alarms once the permission
  // is back.
  noticeBoard.allow(false);
  await actions.setAutoEnabled(true);
  expect(waiting()).toEqual([]);
  noticeBoard.allow(true);
  await actions.setAutoEnabled(true);
  expect(waiting()).toEqual([first.id, second.id]);
  stopWatching();
});

test('a stop that was added offline rings once, also at a time set by hand, when it is sent', async () => {
  session.store.setState({ token: '1', user: { id: 1 } });
  setNetwork({ connected: false, reachable: false });
  const own = { ...trip, id: 13, userId: 1 };
  const shown = { trip: own, day: { ...day([61, 62]), id: 130 } };
  await tripCache.saveTrip({ ...own, from_date: localToday(), no_of_days: 1 }, [shown.day]);
  // Matches the stop by the start of its key, so it is found both under the key it has offline and
  // under the one the backend gives it.
  const ofCafe = () => noticeBoard.waiting().filter(({ id }) => id.startsWith('13:1:c'));
  // Halfway between places 61 and 62, which lie at 39.31 and 39.32.
  const cafe = { name: 'Café', icon_key: 'cafe', latitude: 39.315, longitude: -9.1 };
  await addOwnPlace(shown, { place: { ...cafe, source: 'pin' }, position: 1 });
  await rest();
  expect(ofCafe()).toHaveLength(1);
  const [{ id, at }] = ofCafe();
  // 1200 minutes is 20:00. The time is set under the offline id, so it has to follow the stop to
  // its new key.
  await alarmSettings.edit(own.id, 1, () => [{ id, minutes: 1200 }]);
  await rest(REARM_INTERVAL_MS);
  const [{ at: chosen }] = ofCafe();
  expect(chosen).toBeGreaterThan(at!);

  // The stop as the backend answers it, with c:9 as its lasting key.
  const made = { ...cafe, id: null, stop_kind: 'custom', stop_key: 'c:9', custom_place_id: 9 };
  const [first, last] = shown.day.destinations!;
  const destinations = [first, { ...made, trip_day_destination_id: 5 }, last];
  const answer = { ...shown.day, destinations, custom_place: made, trip_day_destination_id: 5 };
  scriptBackend({ 'POST /user_day_itineraries/130/stops': [201, answer] });
  setNetwork({ connected: true, reachable: true });
  await flushPlaceQueue({ force: true });
  await rest();
  // One alarm only, under the new key and still at the chosen time. A second one would mean that
  // the offline id was left behind.
  expect(ofCafe()).toMatchObject([{ id: '13:1:c9:depart', at: chosen }]);
  await tripCache.removeTrip(own);
  session.store.setState({ token: null, user: null });
  await rest();
});

test('every trip of one’s own rings, also if nobody looks at the phone for days, and nobody else’s', async () => {
  const own = waiting();
  const days = [1, 2, 3, 4].map((index) => ({
    ...day([index * 10, index * 10 + 1]),
    day_index: index,
  }));
  // The same days, but not editable, which marks them as somebody else's trip. None of its alarms
  // may appear.
  const lent = days.map((one) => ({ ...one, editable: false }));
  const dates = { from_date: localToday(), no_of_days: 4 };
  const [friends, strangers] = [8, 9].map((id) => ({ ...trip, ...dates, id }));
  await tripCache.saveTrip(friends, days);
  await tripCache.saveTrip(strangers, lent);
  await rest();
  // Each day has two places and so one departure, to the second: 8:1:11:depart, 8:2:21:depart and
  // so on. All four days are armed at once.
  const ofDays = [1, 2, 3, 4].map((index) => `8:${index}:${index}1:depart`);
  expect(waiting().sort()).toEqual([...own, ...ofDays].sort());

  const alarms = createDayAlarms({ tripId: 8, date: localToday(), isToday: true });
  const stopWatching = alarms.watch();
  await rest();
  await alarms.actions.setAutoEnabled(false);
  // Switching off the automatic alarms silences all days of this trip, and leaves those of the
  // other trip alone.
  expect([alarms.store.getState().enabled, waiting()]).toEqual([false, own]);
  await alarms.actions.setEnabled(true);
  expect(alarms.store.getState().enabled).toBe(true);
  // Switching on the day that is shown brings back that day only, not the three after it.
  expect(waiting().sort()).toEqual([...own, '8:1:11:depart'].sort());
  stopWatching();
  await tripCache.removeTrip(friends);
  await tripCache.removeTrip(strangers);
  await rest();
  expect(waiting()).toEqual(own);
});

test('a guest who borrows the phone hears nothing of its account, which is called again later', async () => {
  // Hands the phone to a user and answers what waits then. User 1 is the account that owns the
  // offline data, anybody else is anonymous, and guest names who borrows it.
  const hand = async (id: number, owner: { guest?: number }) => {
    const anonymous = id !== 1;
    await offlineDataOwner.set({ id: 1, anonymous: false, ...owner });
    session.store.setState({ token: String(id), user: { id, anonymous } });
    await rest();
    return waiting().sort();
  };
  const dates = { from_date: localToday(), no_of_days: 1 };
  const sea = { agency_departure: { port_times: { 1: { all_aboard: '22:30' } } } };
  const cruise = { ...trip, ...dates, ...sea, id: 10, user_id: 1 };
  const guests = { ...trip, ...dates, id: 11, user_id: 5 };
  await tripCache.saveTrip(cruise, [day([41, 42])]);
  // The guest's day says nothing about being editable, and its alarm is still expected.
  await tripCache.saveTrip(guests, [{ ...day([51, 52]), editable: undefined }]);
  const ofAccount = await hand(1, {});
  expect(ofAccount).toEqual(
    expect.arrayContaining(['10:1:42:depart', '10:1:all_aboard:30', '10:1:all_aboard:90']),
  );
  // The ship leaves earlier than when the trip was saved, as another phone of theirs has heard.
  const aboard = (all_aboard: string) => ({
    agency_departure: { port_times: { 1: { all_aboard } } },
  });
  const call = () => noticeBoard.waiting().find(({ id }) => id === '10:1:all_aboard:30')?.at;
  const planned = call()!;
  await tripCache.patchTrip(cruise, aboard('21:30'));
  await rest();
  // All aboard moves from 22:30 to 21:30, so the call comes exactly one hour, 3,600,000
  // milliseconds, earlier.
  expect(call()).toBe(planned - 3_600_000);
  await tripCache.patchTrip(cruise, { agency_departure: null });
  await rest();
  expect(call()).toBeUndefined();
  // Puts the port time back, or the comparison with ofAccount at the end would fail.
  await tripCache.patchTrip(cruise, sea);
  await rest();

  // Even the trip with id 7 falls silent while the guest has the phone.
  expect(await hand(5, { guest: 5 })).toEqual(['11:1:52:depart']);
  expect(await hand(1, {})).toEqual(ofAccount);
  await tripCache.removeTrip(cruise);
  await tripCache.removeTrip(guests);
  session.store.setState({ token: null, user: null });
  await cancelAllPortAlarms();
  await rest();
});

test('a ringing alarm is shown while the app is open, and a press on it leads the way once', async () => {
  const [{ id, at }] = noticeBoard.waiting();
  const listed = createDayAlarms({ tripId: trip.id, date: localToday(), isToday: true });
  const stopWatching = listed.watch();
  // Goes to the very moment of the first waiting alarm, so that it has rung but no later one has.
  await rest(at! - clock.now());
  expect(noticeBoard.shown()).toMatchObject([{ id, title: expect.stringMatching(/^Leave by/) }]);
  const presses: NoticePress[] = [];
  // Keeps the press as the app received it, to hand over the identical one a second time.
  notices.onPress((press) => presses.push(press));
  noticeBoard.press(id);
  // The phone hands it over again when the app comes back.
  noticeBoard.repeat(presses[0]);
  await rest();
  expect(router.push).toHaveBeenCalledTimes(1);
  expect(router.push).toHaveBeenCalledWith({
    pathname: '/navigation',
    params: expect.objectContaining({ tripId: '7', dayId: '70' }),
  });
  // The alarm that rang has left both the view's list and the waiting notices.
  expect(listed.store.getState().alarms.map((alarm) => alarm.id)).toEqual(waiting());
  stopWatching();
});

test('nobody is called to where they are', async () => {
  const [{ id, at }] = noticeBoard.waiting();
  // This is where place 3 lies, the stop of the one alarm that still waits after the test before.
  const there = { latitude: 38.73, longitude: -9.1, accuracy: 10, timestamp: at! };
  const seen = jest.spyOn(location, 'lastKnown').mockResolvedValue(there);
  // Half a minute before it would ring, the alarm must already be withdrawn.
  await rest(at! - clock.now() - 30_000);
  expect(waiting()).not.toContain(id);
  const listed = createDayAlarms({ tripId: trip.id, date: localToday(), isToday: true });
  const stopWatching = listed.watch();
  await rest(1000);
  expect(listed.store.getState().alarms.map((alarm) => alarm.id)).toEqual(waiting());
  stopWatching();
  // They have gone on before it was time.
  seen.mockRestore();
  // Saving makes the alarms be worked out anew. The moment to ring is still some seconds ahead, so
  // the alarm can come back.
  await save(localToday());
  await rest();
  expect(waiting()).toContain(id);
});

test('nothing rings for a trip that was moved to another week, nor after a sign-out', async () => {
  const today = localToday();
  await save(dateAfter(today, 7)!);
  await rest();
  expect(waiting()).toEqual([]);
  await save(today);
  await rest();
  // The departure to place 2 has passed by now and is not armed again.
  expect(waiting()).toEqual(['7:1:3:depart']);
  const inPort = { port_times: { 2: { all_aboard: '17:30' } } };
  await armPortAlarms(7, buildPortAlarms(7, today, inPort, clock.now()));
  // One departure and two calls for the port. endAll has to clear both kinds.
  expect(waiting()).toHaveLength(3);
  await endAll();
  expect(waiting()).toEqual([]);
});

/** Six o’clock. */
const nextMorning = () => rest(Date.parse(`${dateAfter(localToday(), 1)}T06:00Z`) - clock.now());

test('the time to leave stays until the stop begins, also after the last alarm', async () => {
  await nextMorning();
  await save(localToday());
  const listed = createDayAlarms({ tripId: trip.id, date: localToday(), isToday: true });
  const stopWatching = listed.watch();
  await rest();
  const { alarms, plan } = listed.store.getState();
  // The alarm that has rung and still counts, how many are yet to ring, and whether the day has
  // alarms at all.
  const state = () => {
    const { due, alarms: left, hasAlarms } = listed.store.getState();
    return [due?.alarm.id, left.length, hasAlarms];
  };
  for (const [i, { id, fireAt }] of alarms.entries()) {
    const left = alarms.length - i - 1;
    expect(state()).toEqual([undefined, left + 1, true]);
    await rest(fireAt + 2000 - clock.now());
    expect(state()).toEqual([id, left, true]);
    // The key loses its prefix, so d:2 becomes 2, which the id 7:1:2:depart contains.
    const begins = daySchedule(plan!).find(({ stop: { stopKey } }) =>
      id.includes(stopKey.slice(2)),
    );
    // One minute before the stop begins the call still stands. The 62 seconds after that lead just
    // past the beginning, where it has to be gone.
    await rest(begins!.arrival.at - 60_000 - clock.now());
    expect(state()).toEqual([id, left, true]);
    await rest(62_000);
  }
  // With nothing due and nothing left, the day still counts as one with alarms.
  expect(state()).toEqual([undefined, 0, true]);
  stopWatching();
  await tripCache.removeTrip(trip);
});

test('a call stays through the night, and then leads to the trip instead of the stop', async () => {
  await nextMorning();
  await save(localToday());
  await rest();
  const [{ at }] = noticeBoard.waiting();
  await rest(at! - clock.now());
  // Kept now, because the notice is gone from the board by the time it is pressed.
  const [{ data }] = noticeBoard.shown();
  const midnight = Date.parse(`${dateAfter(localToday(), 1)}T00:00Z`);
  await rest(midnight - clock.now() + REARM_INTERVAL_MS);
  expect(noticeBoard.shown()).not.toEqual([]);
  // The date has already turned, so this leads to six o'clock on the day after, about thirty hours
  // past that midnight.
  await nextMorning();
  expect(noticeBoard.shown()).toEqual([]);
  // It was pressed as the app was started.
  jest.mocked(router.push).mockClear();
  noticeBoard.repeat({ key: 'late', data, button: null });
  await rest();
  // The stop's day is over, so the press opens the trip and not the navigation.
  expect(jest.mocked(router.push).mock.calls).toEqual([['/user-trip/7']]);
  await tripCache.removeTrip(trip);
});

// An opened day is watched by position, a saved trip has its own alarms, and both could call for
// the same departure. Each order of steps must end in a single call, or in none once the day is
// switched off.
describe('whoever has opened the day, and hears when to leave', () => {
  const own = { ...trip, id: 12 };
  const heard: string[] = [];
  const steps = {
    open: async (plan: OfflineDayPlan) => departureAlerts.start(own.id, departureStopsOf(plan)),
    save: () =>
      tripCache.saveTrip({ ...own, from_date: localToday(), no_of_days: 1 }, [day([1, 2])]),
    off: () => alarmSettings.setDayEnabled(own.id, 1, false),
    restart: async () => {
      stop();
      stop = followToday();
    },
    // Stands 0.3 degrees south, about 34.5 km from place 2. That is 52 minutes of travel, so the
    // call comes long before the planned time to leave.
    called: () => walkUntil((plan) => leaveAt(plan) - 50 * 60_000, 0.3),
  };
  const leaveAt = (plan: OfflineDayPlan) => daySchedule(plan)[0].leaveBy.at;
  let today: OfflineDayPlan;

  /** Stands so many degrees from the first stop, and is seen there every minute. */
  async function walkUntil(until: (plan: OfflineDayPlan) => number, away = 0): Promise<void> {
    // Minute by minute rather than in one jump, since the position is only checked when it is
    // delivered and the window to call may be short.
    while (clock.now() < until(today)) {
      await clock.advance(60_000);
      await deliverPosition(38.71 - away, -9.1);
    }
    await rest(0);
  }

  beforeEach(async () => {
    jest.spyOn(location, 'askPermission').mockResolvedValue(true);
    positionTask.define(departureAlerts.check);
    noticeBoard.drawWith(({ title }) => heard.push(title));
    await nextMorning();
    await steps.save();
    // The trip is saved only to load its plan, then removed, so every row begins with an unsaved
    // trip. The new morning and the forgotten settings keep earlier rows from silencing this one.
    today = (await loadOfflineDayPlan({ preferTripId: own.id }))!;
    await tripCache.removeTrip(own);
    await alarmSettings.forget(own.id);
    await rest();
    heard.length = 0;
  });

  test.each<[calls: number, order: (keyof typeof steps)[]]>([
    [1, ['open']],
    [1, ['open', 'save']],
    [1, ['save', 'open']],
    [1, ['open', 'restart', 'save', 'restart']],
    [1, ['open', 'called', 'save']],
    [1, ['open', 'called', 'restart', 'open']],
    [0, ['open', 'off']],
    [0, ['off', 'open']],
    [0, ['open', 'save', 'off']],
    [0, ['open', 'off', 'save', 'restart']],
    [0, ['save', 'off', 'restart', 'open']],
  ])('hears it %d times after %j', async (calls, order) => {
    for (const step of order) {
      await steps[step](today);
      await rest();
    }
    // Once the trip is saved or its alarms are off, no position is followed any more. After a
    // call, opening the day follows it again, as the arrival is still ahead, but without a second
    // call.
    expect(await positionTask.isRunning()).toBe(!order.some((step) => /save|off/.test(step)));
    await walkUntil(leaveAt);
    expect(heard).toHaveLength(calls);
  });

  test('hears it again for a stop that was put off', async () => {
    await steps.open(today);
    await steps.called();
    const later = 3 * 3_600_000;
    // The stops keep their id and date, and only the times move by three hours. The call is
    // remembered with its time to leave, so the new time counts as a new departure.
    const putOff = departureStopsOf(today).map((stop) => ({
      ...stop,
      arrivesAt: stop.arrivesAt + later,
      leavesAt: stop.leavesAt + later,
    }));
    await departureAlerts.start(own.id, putOff);
    await walkUntil((plan) => leaveAt(plan) + later);
    expect(heard).toHaveLength(2);
  });
});
