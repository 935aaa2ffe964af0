/*
 * Turns the data of a notification into navigation, for a pressed inbox entry as well as for a
 * push. Both find a route and hand it to `open`, which leaves marks for the coming screen before
 * it pushes the route. A push can also lead to a web page, or to the inbox when the app has no
 * screen for its route.
 */
import { getApiUrl } from '../client/env';
import { hasScreen } from '../ui/hasScreen';
import { openLink } from '../ui/links';
import { router } from '../ui/router';

import type { NotificationPayload } from './notificationPayload';
import { inboxRoute, pushRoute } from './notificationRoutes';
import {
  pendingAnimationTrip,
  pendingCheckInSheet,
  pendingCommentsScroll,
  pendingStyledMapPickerTrip,
} from './pendingMarks';

function leaveMarks(data: NotificationPayload, route: string): void {
  if (data.screen === 'destination' && data.share_token)
    pendingCommentsScroll.set(String(data.share_token));
  // A missing or non-numeric id becomes NaN, which ends the function at the next check just as 0
  // does.
  const trip = Number(data.user_trip_preference_id);
  if (!route.startsWith('/user-trip/') || data.screen !== 'user_trip' || !trip) return;
  if (data.open_checkin) pendingCheckInSheet.set(trip);
  if (!data.open_map_picker) return;
  pendingStyledMapPickerTrip.set(trip);
  pendingAnimationTrip.set(trip);
}

function open(data: NotificationPayload, route: string): boolean {
  // Checked before any mark is set, since a mark for a screen that does not open would wait there
  // for a later visit.
  if (!hasScreen(route)) return false;
  leaveMarks(data, route);
  router.push(route);
  return true;
}

/** What a press on an entry of the inbox does, or null when there is nothing to open. */
export function openerOf(data: NotificationPayload | null | undefined): (() => void) | null {
  const route = data?.screen ? inboxRoute(data) : null;
  return data && route && hasScreen(route) ? () => void open(data, route) : null;
}

export function openFromPush(data: NotificationPayload, userId?: number): void {
  if (!data.screen) return;
  if (data.screen === 'admin_invalid_destinations')
    return void openLink(getApiUrl('/admin/invalid_destinations'));
  const route = pushRoute(data, userId);
  if (!route) return console.warn('[push] unhandled notification:', data.screen);
  // What this version has no screen for can be read in the inbox.
  if (!open(data, route)) router.push('/notifications');
}
