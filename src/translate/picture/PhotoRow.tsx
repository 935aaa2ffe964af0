import { Pressable, StyleSheet, View } from 'react-native';

import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { PictureTranslationResult } from '../kept/pictureResult.types';
import { LanguageText } from '../lines/LanguageText';
import { HistoryThumbnail } from './overlay/HistoryThumbnail';

type Props = {
  result: PictureTranslationResult;
  /** When it was translated. */
  time?: string;
  onPress: () => void;
};

/** A translated photo in a list: a press shows it again. */
export function PhotoRow({ result, time, onPress }: Props) {
  const { colors } = useColors();
  const { detectedText, translatedText, sourceLanguage, targetLanguage, contentType } = result;
  const flag = getLanguageByCode(targetLanguage)?.flag;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        pressed && { backgroundColor: colors.backgroundTertiary },
      ]}
    >
      <HistoryThumbnail uri={result.imageUri} size={50} />
      <View style={styles.texts}>
        <LanguageText
          size="small"
          color="textSecondary"
          numberOfLines={1}
          language={sourceLanguage}
        >
          {detectedText}
        </LanguageText>
        {/* Without an assistant the photo was only read. */}
        {contentType && (
          <View style={styles.translation}>
            {!!flag && <Text>{flag}</Text>}
            <LanguageText
              weight="medium"
              numberOfLines={1}
              language={targetLanguage}
              style={styles.text}
            >
              {translatedText}
            </LanguageText>
          </View>
        )}
        {!!time && (
          <Text size="caption" color="textSecondary">
            {time}
          </Text>
        )}
      </View>
      <Icon name="chevron-forward" size={18} color="textMuted" />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m },
  texts: { flex: 1, minWidth: 0 },
  translation: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  text: { flex: 1 },
});
