import type { CommandResult, VoiceDownloadVerdict } from '../commands/command.types';
import { describeVoiceDownload, voiceDownloadErrorText } from '../replies/downloadReply';

/** Reports what was done, or why nothing had to be. */
export const accepted = (download: VoiceDownloadVerdict): CommandResult => ({
  success: true,
  command: download.command,
  download,
  responseText: describeVoiceDownload(download).text,
});

export const refused = (download: VoiceDownloadVerdict): CommandResult => ({
  success: false,
  command: download.command,
  download,
  error: voiceDownloadErrorText(download),
});
