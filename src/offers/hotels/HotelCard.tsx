/*
 * Shows a hotel with its photo, name, stars, room and address, then the price and a button to
 * book. The upper part and that button both call onOpen, so the caller decides what opening means.
 * Below them come the button that joins the hotel to a day and the caller's own children.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Beside } from '@/core/ui/Beside';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';
import type { HotelOffer } from '@/records/hotelOffer';
import { mapPositionOf } from '@/trips/facts/position';

import { JoinDayButton } from '../JoinDayButton';
import type { DaysToJoin } from '../joinDays';
import { partnerTexts } from '../partners/partnerTexts';
import { Stars } from './Stars';
import { StayPrice } from './StayPrice';

type Props = {
  hotel: HotelOffer;
  nights: number;
  /** Where it can become the stay of the night. */
  joins?: DaysToJoin;
  onOpen: () => void;
  /** What else can be done with it: below, as wide as the card. */
  children?: ReactNode;
};

/** A hotel that a search found, with its cheapest room. */
export function HotelCard({ hotel, nights, joins, onOpen, children }: Props) {
  const t = useTexts(partnerTexts);
  const { name, address, thumbnail, rating, offers } = hotel;
  // The first offer is taken as the cheapest and nothing is sorted here, so the list has to come
  // in that order. An empty list leaves out the room and the price, while the button to book
  // stays.
  const [cheapest] = offers;
  // JoinDayButton gets this position as part of the place, so without one it is not drawn, even
  // where joins is given.
  const at = mapPositionOf(hotel);
  const room = cheapest?.room?.typeEstimated?.category;
  const book = t('affiliate.book_now');
  return (
    <Card padded={false}>
      <Pressable
        accessibilityRole="button"
        onPress={onOpen}
        style={({ pressed }) => pressed && styles.pressed}
      >
        {!!thumbnail && <Picture uri={thumbnail} alt="" style={styles.photo} />}
        <View style={styles.words}>
          <Text heading size="title" weight="bold">
            {name}
          </Text>
          <Stars rating={rating} />
          {!!room && <Text size="small">{room}</Text>}
          {address && (
            <Text size="small" color="textSecondary" numberOfLines={2}>
              {address.formatted}
            </Text>
          )}
        </View>
      </Pressable>
      <Beside
        style={styles.foot}
        words={cheapest && <StayPrice price={cheapest.price} nights={nights} />}
      >
        <Button small title={book} about={name} onPress={onOpen} />
      </Beside>
      {(children || (joins && at)) && (
        <View style={styles.more}>
          {joins && at && <JoinDayButton to={joins} place={{ ...at, name, icon_key: 'hotel' }} />}
          {children}
        </View>
      )}
    </Card>
  );
}

/**
 * The card has no padding, which lets the photo reach its edges, so each block brings its own. The
 * last block is drawn only when it has something to hold, or its padding would leave an empty
 * strip at the bottom.
 */
const styles = StyleSheet.create({
  pressed: { opacity: 0.85 },
  photo: { height: 180 },
  words: { gap: space.xs, padding: space.l, paddingBottom: space.s },
  foot: { padding: space.l, paddingTop: 0 },
  more: { gap: space.s, paddingHorizontal: space.l, paddingBottom: space.l },
});
