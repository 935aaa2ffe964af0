import type { DownloadErrorKind } from '@/core/downloads/downloadError';
import type { TripKind } from '@/records/trip';
import type { OfflineTrip } from '@/saving/run/offlineRun.types';
import type {
  CommandMatch,
  VoiceCommandType,
  VoiceDestinationOption,
  VoiceTripOption,
} from '@/records/voiceCommand';

/** Who understands a request: the backend, the phone's assistant, or the phone's keywords. */
export type RoutingMode = 'online' | 'offline_ai' | 'offline_keyword';
export type OfflineReason = 'no_network' | 'weak_signal';
export type VoiceFailureKind = 'network' | 'timeout' | 'server' | 'busy' | 'offline';

/** What is known about a request beside its words. */
export interface CommandContext {
  tripId?: string;
  userId?: string;
  /** Of speech, such as "en-US". */
  language?: string;
  conversationSummary?: string;
  offlineReason?: OfflineReason;
  /** Takes the answer so far, again and again while it is written. */
  onAnswerPart?: (textSoFar: string) => void;
  /** Where something may be wrong, whom to call is told before there is an answer. */
  onWhomToCall?: (numbers: string) => void;
  /** Ends what is still being written, once nobody waits for it any more. */
  signal?: AbortSignal;
}

/** An argument that was taken from what was said shortly before. */
export interface ContextResolution {
  slot: 'destination' | 'region';
  value: string;
  /** As the traveller said it ("there"); empty when nothing was said. */
  trigger: string;
  borrowedFrom: { text: string; at: number };
}

/** A request that only made sense after the ones before it, written out. */
export interface ConversationContextResult {
  originalText: string;
  resolvedText: string;
  summary: string;
}

export type VoiceDownloadCommand = Extract<
  VoiceCommandType,
  'DownloadTripOffline' | 'DownloadAssistant' | 'ShowDownloads'
>;

export type VoiceDownloadTarget =
  | {
      kind: 'trip';
      tripId: string;
      tripType: TripKind;
      userId: string;
      name: string;
      dayCount?: number;
    }
  | { kind: 'assistant'; model: 'dessa' | 'nuvi' };

export interface VoiceDownloadStatusItem {
  id: string;
  target: VoiceDownloadTarget;
  status: 'running' | 'stopped' | 'paused' | 'failed';
  /** Percent. */
  progress: number;
  bytesDone?: number;
  bytesTotal?: number;
}

/** What a spoken wish about downloads has led to. */
export interface VoiceDownloadVerdict {
  command: VoiceDownloadCommand;
  verdict:
    | 'started'
    | 'updating'
    | 'running'
    | 'resumed'
    | 'already_saved'
    | 'already_ready'
    | 'ask_wifi'
    | 'queued_wifi'
    | 'no_space'
    | 'status'
    | 'nothing'
    | 'opened';
  target?: VoiceDownloadTarget;
  /** Percent. */
  progress?: number;
  bytesNeeded?: number;
  bytesFree?: number;
  /** The smaller assistant, where only it has room. */
  offerModel?: 'dessa';
  items?: VoiceDownloadStatusItem[];
  /** A trip that could be saved, when nothing is being downloaded. */
  nextTripName?: string;
}

/** How a download that was asked for by voice stands now. */
export interface VoiceDownloadView {
  state: 'idle' | 'running' | 'stopped' | 'paused' | 'failed' | 'done' | 'cancelled';
  progress?: number;
  stage?: string;
  bytesDone?: number;
  bytesTotal?: number;
  errorKind?: DownloadErrorKind;
  error?: string;
  bytesNeeded?: number;
  bytesFree?: number;
  /** It stopped because the app was closed. */
  interrupted?: boolean;
  /** Of a row that tells how several downloads stand. */
  items?: { item: VoiceDownloadStatusItem; view: VoiceDownloadView }[];
}

/** Where one can go on from an answer, such as the numbers to call. */
export interface HelpLinks {
  /** Somebody calls for help: the countries whose numbers they may need, the likeliest first. */
  call?: string[];
  /** The page of the trip that the answer is about. */
  trip?: string;
  /** That trip, when it has to be saved first. */
  save?: OfflineTrip;
  /** Who or what helps, as it was said: "the British embassy". */
  place?: string;
}

/** What carrying out a request has come to. Handlers never throw: a failure is a result too. */
export interface CommandResult {
  /** A question back, to choose among several, counts as success. */
  success: boolean;
  command: VoiceCommandType;
  error?: string;
  errorKind?: VoiceFailureKind;
  needsLogin?: boolean;
  signInReason?: string;
  /** One on this phone could do it, also now. */
  needsAssistant?: true;
  navigatedTo?: string;
  navigationParams?: Record<string, string>;
  /** To show and to speak. */
  responseText?: string;
  /** The answer only says that nobody knows one. */
  isUnknown?: true;
  help?: HelpLinks;
  /** Numbers for the case that something is wrong. */
  whomToCall?: string;
  needsSelection?: boolean;
  tripOptions?: VoiceTripOption[];
  /** What to open of the chosen trip. */
  _destinationTemplate?: string;
  /** The chosen trip is to be saved, not opened. */
  _downloadTrip?: boolean;
  destinationOptions?: VoiceDestinationOption[];
  _autoPlayAudioGuide?: boolean;
  _directions?: boolean;
  _selectedDestination?: VoiceDestinationOption;
  planQuery?: string;
  download?: VoiceDownloadVerdict;
  tripName?: string;
  /** The day that was opened, where the traveller has named it otherwise than by its number. */
  openedDay?: string;
  matchResult?: CommandMatch;
  routingMode?: RoutingMode;
  offlineReason?: OfflineReason;
  contextResolution?: ContextResolution;
  conversationContext?: ConversationContextResult;
}
