import { useEffect } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import type { DayItinerary } from '@/records/trip';

import { FloatingFoot } from '../frame/FloatingFoot';
import type { BlockProps } from '../frame/tripPage.types';
import type { DayPage } from './day.types';
import { type DayDot, dayDots } from './dayDots';
import { dayTexts } from './dayTexts';

const SHOW_MS = 200;
const HIDE_MS = 300;
const SLIDE = 100;
const SIZES = { small: 4, normal: 6, current: 8 };
/** Beside larger letters, the steps leave the room to the words between them. */
const LARGEST_WITH_TITLES = 1.25;

function Dot({ day, size }: DayDot) {
  const { colors } = useColors();
  if (day === null)
    return (
      <Text size="caption" color="textSecondary" style={styles.gap}>
        …
      </Text>
    );
  const backgroundColor = colors[size === 'current' ? 'primary' : 'border'];
  return (
    <View style={[styles.dot, { backgroundColor, width: SIZES[size], height: SIZES[size] }]} />
  );
}

type StepProps = { isNext?: boolean; day: DayItinerary | null; onOpen: DayPage['openDay'] };

function Step({ isNext = false, day, onOpen }: StepProps) {
  const t = useTexts(dayTexts);
  const { colors } = useColors();
  const isTitled = useWindowDimensions().fontScale <= LARGEST_WITH_TITLES;
  const enabled = !!day;
  const ink = enabled ? 'buttonText' : 'textSecondary';
  const title = t(isNext ? 'navigation.next' : 'navigation.previous');
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      aria-disabled={!enabled}
      disabled={!enabled}
      onPress={() => day && onOpen(day)}
      style={({ pressed }) => [
        styles.step,
        { backgroundColor: enabled ? colors.buttonPrimary : colors.inputBackground },
        !enabled && styles.off,
        pressed && { backgroundColor: colors.buttonPrimaryPressed },
      ]}
    >
      {!isNext && <Icon name="chevron-back" size={isTitled ? 16 : 24} color={ink} />}
      {isTitled && (
        <Text tinted={!enabled} size="small" weight="medium" color={ink}>
          {title}
        </Text>
      )}
      {isNext && <Icon name="chevron-forward" size={isTitled ? 16 : 24} color={ink} />}
    </Pressable>
  );
}

/** Steps from day to day, and says where in the trip one is. Makes way for who reads on quietly. */
export function DayNavigationBar({ page, awake = true }: BlockProps<DayPage>) {
  const { index, total, previous, next } = page.place;
  const t = useTexts(dayTexts);
  const { colors } = useColors();
  const still = useReduceMotion();
  // Where nothing moves, nothing comes and goes either.
  const shown = awake || still;
  const presence = useSharedValue(1);
  useEffect(() => {
    const goal = shown ? 1 : 0;
    presence.set(still ? goal : withTiming(goal, { duration: shown ? SHOW_MS : HIDE_MS }));
  }, [presence, shown, still]);
  const fade = useAnimatedStyle(() => ({
    opacity: presence.get(),
    transform: [{ translateY: SLIDE * (1 - presence.get()) }],
  }));
  return (
    <Animated.View
      aria-hidden={!shown}
      importantForAccessibility={shown ? 'auto' : 'no-hide-descendants'}
      style={[styles.place, { pointerEvents: shown ? 'box-none' : 'none' }, fade]}
    >
      <FloatingFoot>
        <View style={[styles.bar, { backgroundColor: colors.cardBackground }]}>
          <Step day={previous} onOpen={page.openDay} />
          <View style={styles.middle}>
            <View style={styles.dots}>
              {dayDots(index, total).map((dot, i) => (
                <Dot key={i} {...dot} />
              ))}
            </View>
            <View style={styles.words}>
              <Text size="caption" color="textSecondary" numberOfLines={1}>
                {t('navigation.day_count', { current: index + 1, total })}
              </Text>
              <Pressable
                accessibilityRole="button"
                accessibilityLabel={t('navigation.back_to_top')}
                hitSlop={12}
                onPress={page.toTop}
                style={styles.top}
              >
                <Icon name="arrow-up" size={12} color="link" />
                <Text size="caption" weight="medium" color="link">
                  {t('navigation.back_to_top')}
                </Text>
              </Pressable>
            </View>
          </View>
          <Step isNext day={next} onOpen={page.openDay} />
        </View>
      </FloatingFoot>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // Its fade reaches up, and lies behind the notices there.
  place: { alignSelf: 'stretch', zIndex: -1 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    width: '100%',
    maxWidth: 480,
    padding: space.s,
    borderRadius: radius.xl,
    boxShadow: '0px 4px 20px rgba(0, 0, 0, 0.18)',
  },
  step: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    minHeight: touch,
    paddingHorizontal: space.m,
    borderRadius: radius.l,
  },
  off: { opacity: 0.45 },
  middle: { flex: 1, alignItems: 'center', gap: 2 },
  dots: { flexDirection: 'row', alignItems: 'center', gap: 5, height: 12 },
  dot: { borderRadius: radius.round },
  gap: { lineHeight: 12 },
  words: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: space.s },
  top: { flexDirection: 'row', alignItems: 'center', gap: 2 },
});
