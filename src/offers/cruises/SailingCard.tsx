/*
 * Presents one sailing: its line, ship, route and ports, then the cabin prices and a button to the
 * booking site. The names, summary, cells and address are worked out by helpers from the sailing,
 * and what they can't supply is left out. The chosen cabin is only passed through: it comes from
 * the caller, goes to the price cells, and a new choice goes straight back up.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { openLink } from '@/core/ui/links';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { CabinCategory, CruiseSailing } from '@/records/cruiseSailing';

import { priceTexts } from '../prices/priceTexts';
import { CabinPrices } from './CabinPrices';
import { sailingCabins } from './cabins';
import { cruiseLineName, sailingLine } from './cruiseLines';
import { sailingBookingUrl } from './sailingBookingUrl';
import { sailingTexts } from './sailingTexts';
import { formatSailDate, portsLine, sailingSummary } from './sailingWords';

/**
 * Three answers, not two: when the sailing doesn't say whether taxes are included, the caption
 * promises neither. A plain truth test would turn a missing value into "plus taxes".
 */
const captionKey = ({ taxes_included }: CruiseSailing) =>
  taxes_included === true
    ? 'cruise.per_person_taxes_included'
    : taxes_included === false
      ? 'cruise.per_person_plus_taxes'
      : 'price.per_person';

type Props = {
  /**
   * Its currency may be absent or empty, in which case the prices are written in US dollars.
   */
  sailing: CruiseSailing;
  /** The kind of cabin that is chosen. */
  cabin?: CabinCategory | null;
  /** Given, one can be chosen. */
  onCabin?: (cabin: CabinCategory | null) => void;
  /** What else can be done with it: below, as wide as the card. */
  children?: ReactNode;
};

/** One cruise with what its cabins cost, and the way to the site where it is booked. */
export function SailingCard({ sailing, cabin, onCabin, children }: Props) {
  const t = useTexts(sailingTexts, priceTexts);
  const locale = useLocale();
  // Null when neither the sailing's own field nor the start of its id names a known line. The line
  // above the ship is then missing and the button gets its general wording.
  const line = cruiseLineName(sailingLine(sailing));
  const ports = portsLine(sailing.ports);
  // Without an address there is no button, but the prices and the children are still shown.
  const address = sailingBookingUrl(sailing);
  const book = line ? t('cruise.book_on_line', { line }) : t('cruise.book');
  // Sailings of the same line share one button title, so ship and date tell which of them this
  // button belongs to.
  const about = `${sailing.ship_name}, ${formatSailDate(locale, sailing.sail_date)}`;
  // Without onCabin the cells can only be read, and the cheapest is marked unless a cabin is
  // given. With it they can be pressed, and nothing is marked until a cabin is chosen.
  return (
    <Card style={styles.card}>
      <View style={styles.words}>
        {line && (
          <Text size="small" weight="medium" color="textSecondary">
            {line}
          </Text>
        )}
        <Text size="title" weight="bold" numberOfLines={1}>
          {sailing.ship_name}
        </Text>
        {!!sailing.itinerary_name && (
          <Text weight="medium" numberOfLines={2}>
            {sailing.itinerary_name}
          </Text>
        )}
        <Text size="small" color="textSecondary">
          {sailingSummary(locale, sailing)}
        </Text>
        {!!ports && (
          <Text size="small" color="textSecondary" numberOfLines={2}>
            {ports}
          </Text>
        )}
      </View>
      <View style={styles.prices}>
        <CabinPrices
          cells={sailingCabins(sailing)}
          currency={sailing.currency || 'USD'}
          selected={cabin}
          onSelect={onCabin}
        />
        <Text size="caption" color="textSecondary">
          {t(captionKey(sailing))}
        </Text>
      </View>
      {address && (
        <Button
          wide
          small
          icon="open"
          title={book}
          about={about}
          onPress={() => void openLink(address)}
        />
      )}
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  words: { gap: 2 },
  prices: { gap: space.xs },
});
