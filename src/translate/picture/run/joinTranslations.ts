import type { PhotoTextLayout, TranslatedTextBlock } from '../../kept/pictureResult.types';

/** The translations as one text, with what else belongs below them. */
export const joinTranslations = (
  blocks: TranslatedTextBlock[],
  layout: PhotoTextLayout | undefined,
  ...more: string[]
): string =>
  [...blocks.map(({ translatedText }) => translatedText), ...more].join(
    layout === 'paragraphs' ? '\n\n' : '\n',
  );
