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
  const isWanted = !!notice && (!notice.seen || getNotices().focusRequestedAt !== null);
  const tripId = notice && !isTripCheckDismissed(notice.id) ? notice.tripId : null;
  const { state } = shownTripCheck;
  if (state.notice !== notice || state.isWanted !== isWanted || state.tripId !== tripId)
    shownTripCheck.replaceState({ notice, isWanted, tripId });
}

/** Keeps the Voice tab informed. Answers what ends it. */
export function tellTripCheck(): () => void {
  const stop = [subscribeToNotices(look), subscribeToReadiness(look)];
  look();
  return () => stop.forEach((end) => end());
}

/** It was brought into view. */
export function tripCheckSeen(): void {
  clearNoticeFocus();
  void markNoticesSeen();
}
