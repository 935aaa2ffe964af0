import { getCurrentLocale } from '@/core/texts/texts';

import { formatManualCode, type JoinPayload } from '../../protocol/joinPayload';
import { groupTranslationService as group } from '../../service/groupTranslationService';

/** On the way back to the guide, only a code that names another Wi-Fi brings a phone further. */
function isInside(payload: JoinPayload): boolean {
  const { role, session, connectionState: state, hotspotSsid } = group.getState();
  if (role !== 'traveler' || !session) return false;
  if (formatManualCode(session) !== formatManualCode(payload)) return false;
  const isOnItsWay = state === 'connecting' || state === 'reconnecting';
  return state === 'connected' || (isOnItsWay && (payload.ssid ?? hotspotSsid) === hotspotSsid);
}

/**
 * Whoever has only left the screen finds the group as it was, with what waits to be sent. A phone may
 * also hand over the link with which it starts the app twice.
 */
export function enterGroup(payload: JoinPayload, nickname?: string | null): void {
  if (!isInside(payload)) group.joinGroup(payload, getCurrentLocale(), nickname);
}
