/*
 * Draws one room as a card: photos, then its facts and price, then whatever the caller puts below.
 * With `onPress` the middle part is a radio button with a ring, and without it the same facts
 * stand in a plain view. The card keeps no state, so the caller has to pass `selected` back after
 * a press. Facts that are not known are left out instead of being shown empty.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Beside } from '@/core/ui/Beside';
import { PhotoStrip } from '@/core/ui/photos/PhotoStrip';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { HotelRoom } from '@/records/hotelOffer';

import { refundKey, roomPrice } from './roomFacts';
import { roomTexts } from './roomTexts';

interface Props {
  room: HotelRoom;
  /**
   * Colours the border in either case, but the ring exists only together with `onPress`.
   */
  selected?: boolean;
  /** Given, the room is one of several to choose from. */
  onPress?: () => void;
  onPhotoPress?: (photos: string[], index: number) => void;
  /** What can be done with it: below, as wide as the card. */
  children?: ReactNode;
  /**
   * Also the start of the ids of the parts: 'room' gives 'room-photo', 'room-radio' and
   * 'room-actions'.
   */
  testID?: string;
}

/**
 * Photos and children lie outside the pressable part, so that using them doesn't choose the room
 * as well.
 */
export function HotelRoomCard({ room, selected = false, onPress, children, ...rest }: Props) {
  const { onPhotoPress, testID } = rest;
  const { colors } = useColors();
  const part = (name: string) => testID && `${testID}-${name}`;
  // A selected card has a border of 2 instead of 1. The margin of -1 makes up for it, so that
  // neither the content nor the neighbours move.
  return (
    <View
      testID={testID}
      style={[
        styles.card,
        { backgroundColor: colors.cardBackground, borderColor: colors.cardBorder },
        selected && { borderColor: colors.primary, borderWidth: 2, margin: -1 },
      ]}
    >
      <PhotoStrip
        name={room.name}
        photos={room.photos ?? []}
        onPress={onPhotoPress}
        style={styles.photos}
        testID={part('photo')}
      />
      {onPress ? (
        <Pressable
          accessibilityRole="radio"
          aria-checked={selected}
          onPress={onPress}
          style={({ pressed }) => [styles.main, pressed && styles.pressed]}
        >
          <RoomFacts room={room} />
          <View
            testID={part('radio')}
            style={[styles.ring, { borderColor: selected ? colors.primary : colors.inputBorder }]}
          >
            {selected && <View style={[styles.dot, { backgroundColor: colors.primary }]} />}
          </View>
        </Pressable>
      ) : (
        <View style={styles.main}>
          <RoomFacts room={room} />
        </View>
      )}
      {children && (
        <View style={styles.actions} testID={part('actions')}>
          {children}
        </View>
      )}
    </View>
  );
}

/**
 * Used by both forms of the card, so a room reads the same whether or not it can be chosen.
 */
function RoomFacts({ room }: { room: HotelRoom }) {
  const t = useTexts(roomTexts);
  // `useLocale` is a hook although it stands among the arguments, so this line must run on every
  // render.
  const price = roomPrice(useLocale(), room);
  // Null unless `refundable` is a boolean, so the colour below only has to tell true from false.
  const refund = refundKey(room);
  return (
    <Beside
      style={styles.facts}
      words={
        <>
          <Text weight="bold">{room.name}</Text>
          {!!room.board && (
            <Text size="small" color="textSecondary">
              {room.board}
            </Text>
          )}
          {refund && (
            <Text size="small" color={room.refundable ? 'priceLowest' : 'textSecondary'}>
              {t(refund)}
            </Text>
          )}
        </>
      }
    >
      {!!price && (
        <View style={styles.price}>
          <Text weight="bold" color="primary">
            {price}
          </Text>
          <Text size="caption" color="textSecondary">
            {t('hotel.total')}
          </Text>
        </View>
      )}
    </Beside>
  );
}

/**
 * The ring is 22 wide with a border of 2, which leaves 18 inside: the dot of 12 has 3 around it.
 * The hidden overflow cuts the content off at the round corners.
 */
const styles = StyleSheet.create({
  card: { borderWidth: 1, borderRadius: radius.l, overflow: 'hidden' },
  photos: { padding: space.m, paddingBottom: 0 },
  main: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.l },
  pressed: { opacity: 0.85 },
  facts: { flex: 1 },
  price: { alignItems: 'flex-end' },
  ring: {
    width: 22,
    height: 22,
    borderRadius: radius.round,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 12, height: 12, borderRadius: radius.round },
  actions: { padding: space.l, paddingTop: 0 },
});
