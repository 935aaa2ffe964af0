/*
 * Words what a download request has led to, and how that download stands later.
 * `describeVoiceDownload` picks a sentence by verdict, while `describeVoiceDownloadState` picks by
 * the current state and falls back to the verdict for states without words of their own. Both give
 * the text with an optional bold part and detail. The bold part gets the same capital as the text,
 * so that it can be found there.
 */
import { assistantName, MODEL_CONFIGS } from '@/assistant/assistantModels';
import { describeDownloadError, formatDownloadBytes } from '@/core/downloads/downloadTexts';
import type { TextParameters } from '@/core/texts/texts';
import { namedTrip } from '@/saving/namedTrip';
import { saveTexts } from '@/saving/saveTexts';

import type {
  VoiceDownloadStatusItem,
  VoiceDownloadTarget,
  VoiceDownloadVerdict,
  VoiceDownloadView,
} from '../commands/command.types';
import { downloadReplyTexts } from './downloadReplyTexts';
import { replyTexts } from './replyTexts';

export interface VoiceDownloadText {
  text: string;
  /** A part of the text, or all of it, in bold. */
  emphasis?: string;
  /** Why it failed, or what to do about it. */
  detail?: string;
}

type Key = keyof typeof downloadReplyTexts.rows;
const { t } = downloadReplyTexts;

/**
 * Rounds and keeps the result between 0 and 100: 41.6 gives 42 and 120 gives 100. `|| 0` catches
 * NaN, which would pass through `Math.min` and `Math.max`.
 */
export const percentOf = (progress = 0): number =>
  Math.min(100, Math.max(0, Math.round(progress) || 0));

/** By itself, as in a list. */
export function voiceDownloadName(target?: VoiceDownloadTarget): string {
  if (!target) return '';
  if (target.kind === 'assistant') return assistantName(target.model);
  return target.name.trim() || saveTexts.t('offlineDownload.this_trip');
}

/**
 * Inside a sentence a trip goes through `namedTrip`, which sets “Kyoto” in quotes in English. An
 * assistant keeps its bare name.
 */
const nameInSentence = (target?: VoiceDownloadTarget): string =>
  target?.kind === 'trip' ? namedTrip(target.name) : voiceDownloadName(target);

/**
 * A first character without a capital form, such as a quotation mark, stays as it is, and an empty
 * text stays empty.
 */
const capital = (text: string): string => text.charAt(0).toLocaleUpperCase() + text.slice(1);

/** "this trip" may stand at the beginning. */
function sentence(key: Key, parameters: TextParameters, emphasis?: string): VoiceDownloadText {
  const text = capital(t(key, parameters));
  if (!emphasis) return { text };
  // When the name opens the sentence, `capital` has changed it in the text: “this trip” no longer
  // occurs in “This trip is already saved for offline.”, so the bold part needs the capital too.
  return { text, emphasis: text.includes(emphasis) ? emphasis : capital(emphasis) };
}

/**
 * All of the text is bold, so both fields get the same capital.
 */
const alert = (text: string, detail?: string): VoiceDownloadText => ({
  text: capital(text),
  emphasis: capital(text),
  ...(detail && { detail }),
});

/**
 * Skips missing sentences and puts a space between the others, except after a full-width stop,
 * exclamation or question mark.
 */
const joined = (...sentences: (string | undefined)[]): string =>
  sentences
    .filter((one): one is string => !!one)
    .reduce((all, one) => (!all || /[。！？]$/.test(all) ? all + one : `${all} ${one}`), '');

function statusOf({
  target,
  status,
  progress,
  bytesDone = 0,
  bytesTotal,
}: VoiceDownloadStatusItem) {
  const parameters = { name: nameInSentence(target), percent: percentOf(progress) };
  if (status === 'stopped') return t('audio_reply.download_stopped', parameters);
  if (status === 'paused') return t('audio_reply.download_paused', parameters);
  if (status === 'failed') return t('audio_reply.downloads_failed', parameters);
  // Any status not handled above reads as running. Amounts are given only for an assistant whose
  // total is known and not 0; otherwise the percentage has to do.
  if (target.kind === 'trip' || !bytesTotal)
    return t('audio_reply.downloads_running_trip', parameters);
  return t('audio_reply.downloads_running_assistant', {
    ...parameters,
    done: formatDownloadBytes(bytesDone),
    total: formatDownloadBytes(bytesTotal),
  });
}

