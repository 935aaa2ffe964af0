import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { IconButton } from '@/core/ui/IconButton';
import { touch } from '@/core/ui/scale';
import { useTablet } from '@/core/ui/useLayout';
import type { StopRow } from '@/itinerary/stopEdit/stopRows';
import { StopRouteRow } from '@/itinerary/StopRouteRow';
import { getMarkerColor } from '@/maps/view/getMarkerColor';
import { announce } from '@/platform/reader/announce';
import { moveReaderTo } from '@/platform/reader/readerFocus';
import type { DayItinerary } from '@/records/trip';
import type { Room } from '@/trips/facts/roomToMove';

import { editableStopTexts } from './editableStopTexts';

interface StopControls {
  /** Another edit is under way, or there is none by hand now. */
  disabled: boolean;
  /** Without one the stop keeps its place. */
  room: Room | null;
  onMove: (to: number) => void;
  onDelete: () => void;
  /** The move that has brought the stop here, until the next one. */
  move?: StopMove | null;
}

export interface StopMove {
  key: string;
  from: number;
  to: number;
}

type Props = {
  row: StopRow;
  /** How many stops the day has. */
  count: number;
  /** Left out, the stop is only shown. */
  controls?: StopControls;
};

/** A stop as on the day itself, with what can be done with it by hand. */
export function EditableStopItem({ row, count, controls }: Props) {
  const { stop, index, number } = row;
  // A draft tells of a night no more than where it is spent.
  const tonight =
    number === null ? ({ stay: { name: stop.name } } as unknown as DayItinerary) : null;
  const place = stop.place_name || stop.formatted_address || null;
  return (
    <StopRouteRow
      stop={{ ...stop, place_name: place }}
      number={number ?? index + 1}
      tonight={tonight}
      canEdit={null}
      near={place}
      fill={getMarkerColor(index, count)}
      leadsOn={index < count - 1}
      end={
        controls && <Controls {...controls} name={stop.name ?? ''} index={index} count={count} />
      }
    />
  );
}

type ControlsProps = StopControls & { name: string; index: number; count: number };

/** Who listens keeps hold of a stop that has moved, and hears where it is now. */
function useHold(held: RefObject<View | null>, { name, index, count, move }: ControlsProps): void {
  const t = useTexts(editableStopTexts);
  const told = useRef(move);
  const tell = useEffectEvent(() => {
    if (!move || told.current === move) return;
    told.current = move;
    moveReaderTo(held.current);
    announce(t('editable_stop.moved', { name, number: index + 1, count }));
  });
  useEffect(() => tell(), [move]);
}

function Controls(props: ControlsProps) {
  const { name, index, room, disabled, onMove, onDelete, move } = props;
  const held = useRef<View>(null);
  useHold(held, props);
  const goesUp = !!move && move.to < move.from;
  const canGoUp = !!room && index > room.from;
  const canGoDown = !!room && index < room.to;
  const isUpHeld = canGoUp && (goesUp || !canGoDown);
  const t = useTexts(editableStopTexts, commonTexts);
  const { isTablet } = useTablet();
  const askToDelete = () =>
    dialog.ask({
      title: t('editable_stop.delete_title'),
      message: t('editable_stop.delete_message', { name }),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.delete'), style: 'destructive', onPress: onDelete },
      ],
    });
  return (
    <View style={styles.controls}>
      {room && (
        <View style={isTablet && styles.beside}>
          {canGoUp ? (
            <IconButton
              ref={isUpHeld ? held : undefined}
              icon="arrow-up"
              size={20}
              label={t('editable_stop.move_up', { name })}
              disabled={disabled}
              onPress={() => onMove(index - 1)}
              testID={`stop-move-up-${index}`}
            />
          ) : (
            <View style={styles.space} />
          )}
          {canGoDown ? (
            <IconButton
              ref={isUpHeld ? undefined : held}
              icon="arrow-down"
              size={20}
              label={t('editable_stop.move_down', { name })}
              disabled={disabled}
              onPress={() => onMove(index + 1)}
              testID={`stop-move-down-${index}`}
            />
          ) : (
            <View style={styles.space} />
          )}
        </View>
      )}
      <IconButton
        icon="trash"
        size={20}
        color="errorText"
        label={t('editable_stop.remove', { name })}
        disabled={disabled}
        onPress={askToDelete}
        testID={`stop-delete-${index}`}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  controls: { flexDirection: 'row', alignItems: 'center' },
  beside: { flexDirection: 'row' },
  /** The other button stays where the thumb expects it. */
  space: { width: touch, height: touch },
});
