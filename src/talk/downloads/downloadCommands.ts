import type { CommandArgs, VoiceCommandType } from '@/records/voiceCommand';
import {
  getDownloadCenterSnapshot,
  initDownloadCenter,
  type DownloadCenterItem,
} from '@/saving/center/downloadCenter';
import { openNotifications } from '@/saving/center/openNotifications';

import type {
  CommandContext,
  CommandResult,
  VoiceDownloadCommand,
  VoiceDownloadStatusItem,
  VoiceDownloadTarget,
} from '../commands/command.types';
import { handleDownloadAssistant } from './assistantCommand';
import { downloadCommandTexts } from './downloadCommandTexts';
import { accepted } from './downloadResults';
import { handleDownloadTripOffline } from './tripCommand';

export { saveSelectedTripForVoice, saveTripForVoice } from './saveTripForVoice';

const DOWNLOAD_COMMANDS: readonly VoiceCommandType[] = [
  'DownloadTripOffline',
  'DownloadAssistant',
  'ShowDownloads',
] satisfies VoiceDownloadCommand[];

export const isDownloadCommand = (command: string): command is VoiceDownloadCommand =>
  DOWNLOAD_COMMANDS.some((one) => one === command);

/** Whether the list itself was asked for, not only how things stand. */
const wantsDownloadsPage = (args: CommandArgs): boolean =>
  String(args.open_page ?? args.openPage)
    .trim()
    .toLowerCase() === 'true';

function targetOf(item: DownloadCenterItem): VoiceDownloadTarget | null {
  const { kind, model, tripId, tripType, userId, name, dayCount } = item;
  if (kind === 'assistant' && model) return { kind, model };
  if (kind !== 'trip' || !tripId || !tripType) return null;
  return { kind, tripId: String(tripId), tripType, userId: String(userId ?? ''), name, dayCount };
}

function statusItemOf(item: DownloadCenterItem): VoiceDownloadStatusItem[] {
  const { id, status, progress = 0, bytesDone, bytesTotal } = item;
  const target = targetOf(item);
  const isUnderWay =
    status === 'running' || status === 'stopped' || status === 'paused' || status === 'failed';
  return target && isUnderWay ? [{ id, target, status, progress, bytesDone, bytesTotal }] : [];
}

async function handleShowDownloads(
  args: CommandArgs,
  context: CommandContext,
): Promise<CommandResult> {
  const command = 'ShowDownloads';
  if (wantsDownloadsPage(args)) {
    openNotifications();
    const download = { command, verdict: 'opened' } as const;
    return { success: true, command, navigatedTo: '/notifications', download };
  }
  await initDownloadCenter();
  const all = getDownloadCenterSnapshot().items;
  const items = all.flatMap(statusItemOf);
  if (items.length) return accepted({ command, verdict: 'status', items }, context);
  // A trip that has only changed is saved all the same.
  const next = all.find(({ kind, status }) => kind === 'trip' && status === 'missing');
  return accepted({ command, verdict: 'nothing', nextTripName: next?.name || undefined }, context);
}

/** Does what was asked about downloads, and answers without waiting for their end. */
export function runDownloadCommand(
  command: VoiceDownloadCommand,
  args: CommandArgs,
  context: CommandContext,
): Promise<CommandResult> {
  if (command === 'DownloadTripOffline') return handleDownloadTripOffline(args, context);
  return command === 'DownloadAssistant'
    ? handleDownloadAssistant(args, context)
    : handleShowDownloads(args, context);
}

/** Without a network only the look at the downloads is left. */
export const runDownloadCommandOffline = async (
  command: VoiceDownloadCommand,
  args: CommandArgs,
  context: CommandContext,
): Promise<CommandResult> =>
  command === 'ShowDownloads'
    ? handleShowDownloads(args, context)
    : {
        success: false,
        command,
        error: downloadCommandTexts.t('common.voice_cmd_download_needs_connection'),
        errorKind: 'offline',
      };
