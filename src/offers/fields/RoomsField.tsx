/*
 * Edits a list of rooms in one sheet, each room being a Party with its own picker. No copy of the
 * list is kept: adding, removing and changing each build a new array for onChange, and the next
 * step starts from the rooms the caller passes back. Rooms are known by position alone, so after
 * room 1 of 2 is removed the former room 2 is room 1.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { SheetField } from '@/core/ui/SheetField';
import { Text } from '@/core/ui/Text';
import type { Party } from '@/records/flightOffer';

import { formatRooms } from './formatRooms';
import { MOST_ROOMS } from './party';
import { PartyPicker } from './PartyPicker';
import { roomsTexts } from './roomsTexts';

const MOST_CHILDREN = 6;
/**
 * The same object goes into the list at each press of the add button. That works because
 * PartyPicker answers with new parties and does not change the one it was given.
 */
const NEW_ROOM: Party = { adults: 2, children: [] };

type Props = {
  rooms: Party[];
  /** At each step: there is nothing to confirm. */
  onChange: (rooms: Party[]) => void;
  disabled?: boolean;
};

/**
 * The trash button is drawn only from two rooms on and the add button only below MOST_ROOMS, so
 * pressing can neither empty the list nor take it past 8.
 */
export function RoomsField({ rooms, onChange, disabled }: Props) {
  const t = useTexts(roomsTexts);
  const locale = useLocale();
  return (
    <SheetField
      icon="hotel"
      label={t('rooms.title')}
      text={formatRooms(locale, rooms)}
      disabled={disabled}
    >
      <View style={styles.rooms}>
        {rooms.map((room, i) => (
          <View key={i} style={styles.room}>
            <View style={styles.head}>
              <Text heading weight="bold" style={styles.name}>
                {t('rooms.number', { number: i + 1 })}
              </Text>
              {rooms.length > 1 && (
                <IconButton
                  icon="trash"
                  label={t('rooms.remove', { number: i + 1 })}
                  onPress={() => onChange(rooms.filter((_, at) => at !== i))}
                />
              )}
            </View>
            <PartyPicker
              party={room}
              mostChildren={MOST_CHILDREN}
              onChange={(party) => onChange(rooms.map((was, at) => (at === i ? party : was)))}
            />
          </View>
        ))}
        {rooms.length < MOST_ROOMS && (
          <Button
            wide
            kind="secondary"
            icon="add"
            title={t('rooms.add')}
            onPress={() => onChange([...rooms, NEW_ROOM])}
          />
        )}
      </View>
    </SheetField>
  );
}

const styles = StyleSheet.create({
  rooms: { gap: space.xl },
  room: { gap: space.s },
  head: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  name: { flex: 1 },
});
