/*
 * Shows one day's stops as rows and hangs the edits by hand on them. The draft stops are first
 * brought into the shape the row and room helpers take, and the rows, the room for each stop and
 * the mark on added ones all follow from that order. Edits go out through the list's edits and
 * come back as a changed day. Only the last move is remembered here, so that the moved row can be
 * told once it has arrived.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { MovingRow } from '@/itinerary/stopEdit/MovingRow';
import type { ListedStop } from '@/itinerary/stopEdit/stopEdit';
import { stopRows } from '@/itinerary/stopEdit/stopRows';
import type { DraftStop } from '@/records/draft';
import { roomsAround } from '@/trips/facts/roomToMove';

import { draftNight } from '../draft/draftDays';
import type { DayChangeSummary } from '../draft/finishing';
import { AddedStop } from './AddedStop';
import { EditableStopItem, type StopMove } from './EditableStopItem';
import { isManualAllowed, type ShownDayProps } from './itineraryPreview.types';
import { itineraryTexts } from './itineraryTexts';
import { TutorialPart } from './TutorialPart';

type Props = ShownDayProps & { change?: DayChangeSummary };

/** A draft has its own word for where a stop is. */
const listed = ({ address, ...stop }: DraftStop): ListedStop => ({
  formatted_address: address,
  ...stop,
});

/** The stops of a day, to be put in order, removed and added by hand. */
export function DayStops({ day, list, change, onAddStop }: Props) {
  const t = useTexts(itineraryTexts);
  const { position, stops } = day;
  const { edits, onReveal } = list;
  const isOff = !isManualAllowed(list);
  const isFirstDay = position === 0;
  const [move, setMove] = useState<StopMove | null>(null);

  const night = draftNight(stops);
  const listedStops = stops.map(listed);
  const rows = stopRows(listedStops, night, null);
  const rooms = roomsAround(listedStops, night);
  // Compared by name without regard to case, so two stops of the same name are both marked. With
  // no change the set is empty.
  const added = new Set(change?.added.map((name) => name.toLowerCase()));
  // A move counts as done when no edit is under way and its row stands at the target. After a move
  // from 2 to 1, rows[1] must have the remembered key. Until then the row gets null and nothing is
  // announced.
  const isThere = !isOff && !!move && rows[move.to]?.key === move.key;

  return (
    <View>
      {!stops.length && (
        <Text color="textSecondary" style={styles.none}>
          {t('itinerary_preview.no_stops_data')}
        </Text>
      )}
      {rows.map((row) => {
        const { key, index, stop } = row;
        const item = (
          <EditableStopItem
            row={row}
            count={stops.length}
            controls={
              edits && {
                disabled: isOff,
                room: rooms[index],
                onMove: (to) => {
                  // The key is kept because the index changes with the move. Each press makes a
                  // new object, by which the row tells a new move from one already announced.
                  setMove({ key, from: index, to });
                  edits.moveStop(day, index, to);
                },
                move: isThere && move.key === key ? move : null,
                onDelete: () => edits.deleteStop(day, index),
              }
            }
          />
        );
        return (
          <MovingRow key={key} look="plain" moves>
            <TutorialPart name="reorder" when={isFirstDay && index === 0} onReveal={onReveal}>
              {added.has((stop.name ?? '').toLowerCase()) ? (
                <AddedStop testID={`day-added-stop-${day.day}-${index}`}>{item}</AddedStop>
              ) : (
                item
              )}
            </TutorialPart>
          </MovingRow>
        );
      })}
      {edits && (
        <TutorialPart name="addStop" when={isFirstDay} onReveal={onReveal} style={styles.add}>
          <Button
            wide
            small
            kind="secondary"
            icon="add"
            title={t('itinerary_preview.add_stop')}
            disabled={isOff}
            onPress={() => onAddStop({ day })}
            testID={`add-stop-${position}`}
          />
        </TutorialPart>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  none: { paddingHorizontal: space.l, paddingVertical: space.s },
  add: { paddingHorizontal: space.l, paddingTop: space.s },
});
