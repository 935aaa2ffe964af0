export interface JoinFrame {
  type: 'join';
  v: 1;
  secret: string;
  afterSequence: number;
  name?: string;
  /** The same with each join: whoever comes back is nobody new. */
  phone?: string;
}

export interface WelcomeFrame {
  type: 'welcome';
  hostLanguage: string;
  /** The group's. */
  name?: string;
  lastSequence: number;
  participantCount: number;
  clientId: number;
  /** Another one says that the guide has started again, and that messages are numbered anew. */
  run?: string;
}

export interface MessageFrame {
  type: 'message';
  sequence: number;
  body: string;
  sourceLanguage: string;
  sentAt: number;
  senderId: number;
  senderName?: string;
}

/** Why a guide's phone doesn't let somebody in. */
export type RefusalCode = 'unauthorized' | 'group_full';

export type GroupFrame =
  | JoinFrame
  | WelcomeFrame
  | MessageFrame
  | { type: 'set_name'; name: string }
  | { type: 'say'; body: string; sourceLanguage: string }
  | { type: 'participant_count'; count: number }
  | { type: 'session_ended' }
  | { type: 'ping' }
  | { type: 'pong' }
  | { type: 'error'; code: RefusalCode | 'bad_request' };
