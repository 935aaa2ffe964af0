import { assistantName } from '@/assistant/assistantModels';
import type { NetworkState } from '@/platform/network/network.types';

import { downloadCenterTexts } from '../center/downloadCenterTexts';
import { REMINDED_DAYS_BEFORE } from '../reminders/planReminders';
import { followEndedDownloads } from './followEndedDownloads';
import { offlineTripOf, somethingMissing, type ReadinessGaps } from './readinessGaps';
import { reminderCopy } from './reminderCopy';
import type { SyncPorts } from './syncPorts';

export const TICK_INTERVAL_MS = 15 * 60_000;

const { t } = downloadCenterTexts;

const isOnWifi = ({ online, wifi }: NetworkState): boolean => online && wifi;

/** `force` asks the backend, however lately that was done. */
interface Wish {
  force: boolean;
}

/** Sees to it that the phone says in time what the next trip lacks. */
export function createReadinessSync(ports: SyncPorts) {
  const { session, readiness, reminders, assistant } = ports;
  let isRunning = false;
  /** What it asks for changes the same list. */
  let isListing = false;
  /** What happened under a tick is seen to by one more. */
  let wanted: Wish | null = null;
  /** The trips as the last tick has told of them. */
  let told = '';
  /** Its download was asked for before its list was there. */
  let asked: number | null = null;

  const tripsNow = (): string =>
    JSON.stringify(readiness.trips().map(({ id, fromDate, offline }) => [id, fromDate, offline]));

  function startReminderDownload(tripId: number): 'unknown' | 'saved' | 'started' {
    const trip = readiness.trips().find(({ id }) => id === tripId);
    if (!trip) return 'unknown';
    if (trip.offline === 'saved') return 'saved';
    void ports.downloads.save({ trip: offlineTripOf(trip, session.userId()) });
    return 'started';
  }

  async function armReminders(gaps: ReadinessGaps): Promise<void> {
    const { trip = null, tripMissing, tripStale } = gaps;
    const target = somethingMissing(gaps) ? trip : null;
    await reminders.arm(target, (milestone) => reminderCopy(milestone, gaps), {
      channelName: t('downloadCenter.reminders_title'),
      downloadAction:
        tripMissing || tripStale ? t('downloadCenter.reminder_action_download') : undefined,
    });
  }

  async function startWaitingAssistant(): Promise<void> {
    const queued = await assistant.startQueued();
    if (queued.outcome !== 'no_space') return;
    const { model, bytesNeeded, bytesFree } = queued;
    const space = { bytesNeeded, bytesFree: bytesFree ?? undefined };
    const failure = { of: 'assistant', name: assistantName(model), kind: 'storage' } as const;
    // Nothing has begun that could be listed.
    void ports.report({ ...failure, ...space }, { isListed: false });
  }

  async function look(force: boolean): Promise<void> {
    const userId = session.userId();
    const isHere = () => session.userId() === userId;
    await ports.startCenter();
    isListing = true;
    await readiness.refresh({ userId, force }).finally(() => (isListing = false));
    if (!isHere()) return;
    if (asked !== null && userId !== null) {
      startReminderDownload(asked);
      asked = null;
    }
    told = tripsNow();
    const trips = readiness.trips();
    const [trip] = trips;
    const gaps = await ports.gaps(trip);
    // Nobody is reminded of the trip that they are on, but of the one after it.
    const ahead = trip?.active ? await ports.gaps(trips.find(({ active }) => !active)) : gaps;
    // The newest check is shown: for whoever comes from a reminder, that of its trip.
    const isReminded = ahead !== gaps && Number(ahead.trip?.daysUntil) <= REMINDED_DAYS_BEFORE;
    for (const check of isReminded ? [gaps, ahead] : [gaps]) {
      // Nobody hears of the trips of somebody else.
      if (check.trip && isHere())
        await ports.postNotice({ ...check.trip, somethingMissing: somethingMissing(check) });
    }
    if (!isHere()) return;
    await armReminders(ahead);
    await startWaitingAssistant();
    const onTheSide = [trip && assistant.startFor(trip.fromDate), ports.lookForSpeechPacks()];
    void Promise.allSettled(onTheSide);
  }

  /** One look at the next trip, and one more when it was asked for meanwhile. */
  async function tick({ force }: Wish = { force: false }): Promise<void> {
    wanted = { force: force || !!wanted?.force };
    if (isRunning) return;
    isRunning = true;
    for (let now: Wish | null = wanted; now; now = wanted) {
      wanted = null;
      await look(now.force).catch((error) => console.warn('[TripReadiness] tick failed:', error));
    }
    isRunning = false;
  }

  return {
    tick,

    /** For the press on a reminder's button. */
    download(tripId: number): void {
      if (startReminderDownload(tripId) === 'unknown') asked = tripId;
    },

    /** Answers what ends it. */
    start(): () => void {
      let userId = session.userId();
      const stop = [
        session.onChange(() => {
          if (session.userId() === userId) return;
          userId = session.userId();
          void tick({ force: true });
        }),
        ports.appState.onChange((active) => void (active && tick())),
        ports.clock.every(TICK_INTERVAL_MS, () => void tick()),
        ports.network.onChange(
          (now, before) => void (!isOnWifi(before) && isOnWifi(now) && tick()),
        ),
        reminders.onSwitch(() => void tick()),
        ports.onTripChanged(() => void tick({ force: true })),
        ports.onNewTrip(() => void tick({ force: true })),
        // The backend names each trip in the traveller's language.
        ports.onLocaleChange(() => void tick({ force: true })),
        // A trip that was deleted or moved, or whose copy was removed.
        readiness.onChange(() => void (!isListing && tripsNow() !== told && tick())),
        followEndedDownloads(ports, () => void tick()),
      ];
      void tick({ force: true });
      return () => stop.forEach((end) => end());
    },
  };
}
