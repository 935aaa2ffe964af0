import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { chosenState } from '@/core/ui/chosenState';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';

import type { TileState } from './tileState';
import { tileTexts } from './tileTexts';

interface Props {
  name: string;
  state: TileState;
  picture?: string | null;
  /** Stands where there is no picture yet. */
  sign: ReactNode;
  isRound?: boolean;
  isSelected?: boolean;
  /** Nothing more can be painted this month. */
  isSpent?: boolean;
  /** In points; else a third of the row, or half of it in large letters. */
  width?: number;
  onPress: () => void;
  /** Opens the picture over the whole screen. */
  onView?: () => void;
}

/** Beyond that, a third has no room for the longest word of a name. */
const LARGE = 1.1;

const WHITE = { lightColor: '#FFFFFF', darkColor: '#FFFFFF' };

/** One style: its picture, or the way to one. */
export function PaintingTile(props: Props) {
  const { name, state, isRound = false, isSelected = false, isSpent = false, width } = props;
  const t = useTexts(tileTexts, commonTexts);
  const { colors } = useColors();
  const share = useWindowDimensions().fontScale > LARGE ? '48%' : '31%';
  const isReady = state === 'ready';
  const hint = isReady ? null : t(`styled_image.tile_${state}`);
  return (
    <View style={width === undefined ? { width: share } : { minWidth: width }}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={[name, hint].filter(Boolean).join(', ')}
        {...chosenState(isReady ? isSelected : undefined)}
        aria-busy={state === 'busy'}
        aria-disabled={state === 'busy'}
        disabled={state === 'busy'}
        onPress={props.onPress}
        style={({ pressed }) => [styles.press, pressed && styles.pressed]}
      >
        <View
          style={[
            styles.face,
            isRound ? styles.round : styles.upright,
            { backgroundColor: colors.backgroundTertiary, borderColor: 'transparent' },
            isSelected && { borderColor: colors.primary },
          ]}
        >
          <Face {...props} />
        </View>
        <Text
          size="caption"
          weight="medium"
          align="center"
          numberOfLines={2}
          color={isReady ? 'text' : 'textSecondary'}
          style={isSpent && state === 'open' && styles.spent}
        >
          {name}
        </Text>
      </Pressable>
      {isSelected && (
        <View style={[styles.mark, styles.check, { backgroundColor: colors.primary }]}>
          <Icon name="check" size={16} color="buttonText" strokeWidth={3} />
        </View>
      )}
      {isReady && props.onView && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('styled_image.view', { name })}
          hitSlop={8}
          onPress={props.onView}
          style={[styles.mark, styles.view]}
        >
          <Icon name="expand" size={16} tint="#FFFFFF" />
        </Pressable>
      )}
    </View>
  );
}

function Face({ state, picture, sign, isSpent = false }: Props) {
  const t = useTexts(tileTexts, commonTexts);
  const { user } = useAuth();
  if (state === 'open')
    return (
      <View style={[styles.words, isSpent && styles.spent]}>
        {sign}
        <Text size="caption" weight="bold" color={isSpent ? 'textSecondary' : 'link'} tinted>
          {t('styled_image.tile_open')}
        </Text>
      </View>
    );
  if (state === 'failed')
    return (
      <View style={styles.words}>
        <Icon name="error" size={28} color="error" />
        <Text size="caption" align="center" color="link" tinted>
          {t('styled_image.tile_failed')}
        </Text>
      </View>
    );
  return (
    <>
      {picture ? (
        <Picture uri={picture} alt="" style={StyleSheet.absoluteFill} />
      ) : (
        <View style={[styles.words, state === 'locked' && styles.spent]}>{sign}</View>
      )}
      {state === 'busy' && (
        <View style={[styles.words, styles.veil]}>
          <ActivityIndicator color="#FFFFFF" />
          <Text size="caption" align="center" {...WHITE}>
            {t('styled_image.tile_busy')}
          </Text>
        </View>
      )}
      {state === 'locked' && (
        <View style={[styles.lock, styles.veil]}>
          <Icon name="lock" size={14} tint="#FFFFFF" />
          {canSignInToLiftLimits(user) && (
            <Text size="caption" numberOfLines={1} {...WHITE}>
              {t('common.sign_in')}
            </Text>
          )}
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  press: { gap: space.xs },
  pressed: { opacity: 0.7 },
  face: { overflow: 'hidden', borderWidth: 3 },
  upright: { aspectRatio: 3 / 4, borderRadius: radius.m },
  round: { aspectRatio: 1, borderRadius: radius.round },
  words: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.xs, padding: 4 },
  veil: { backgroundColor: 'rgba(0, 0, 0, 0.55)' },
  lock: {
    position: 'absolute',
    bottom: 0,
    start: 0,
    end: 0,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: space.xs,
    padding: 6,
  },
  spent: { opacity: 0.5 },
  mark: {
    position: 'absolute',
    top: -4,
    width: 28,
    height: 28,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  check: { start: -4 },
  view: { top: 6, end: 6, backgroundColor: 'rgba(0, 0, 0, 0.55)' },
});
