import { replaceNotices } from '@/core/push/armedNotices';
import { series } from '@/core/tools/series';
import { notices } from '@/platform/notices/notices';
import type { ReadinessTrip } from '../ready/tripReadiness';

import { planReminders, type ReminderMilestone } from './planReminders';
import { areRemindersEnabled } from './remindersSwitch';

/** What the data of each kind of notice carry as their `type`. */
export const READINESS_NOTICE = 'trip_readiness';
export const FAILURE_NOTICE = 'download_failed';
export const DOWNLOAD_BUTTON = 'download_trip';

const CHANNEL = 'trip-readiness';
const FAILURES = 'downloads';
const BUTTONS = 'trip-readiness-download';

/** Always the same, so that one that is armed anew takes the place of the one before. */
const IDS: Record<ReminderMilestone, string> = {
  '3d': 'trip-readiness:3d',
  '1d': 'trip-readiness:1d',
};

interface Options {
  /** Travellers see it in the phone's settings. */
  channelName: string;
  /** The title of a button that saves the trip. */
  downloadAction?: string;
}

type ArmOutcome = 'cleared' | 'no-permission' | 'unchanged' | 'armed';

const inTurn = series();
/** What this run of the app has armed. The phone forgets what waits when it is made to end the app. */
let armed = '';

const isReminder = (id: string) => Object.values(IDS).includes(id);

/** Arms what is still to come for this trip, in place of all that was armed. Never asks for leave. */
export const armReadinessReminders = (
  trip: Pick<ReadinessTrip, 'id' | 'fromDate'> | null,
  wordsFor: (milestone: ReminderMilestone) => { title: string; body: string },
  { channelName, downloadAction }: Options,
): Promise<ArmOutcome> =>
  inTurn(async () => {
    const plans = trip && (await areRemindersEnabled()) ? planReminders(trip.fromDate) : [];
    const isAllowed = plans.length > 0 && (await notices.allowed());
    if (!trip || !isAllowed) {
      armed = '';
      await Promise.allSettled(Object.values(IDS).map(notices.cancel));
      return plans.length ? 'no-permission' : 'cleared';
    }
    const reminders = plans.map(({ milestone, fireAt }) => ({
      id: IDS[milestone],
      ...wordsFor(milestone),
      // By `ringsAt` the phone's notices are cleared of what is over.
      data: { type: READINESS_NOTICE, tripId: trip.id, milestone, ringsAt: fireAt.getTime() },
      channel: CHANNEL,
      at: fireAt.getTime(),
      ...(downloadAction && { buttons: BUTTONS }),
    }));
    const wanted = JSON.stringify([reminders, downloadAction]);
    if (wanted === armed) return 'unchanged';
    armed = '';
    await notices.channel(CHANNEL, { name: channelName });
    if (downloadAction)
      await notices.buttons(BUTTONS, [{ id: DOWNLOAD_BUTTON, title: downloadAction }]);
    if (await replaceNotices(isReminder, reminders)) armed = wanted;
    return 'armed';
  });

/** For a download that ended while the app was not in front. Answers whether the phone shows it. */
export async function postDownloadFailedNotification(
  words: { title: string; body: string },
  channelName: string,
): Promise<boolean> {
  try {
    if (!(await notices.allowed())) return false;
    await notices.channel(FAILURES, { name: channelName });
    const data = { type: FAILURE_NOTICE };
    await notices.schedule({
      id: `${FAILURES}:${words.title}`,
      ...words,
      data,
      channel: FAILURES,
    });
    return true;
  } catch (error) {
    console.warn('[TripReadiness] could not tell of a failed download:', error);
    return false;
  }
}
