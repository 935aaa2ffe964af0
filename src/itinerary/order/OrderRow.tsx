/*
 * Shows a stop in a list that can be reordered, with a handle at its end for dragging.
 * `useRowDrag` supplies the gesture, the style that places the row and the step for moving without
 * a drag. The row reports its height upwards at each layout, and a move goes out through `onMove`.
 */
import type { ComponentProps, RefObject } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, touch } from '@/core/ui/scale';
import { sliderProps } from '@/core/ui/sliderProps';
import { useColors } from '@/core/ui/useColors';
import type { Room } from '@/trips/facts/roomToMove';

import { StopRouteRow } from '../StopRouteRow';
import { orderTexts } from './orderTexts';
import { useRowDrag } from './useRowDrag';

/**
 * `end` is taken out because the handle goes there.
 */
type Props = Omit<ComponentProps<typeof StopRouteRow>, 'end'> & {
  /** Its place in the order. */
  at: number;
  /** How many stops have a number. */
  count: number;
  /**
   * Handed on to `useRowDrag`, as `scroll` and `onMove` are.
   */
  slots: readonly number[];
  /** Without one the stop keeps its place. */
  room: Room | null;
  scroll: RefObject<ScrollView | null>;
  onMove: (to: number) => void;
  onHeight: (height: number) => void;
};

/** A stop with a handle by which it is moved. */
export function OrderRow({ at, count, slots, room, scroll, onMove, onHeight, ...row }: Props) {
  const t = useTexts(orderTexts);
  const { colors } = useColors();
  // Called even without a room, as hooks must run in the same order at each render. Its `row` is
  // renamed, since that name already holds the remaining props.
  const { row: view, drag, isHeld, place, step } = useRowDrag({ at, slots, room, scroll, onMove });
  // The slider counts from the start of the room: with a room from 2 to 5, a stop at 3 has value 1
  // of at most 3. While the row is held, the way on to the next stop isn't drawn.
  return (
    <Animated.View
      ref={view}
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      style={[place, isHeld && [styles.held, { backgroundColor: colors.cardBackground }]]}
    >
      <StopRouteRow
        {...row}
        leadsOn={row.leadsOn && !isHeld}
        end={
          room && (
            <GestureDetector gesture={drag} touchAction="none">
              <View
                {...sliderProps({
                  label: row.stop.name ?? '',
                  value: at - room.from,
                  max: room.to - room.from,
                  text: t('order.place', { number: row.number, count }),
                  inList: true,
                  onMove: step,
                })}
                style={styles.handle}
              >
                <Icon name="reorder" color="textSecondary" />
              </View>
            </GestureDetector>
          )
        }
      />
    </Animated.View>
  );
}

/**
 * The held row is raised above its neighbours while it passes over them.
 */
const styles = StyleSheet.create({
  held: {
    zIndex: 1,
    borderRadius: radius.m,
    boxShadow: '0px 4px 16px rgba(0, 0, 0, 0.22)',
  },
  handle: {
    minWidth: touch,
    minHeight: touch,
    alignItems: 'center',
    justifyContent: 'center',
    cursor: 'pointer',
  },
});
