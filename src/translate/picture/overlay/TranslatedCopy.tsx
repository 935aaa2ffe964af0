/*
 * Draws the translated photo for the second column and opens the details of a pressed text. The
 * width is measured first, the height follows from it, and the photo is drawn after that. Results
 * without placed texts give nothing at all.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { getLanguageByCode } from '@/core/languages/languageCatalog';
import type { PictureTranslationResult } from '@/translate/kept/pictureResult.types';

import { BlockDetailSheet, type ReadingProps } from './BlockDetailSheet';
import { DrawnPhoto } from './DrawnPhoto';
import { PhotoTag } from './PhotoTag';
import { isPositioned, photoHeight } from './translatedPhoto';
import { useSize } from './useSize';

type Props = ReadingProps & { result: PictureTranslationResult };

/** The photo with its translations, beside the photo as it was taken. */
export const TranslatedCopy = (props: Props) =>
  isPositioned(props.result) && <Copy key={props.result.id} {...props} />;

function Copy({ result, ...reading }: Props) {
  // Kept apart from what is open in the panel beside it, and dropped when the id of the result
  // changes.
  const [opened, setOpened] = useState<number | null>(null);
  const { size, onLayout } = useSize();
  const target = result.targetLanguage;
  // The outer view is there from the first render, as its layout event supplies the width.
  return (
    <View onLayout={onLayout}>
      {!!size?.width && (
        <DrawnPhoto
          uri={result.imageUri}
          photo={result}
          onPressBlock={setOpened}
          style={{ height: photoHeight(result, size.width) }}
        >
          <PhotoTag text={getLanguageByCode(target)?.nativeName ?? target} side="end" />
        </DrawnPhoto>
      )}
      <BlockDetailSheet
        result={result}
        index={opened}
        onClose={() => setOpened(null)}
        {...reading}
      />
    </View>
  );
}
