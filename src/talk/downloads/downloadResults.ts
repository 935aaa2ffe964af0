import { writtenIn } from '@/core/texts/texts';

import type {
  CommandContext,
  CommandResult,
  VoiceDownloadVerdict,
} from '../commands/command.types';
import { describeVoiceDownload, voiceDownloadErrorText } from '../replies/downloadReply';

/** Reports what was done, or why nothing had to be. */
export const accepted = (
  download: VoiceDownloadVerdict,
  { language }: CommandContext,
): CommandResult => ({
  success: true,
  command: download.command,
  download,
  responseText: writtenIn(language, () => describeVoiceDownload(download).text),
});

export const refused = (download: VoiceDownloadVerdict): CommandResult => ({
  success: false,
  command: download.command,
  download,
  error: voiceDownloadErrorText(download),
});
