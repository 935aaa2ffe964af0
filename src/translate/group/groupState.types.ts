type GroupConnectionState =
  'idle' | 'connecting' | 'connected' | 'reconnecting' | 'ended' | 'error';

type GroupErrorCode =
  'server_start_failed' | 'invalid_code' | 'send_failed' | 'unauthorized' | 'group_full';

/** The group that this phone is in, with all that others need to join it. */
export interface GroupSession {
  hostLanguage: string;
  name?: string;
  ip: string;
  port: number;
  secret: string;
  /** The host's hotspot. Only the host's own phone knows them. */
  ssid?: string;
  password?: string;
}

export interface GroupMessage {
  /** Names the message within its group, also when the host started again in between. */
  id: string;
  sequence: number;
  originalText: string;
  /** Empty while it waits. The original where no translation was needed or possible. */
  translatedText: string;
  sourceLanguage: string;
  targetLanguage: string;
  translationState: 'pending' | 'streaming' | 'done' | 'unavailable';
  /** By the host's clock. */
  sentAt: number;
  /** 0 is the host. */
  senderId: number;
  senderName?: string;
  isMine: boolean;
}

/** What this phone has written and the host hasn't passed on yet. */
export interface OutgoingGroupMessage {
  id: string;
  text: string;
  /**
   * What was heard is checked before it goes. What is sent waits as long as the host is away. What
   * can't arrive any more is still there to be read.
   */
  state: 'verifying' | 'sending' | 'failed';
}

export interface SpeechUnavailableNotice {
  language: string;
  handsFree: boolean;
  at: number;
  /** Why the model of the language didn't start. */
  error?: string;
  /** The language isn't the reason, but this, which can be shown as it is. */
  message?: string;
  /** The microphone isn't allowed: only the phone's settings may help. */
  isRefused?: boolean;
}

export interface GroupTranslationState {
  isActive: boolean;
  role: 'host' | 'traveler' | null;
  connectionState: GroupConnectionState;
  /** The host hasn't answered for a while: the group may have ended. */
  isOutOfReach: boolean;
  session: GroupSession | null;
  /** Without the host. */
  participantCount: number;
  /** Read, heard and spoken on this phone. */
  myLanguage: string;
  /** 0 on the host, -1 until the host has let this phone in. */
  myClientId: number;
  messages: GroupMessage[];
  outgoing: OutgoingGroupMessage[];
  turnState: 'idle' | 'listening' | 'sending';
  autoListening: boolean;
  partialText: string;
  myName: string | null;
  modelMissing: boolean;
  /** The host's address in its network couldn't be read, and is guessed. */
  ipUnverified: boolean;
  /** How joining the host's hotspot goes: "joining", then what the phone answered. */
  hotspotJoin: string | null;
  hotspotSsid: string | null;
  ttsMuted: boolean;
  /** Something wasn't spoken because the phone is silenced. */
  silentBlocked: boolean;
  error: GroupErrorCode | null;
  speechUnavailable: SpeechUnavailableNotice | null;
  missedTurnAt: number | null;
}
