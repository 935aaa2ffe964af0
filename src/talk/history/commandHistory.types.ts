import type { CommandMatch } from '@/records/voiceCommand';

import type { HelpLinks, VoiceFailureKind } from '../commands/command.types';

/** The sentence that a request is answered with. */
export interface CommandReply {
  text: string;
  /** `label` is a part of `text` that opens `href`. */
  link?: { label: string; href: string; params?: Record<string, string> };
  /** The text is the answer itself, and is spoken. */
  spoken?: true;
  /** How the request was understood. */
  note?: string;
  help?: HelpLinks;
  /** Numbers for the case that something is wrong. */
  whomToCall?: string;
}

/** One turn of the conversation. It stays as it was written. */
export interface CommandHistoryEntry {
  /** The time in milliseconds, as text. */
  id: string;
  timestamp: number;
  /** As said or typed. */
  text: string;
  /** "Error" when the failure came before any command was known. */
  command: string;
  success: boolean;
  /** A spoken answer: it can be copied, shared and heard again. */
  answer?: string;
  matchResult?: CommandMatch;
  reply?: CommandReply;
  errorKind?: VoiceFailureKind;
  needsLogin?: true;
  /** One on this phone could have answered. */
  needsAssistant?: true;
}
