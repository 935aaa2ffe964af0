/*
 * Picks the note for a language's photo reading from the engine, the pack it needs and whether
 * that pack is on the phone. Obstacles come first: no engine, then an app that can't run the pack.
 * Only then do download and beta matter.
 */
import type { paddleOcrModels } from '@/reading/paddleOcrModels';
import { BETA_PACKS, ocrEngineFor, paddlePackFor } from '@/reading/photoEngines';
import { isPaddleOcrAvailable } from '@/reading/isPaddleOcrAvailable';

import type { LanguageNote } from './offlineNote';
import { photoNoteTexts } from './photoNoteTexts';

type Packs = ReturnType<typeof paddleOcrModels.getState>;

/** Whether photos in a language can be read. Nothing is said where it simply works. */
export function photoNote(language: string, { models }: Packs): LanguageNote | undefined {
  const { t } = photoNoteTexts;
  const engine = ocrEngineFor(language);
  const pack = paddlePackFor(language);
  if (!engine) return { icon: 'eye-off', text: t('picture_translate.lang_note_unsupported') };
  // An engine without a pack has nothing to fetch.
  if (!pack) return undefined;
  if (!isPaddleOcrAvailable())
    return { icon: 'refresh', text: t('picture_translate.lang_note_update') };
  const isHere = models[pack].status === 'ready';
  // Both can apply, giving 'Download needed · Beta'; filter drops the one that doesn't.
  const text = [
    !isHere && t('picture_translate.lang_note_download'),
    BETA_PACKS.includes(pack) && t('picture_translate.lang_note_beta'),
  ]
    .filter(Boolean)
    .join(' · ');
  // An empty string means ready and not beta, so there is nothing to say.
  return text ? { icon: isHere ? 'info' : 'download', text } : undefined;
}
