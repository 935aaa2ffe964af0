/*
 * Warns when parts of a photo were skipped or read with doubt, and offers to take it again. The
 * two cases are found separately and together choose one of three texts.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import type { PictureTranslationResult } from '@/translate/kept/pictureResult.types';

import { overlayTexts } from './overlayTexts';

type Props = { result: PictureTranslationResult; onRetake: () => void };

/** Says how far a photo could be read, and how to get a better result. */
export function UnclearTextHint({ result, onRetake }: Props) {
  const t = useTexts(overlayTexts);
  // Skipped texts have a list of their own, while doubtful ones are marked among the translated
  // blocks.
  const skipped = !!result.unclearBlocks?.length;
  const uncertain = result.textBlocks.some((block) => block.uncertain);
  if (!skipped && !uncertain) return null;
  const which = skipped && uncertain ? 'both' : skipped ? 'skipped' : 'uncertain';
  return (
    <Banner kind="warning" icon="info" text={t(`picture_translate.unclear_hint_${which}`)}>
      <Button
        small
        kind="secondary"
        icon="camera"
        title={t('picture_translate.retake_photo')}
        onPress={onRetake}
      />
    </Banner>
  );
}
