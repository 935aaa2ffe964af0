import {
  clearNoticeFocus,
  getLatestNotice,
  getNotices,
  isTripCheckDismissed,
  markNoticesSeen,
  subscribeToNotices,
} from '../ready/readinessNotices';
import { getReadiness, subscribeToReadiness } from '../ready/tripReadiness';
import { shownTripCheck } from './shownTripCheck';

/** A trip that was deleted or has ended needs no check. */
function look(): void {
  const latest = getLatestNotice();
  const { loaded, trips } = getReadiness();
  const isShown = latest && (!loaded || trips.some(({ id }) => id === latest.tripId));
  const notice = isShown ? latest : null;
  const isNew = !!notice && !notice.seen;
  const isWanted = !!notice && getNotices().focusRequestedAt !== null;
  const tripId = notice && !isTripCheckDismissed(notice.id) ? notice.tripId : null;
  const next = { notice, isNew, isWanted, tripId };
  const { state } = shownTripCheck;
  const fields = Object.keys(next) as (keyof typeof next)[];
  if (fields.some((field) => next[field] !== state[field])) shownTripCheck.replaceState(next);
}

/** Keeps the Voice tab informed. Answers what ends it. */
export function tellTripCheck(): () => void {
  const stop = [subscribeToNotices(look), subscribeToReadiness(look)];
  look();
  return () => stop.forEach((end) => end());
}

/** The traveller knows of it. */
export function tripCheckSeen(): void {
  clearNoticeFocus();
  void markNoticesSeen();
}
