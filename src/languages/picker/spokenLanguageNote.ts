import { offlineVoiceQuality } from '@/hearing/capability/offlineVoiceQuality';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';

import type { LanguageNote } from './offlineNote';

const NOTES = {
  good: null,
  rough: { icon: 'info', key: 'speechOffline.note_voice_rough' },
  none: { icon: 'wifi', key: 'speechOffline.note_voice_online_only' },
} as const;

/** How well a language is heard without a network, for who is about to speak it. */
export function spokenLanguageNote(code: string): LanguageNote | undefined {
  const note = NOTES[offlineVoiceQuality(code)];
  return note ? { icon: note.icon, text: speechOfflineTexts.t(note.key) } : undefined;
}
