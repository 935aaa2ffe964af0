/*
 * Works out what an answer about downloads shows, without drawing it. Two things go in: the reply
 * as it was first given, and a view of how the download stands now. `isFollowed` tells which of
 * them leads: a followed row takes its buttons and link from the state, any other from the
 * verdict.
 */
import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { downloadCenterTexts } from '@/saving/center/downloadCenterTexts';

import type { VoiceDownloadView } from '../commands/command.types';
import type { VoiceDownloadRowAction } from '../downloads/voiceDownloads';
import { isFollowed, type VoiceDownloadRow } from '../downloads/voiceDownloadViews';
import {
  describeVoiceDownload,
  describeVoiceDownloadState,
  percentOf,
  voiceDownloadName,
  type VoiceDownloadText,
} from '../replies/downloadReply';

/** What can be pressed below an answer about downloads. */
export type VoiceDownloadAction =
  VoiceDownloadRowAction | 'downloads' | 'manage' | 'get_dessa' | 'get_nuvi';

interface Progress {
  name: string;
  percent: number;
}

/**
 * `items` and `buttons` are empty lists when there is nothing to show, while `running` and `link`
 * are left undefined.
 */
export interface DownloadBubble {
  sentence: VoiceDownloadText;
  look: 'plain' | 'error' | 'done';
  /** Of the one download that runs, and what it is at. */
  running?: Progress & { stage: string };
  /** How several downloads stand. */
  items: (Progress & { isDone: boolean })[];
  /** The likeliest first. */
  buttons: VoiceDownloadAction[];
  /** Leads to the downloads; the name of its text. */
  link?: 'open_downloads' | 'downloads_link';
}

/**
 * Stands in for a missing view, so that the functions below can read a state in any case.
 */
const IDLE: VoiceDownloadView = { state: 'idle' };

/**
 * Amounts come first, as in "420 MB of 1000 MB". Without a total, or with a total of 0, the stage
 * is named instead, and a stage that has no text gives an empty string.
 */
function stageOf({ bytesDone = 0, bytesTotal, stage }: VoiceDownloadView): string {
  const { t, rows } = downloadCenterTexts;
  if (bytesTotal)
    return t('downloadCenter.assistant_progress', {
      done: formatDownloadBytes(bytesDone),
      total: formatDownloadBytes(bytesTotal),
    });
  // A missing stage makes the key end in `undefined`; the check of `rows` catches that too.
  const key = `downloadCenter.stage_${stage}`;
  return Object.hasOwn(rows, key) ? t(key as keyof typeof rows) : '';
}

function sentenceOf(row: VoiceDownloadRow, view: VoiceDownloadView): VoiceDownloadText {
  const { reply } = row;
  // The first answer is told again with the progress of now: resumed at 10% and now at 42%, it
  // says 42%. The reply's own progress serves only while the view has none.
  if (view.state === 'running')
    return describeVoiceDownload({ ...reply, progress: view.progress ?? reply.progress });
  return isFollowed(row) ? describeVoiceDownloadState(reply, view) : describeVoiceDownload(reply);
}

/** What one can do about it. */
function waysOn(
  row: VoiceDownloadRow,
  { state, errorKind }: VoiceDownloadView,
): Partial<Pick<DownloadBubble, 'buttons' | 'link'>> {
  // Followed rows return within the first block, so their verdict has no say in the buttons.
  const { verdict, offerModel } = row.reply;
  if (isFollowed(row)) {
    if (state === 'done') return {};
    if (state === 'failed') return { buttons: ['try_again', 'downloads'] };
    // An error kind means that something went wrong, so one tries again; without it the download
    // was merely halted and can resume.
    if (state === 'stopped' || state === 'paused')
      return { buttons: [errorKind ? 'try_again' : 'resume', 'downloads'] };
    // What remains is idle or running, where there is nothing to press but the way to the
    // downloads.
    return { link: 'downloads_link' };
  }
  if (verdict === 'status' || verdict === 'nothing') return { link: 'open_downloads' };
  // A smaller step is offered if the reply names a model: `dessa` gives `get_dessa`.
  if (verdict === 'no_space')
    return { buttons: [offerModel ? `get_${offerModel}` : 'try_again', 'downloads'] };
  if (verdict === 'ask_wifi') return { buttons: ['on_wifi', 'download_now'] };
  return verdict === 'already_ready' ? { buttons: ['manage'] } : {};
}

/** Everything that the answer to a request about downloads shows, as they stand now. */
export function downloadBubble(row: VoiceDownloadRow, view = IDLE): DownloadBubble {
  const { target, verdict } = row.reply;
  const { state, errorKind, progress, items = [] } = view;
  const followed = isFollowed(row);
  // A paused download doesn't count as broken even with an error kind. It keeps the plain look,
  // though its button says `try_again`.
  const isBroken = followed && (state === 'failed' || (state === 'stopped' && !!errorKind));
  const isDone = followed && state === 'done';
  // The empty `buttons` must stand before the spread, which replaces it when there are ways on. An
  // item that is done shows 100, whatever progress it last reported.
  return {
    sentence: sentenceOf(row, view),
    look: isBroken || verdict === 'no_space' ? 'error' : isDone ? 'done' : 'plain',
    running:
      followed && state === 'running'
        ? { name: voiceDownloadName(target), percent: percentOf(progress), stage: stageOf(view) }
        : undefined,
    items: items.map(({ item, view: now }) => ({
      name: voiceDownloadName(item.target),
      percent: now.state === 'done' ? 100 : percentOf(now.progress),
      isDone: now.state === 'done',
    })),
    buttons: [],
    ...waysOn(row, view),
  };
}
