import type { VoiceCommandType } from '@/records/voiceCommand';
import { AUDIO_COMMANDS } from './commandTable';
import others from './keywordsAlone.json';
import { plainRequest } from './plainRequest';

const alone = (words: string) => plainRequest(words).text.replaceAll('?', '').trim();

const inOtherLanguages: Partial<Record<VoiceCommandType, string[]>> = others;
const commands = AUDIO_COMMANDS.map(({ command, keywords }) => ({
  command,
  words: new Set([...keywords, ...(inOtherLanguages[command] ?? [])].map(alone)),
}));

/** The commands that a request is nothing but a keyword of, such as "Dining". */
export function commandsNamed(request: string): VoiceCommandType[] {
  const said = alone(request);
  return commands.filter(({ words }) => words.has(said)).map(({ command }) => command);
}
