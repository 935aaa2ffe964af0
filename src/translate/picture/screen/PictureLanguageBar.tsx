/*
 * Shows both languages with a swap button, and opens a picker for the side that is pressed. The
 * chosen pair isn't kept here: it comes in as languages, and a change goes out through onChoose as
 * a whole pair.
 */
import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { LanguagePicker } from '@/languages/picker/LanguagePicker';
import { photoNote } from '@/languages/picker/photoNote';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import { LanguageBar } from '@/translate/lines/LanguageBar';

import { pictureTexts } from './pictureTexts';
import type { PictureLanguages } from './usePictureLanguages';

type Side = keyof PictureLanguages;
type Props = { languages: PictureLanguages; onChoose: (languages: PictureLanguages) => void };

/** From which language to which: the next photo, and the one on the screen. */
export function PictureLanguageBar({ languages, onChoose }: Props) {
  const t = useTexts(pictureTexts);
  // One value for both pickers, so no more than one of them is visible; null closes both.
  const [open, setOpen] = useState<Side | null>(null);
  // Subscribed to here so that the notes beside the source languages follow the state of the
  // reading packs.
  const packs = useStore(paddleOcrModels);
  const sideOf = (side: Side) => ({
    language: languages[side],
    label: t(`picture_translate.${side}_language`),
    onPress: () => setOpen(side),
  });
  const swap = () => onChoose({ source: languages.target, target: languages.source });
  return (
    <>
      <LanguageBar sides={[sideOf('source'), sideOf('target')]} onSwap={swap} />
      {(['source', 'target'] as const).map((side) => (
        <LanguagePicker
          key={side}
          visible={open === side}
          title={t(`picture_translate.${side}_language`)}
          selected={languages[side]}
          noteFor={side === 'source' ? (code) => photoNote(code, packs) : undefined}
          onSelect={(code) => {
            // Picking the language of the other side swaps the two, so that a pick doesn't make
            // them equal. With zh to en, picking en as the source gives en to zh. Picking zh again
            // calls nothing.
            const isOther = code === languages[side === 'source' ? 'target' : 'source'];
            if (isOther) swap();
            else if (code !== languages[side]) onChoose({ ...languages, [side]: code });
          }}
          onClose={() => setOpen(null)}
        />
      ))}
    </>
  );
}
