import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { MapStyle } from '@/records/artStyles';
import { Picture } from '@/platform/pictures/pictures';

import { MAP_STYLE_EMOJIS } from '../styles/styleCatalogue';
import { styleName } from '../styles/styleName';
import type { StyleChoice } from './styleChoices';

interface Props {
  choice: StyleChoice;
  isChosen: boolean;
  isSaving: boolean;
  disabled: boolean;
  onPress: () => void;
}

export function StyleTile({ choice, isChosen, isSaving, disabled, onPress }: Props) {
  const { colors } = useColors();
  const name = styleName(useLocale(), choice.key);
  const emoji = MAP_STYLE_EMOJIS[choice.key as MapStyle] as string | undefined;
  const mark = emoji ? <Text style={styles.emoji}>{emoji}</Text> : <Icon name="map" size={28} />;
  return (
    <Pressable
      accessibilityRole="radio"
      accessibilityLabel={name}
      aria-checked={isChosen}
      aria-busy={isSaving}
      disabled={disabled}
      onPress={onPress}
      style={styles.tile}
      testID={`styled-map-style-switcher-option-${choice.key}`}
    >
      <View
        style={[
          styles.picture,
          {
            backgroundColor: colors.backgroundTertiary,
            borderColor: isChosen ? colors.primary : colors.border,
          },
          isChosen && styles.chosen,
        ]}
      >
        {isSaving ? (
          <ActivityIndicator color={colors.primary} />
        ) : choice.picture ? (
          <Picture uri={choice.picture} alt="" contentFit="cover" style={styles.fill} />
        ) : (
          mark
        )}
      </View>
      <Text
        size="small"
        weight={isChosen ? 'bold' : 'regular'}
        color={isChosen ? 'primary' : 'text'}
        align="center"
        numberOfLines={2}
      >
        {name}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: { minWidth: 96, maxWidth: '100%', gap: space.xs },
  picture: {
    height: 128,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    borderWidth: 1,
    overflow: 'hidden',
  },
  chosen: { borderWidth: 3 },
  fill: { width: '100%', height: '100%' },
  emoji: { fontSize: 32, lineHeight: 40 },
});
