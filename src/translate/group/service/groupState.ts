/*
 * Holds the state of the phone's one group in a shared store, starting from the values of a phone
 * that is in none. The id starts as the host's; joinGroup puts -1 in its place for a traveller.
 */
import { createStateStore } from '@/core/tools/createStateStore';
import type { GroupTranslationState } from '../groupState.types';
import { HOST_SENDER_ID } from '../protocol/limits';

export const INITIAL_GROUP_STATE: GroupTranslationState = {
  isActive: false,
  role: null,
  connectionState: 'idle',
  isOutOfReach: false,
  session: null,
  participantCount: 0,
  myLanguage: 'en',
  myClientId: HOST_SENDER_ID,
  messages: [],
  outgoing: [],
  turnState: 'idle',
  autoListening: false,
  partialText: '',
  myName: null,
  modelMissing: false,
  ipUnverified: false,
  hotspotJoin: null,
  hotspotSsid: null,
  ttsMuted: false,
  silentBlocked: false,
  error: null,
  speechUnavailable: null,
  missedTurnAt: null,
};

export const groupState = createStateStore(INITIAL_GROUP_STATE, { name: 'GroupTranslation' });