function spaceDetail(name: string, { offerModel, bytesNeeded, bytesFree }: VoiceDownloadVerdict) {
  // The offer needs all three values for its sentence. `bytesFree` is compared with undefined
  // because 0 bytes free is a real answer, while 0 for `bytesNeeded` counts as unknown.
  if (!offerModel || !bytesNeeded || bytesFree === undefined)
    return describeDownloadError({ kind: 'storage', bytesNeeded, bytesFree });
  return t('audio_reply.download_no_space_offer', {
    name,
    needed: formatDownloadBytes(bytesNeeded),
    free: formatDownloadBytes(bytesFree),
    other: assistantName(offerModel),
  });
}

/** What a request about downloads has led to, at the moment of its answer. */
export function describeVoiceDownload(verdict: VoiceDownloadVerdict): VoiceDownloadText {
  const { target, items = [], nextTripName } = verdict;
  const name = nameInSentence(target);
  // Only assistants have a size to show here; for a trip or no target it stays empty.
  const size = target?.kind === 'assistant' ? MODEL_CONFIGS[target.model].downloadSizeDisplay : '';
  const percent = percentOf(verdict.progress);
  switch (verdict.verdict) {
    case 'started':
      return target?.kind === 'trip'
        ? sentence('audio_reply.download_trip_started', { name }, name)
        : sentence('audio_reply.download_assistant_started', { name, size }, name);
    case 'updating':
      return sentence('audio_reply.download_trip_updating', { name }, name);
    case 'running':
      return sentence('audio_reply.download_running', { name, percent }, name);
    case 'resumed':
      return sentence('audio_reply.download_resumed', { name, percent }, name);
    case 'already_saved':
      return sentence('audio_reply.download_trip_saved', { name }, name);
    case 'already_ready':
      return sentence('audio_reply.download_assistant_ready', { name }, name);
    case 'ask_wifi':
      return sentence('audio_reply.download_ask_wifi', { name, size });
    case 'queued_wifi':
      return sentence('audio_reply.download_queued_wifi', { name });
    case 'no_space':
      return alert(t('audio_reply.download_no_space', { name }), spaceDetail(name, verdict));
    case 'status':
      // Each item is a sentence of its own and gets its own capital. No items give an empty text.
      return { text: joined(...items.map((item) => capital(statusOf(item)))) };
    case 'nothing':
      return nextTripName
        ? sentence('audio_reply.downloads_nothing_next_trip', { name: namedTrip(nextTripName) })
        : sentence('audio_reply.downloads_nothing', {});
    case 'opened':
      return sentence(
        'audio_reply.downloads_opened',
        { downloads: downloadsLabel() },
        downloadsLabel(),
      );
    default:
      return { text: replyTexts.t('audio_reply.done') };
  }
}

/** How the download stands now. */
export function describeVoiceDownloadState(
  verdict: VoiceDownloadVerdict,
  view: VoiceDownloadView,
): VoiceDownloadText {
  const isTrip = verdict.target?.kind === 'trip';
  const name = nameInSentence(verdict.target);
  const percent = percentOf(view.progress);
  // A function, so that the error is worded only in the states that show it. The view's
  // `errorKind` and `error` go in under the names `kind` and `message`.
  const reason = () =>
    describeDownloadError({ ...view, kind: view.errorKind, message: view.error });
  switch (view.state) {
    case 'done': {
      // The closing word is looked up on its own and then put into the sentence, which lets
      // exactly that word be bold.
      const saved = t('audio_reply.download_saved');
      const ready = t('audio_reply.download_ready');
      return isTrip
        ? sentence('audio_reply.download_trip_done', { name, saved }, saved)
        : sentence('audio_reply.download_assistant_done', { name, ready }, ready);
    }
    case 'stopped':
      // A stop without an `errorKind` has no detail, whereas `failed` asks for a reason in any
      // case.
      return alert(
        t('audio_reply.download_stopped', { name, percent }),
        view.errorKind && reason(),
      );
    case 'paused':
      return sentence('audio_reply.download_paused', { name, percent }, name);
    case 'failed':
      return alert(
        t(isTrip ? 'audio_reply.download_trip_failed' : 'audio_reply.download_assistant_failed', {
          name,
        }),
        reason(),
      );
    case 'cancelled':
      return sentence('audio_reply.download_cancelled', { name }, name);
    default:
      // Other states, such as `running`, repeat the first answer. Its percentage comes from the
      // verdict, not from `view`.
      return describeVoiceDownload(verdict);
  }
}

/** The same in one text, for a result that speaks of a failure. */
export function voiceDownloadErrorText(verdict: VoiceDownloadVerdict): string {
  const { text, detail } = describeVoiceDownload(verdict);
  return joined(text, detail);
}

/**
 * Looked up at each call, so it follows the locale. The command replies use it as link words and
 * need it to match the text of `opened`.
 */
export const downloadsLabel = (): string => t('audio_reply.downloads_link');
