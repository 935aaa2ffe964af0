import { useEffect, useState } from 'react';

import { pictureLanguages } from '@/core/languages/translationLanguages';
import { session } from '@/core/session/session';
import type { LocaleCode } from '@/core/texts/locales';
import { useLocale } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { firstLanguages, languageAround } from '@/translate/lines/firstLanguages';

import type { PictureTranslationState } from '../pictureState.types';
import { pictureTranslationService } from '../run/pictureTranslationService';

/** Of the text in the photo, and of its translation. */
export interface PictureLanguages {
  source: string;
  target: string;
}

type Told = { source?: string; target: string };
type Shown = Pick<PictureTranslationState, 'isProcessing' | 'result' | 'runLanguages'>;

const ofResult = ({ result }: Shown): Told | undefined =>
  result ? { source: result.sourceLanguage, target: result.targetLanguage } : undefined;

/** What was read in no language of its own leaves the chosen one. */
const follow = (chosen: PictureLanguages, { source, target }: Told): PictureLanguages => ({
  source: source && source !== 'auto' ? source : chosen.source,
  target,
});

function first(locale: LocaleCode, around?: string | null): PictureLanguages {
  const { own, other } = firstLanguages(locale);
  return { source: around ?? other, target: own };
}

/** The chosen languages. They become those of each photo that is read or opened. */
export function usePictureLanguages(state: PictureTranslationState) {
  const { runLanguages: run, result } = state;
  const [onShow] = useState(() => (state.isProcessing ? run : ofResult(state)));
  const locale = useLocale();
  const [chosen, setLanguages] = useState(() => (onShow ? follow(first(locale), onShow) : null));
  const [around, setAround] = useState<string | null>(null);
  // Until something is chosen, they follow the language of the app.
  const languages = chosen ?? first(locale, around);
  const [followed, setFollowed] = useState({ run, id: result?.id });
  if (run !== followed.run || result?.id !== followed.id) {
    const told = run !== followed.run ? run : ofResult(state);
    setFollowed({ run, id: result?.id });
    if (told) setLanguages(follow(languages, told));
  }

  useEffect(() => {
    if (onShow) return;
    return whileCurrent((isHere) => {
      void (async () => {
        await session.restored();
        const pair = await pictureLanguages.load();
        if (!isHere()) return;
        if (pair) return setLanguages({ source: pair.sourceLang, target: pair.targetLang });
        const found = await languageAround().catch(() => null);
        if (isHere()) setAround(found);
      })();
    });
  }, [onShow]);

  return {
    languages,
    /** Also for the photo on the screen, which is translated again. */
    choose(chosen: PictureLanguages): void {
      setLanguages(chosen);
      void pictureLanguages.save(chosen.source, chosen.target);
      pictureTranslationService
        .retranslate(chosen.target, chosen.source)
        .catch((error) => console.warn('[PictureTranslate] Re-translation failed:', error));
    },
  };
}
