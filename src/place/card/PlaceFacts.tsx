/*
 * Shows opening hours, rating, price, phone and website of a place, each only if it is known.
 * `PlaceFacts` lays out the rows and leaves the hours to `Hours`, which weighs the date of the
 * visit against today in the place's timezone. `Way` is the pressable row for phone and website.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Icon, type IconName } from '@/core/ui/Icon';
import { openLink, openPhone, webAddress } from '@/core/ui/links';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import type { DestinationDetails } from '@/records/destination';
import { formatOpenHours, hoursOn, isCurrentlyOpen, weekdayName } from '@/trips/timing/openNow';
import { hoursOfYear } from '@/trips/timing/openHours';
import { tripClock } from '@/trips/timing/tripClock';

import { Rating } from '../Rating';
import { detailTexts } from './detailTexts';

/**
 * A level that isn't listed here is shown as it came; the free level is handled apart, as it has
 * words instead of signs.
 */
const PRICES: Record<string, string> = {
  PRICE_LEVEL_INEXPENSIVE: '$',
  PRICE_LEVEL_MODERATE: '$$',
  PRICE_LEVEL_EXPENSIVE: '$$$',
  PRICE_LEVEL_VERY_EXPENSIVE: '$$$$',
};

interface Props {
  details: DestinationDetails;
  /** When the traveller is there; null on a trip without dates. */
  date?: string | null;
}

/** When a place is open, what it costs, what others give it, and how to reach it. */
export function PlaceFacts({ details, date }: Props) {
  const t = useTexts(detailTexts);
  const { price_level: level, phone_number: phone, website_uri, rating } = details;
  // The link is drawn and opened with what `webAddress` returns, not with the raw field; if that
  // is empty, there is no link.
  const website = webAddress(website_uri ?? '');
  const price =
    level === 'PRICE_LEVEL_FREE' ? t('destination.free') : level && (PRICES[level] ?? level);
  return (
    <>
      <Hours details={details} date={date} />
      {(!!price || !!rating) && (
        <View style={styles.line}>
          <Rating rating={rating} reviews={details.user_rating_count} />
          {!!price && (
            <View
              accessible
              accessibilityLabel={t('destination.price_level', { level: price })}
              style={styles.price}
            >
              <Icon name="wallet" size={15} color="textSecondary" />
              <Text size="small" color="textSecondary">
                {price}
              </Text>
            </View>
          )}
        </View>
      )}
      {(!!phone || !!website) && (
        <View style={styles.line}>
          {!!phone && (
            <Way
              icon="phone"
              text={phone}
              label={t('destination.phone', { number: phone })}
              onPress={() => void openPhone(phone)}
            />
          )}
          {website && (
            <Way
              icon="globe"
              text={t('destination.visit_website')}
              onPress={() => void openLink(website)}
            />
          )}
        </View>
      )}
    </>
  );
}

/**
 * Has three cases: a visit today or an unknown day gets the badge for open or closed now, a visit
 * on another day gets the hours of that day, and a trip without dates gets the hours alone.
 */
function Hours({ details, date }: Props) {
  const t = useTexts(detailTexts);
  const locale = useLocale();
  const { parsed_open_hours: known, timezone } = details;
  // Strictly null: an undefined `date` means that the day wasn't given, and is treated like today.
  const isUndated = date === null;
  const hours = isUndated ? hoursOfYear(known) : known;
  const today = useNow(() => tripClock(clock.today(), timezone).date);
  // Both `useNow` calls stand above the return for missing hours, because hooks may not be skipped
  // between renders.
  const isOpenNow = useNow(() => isCurrentlyOpen(hours, timezone));
  if (!hours?.has_hours) return null;
  // Any day other than today, also one that has passed.
  const later = date && date !== today ? date : null;
  // Null means that no badge for now is drawn; false would claim that the place is closed.
  const isOpen = later || isUndated ? null : isOpenNow;
  const lines = formatOpenHours(hours, later ?? today, locale).filter((line) => line.hours);
  // Three outcomes: a text gives the badge with the hours, an empty result the badge for closed,
  // and null no badge at all.
  const thatDay = later && hoursOn(hours, later, locale);
  return (
    <View style={styles.hours}>
      <View style={styles.line}>
        <Text size="small" weight="medium">
          {t(hours.is_24_7 ? 'open_hours.open_24_7' : 'open_hours.title')}
        </Text>
        {later && thatDay !== null && (
          <Badge
            kind={thatDay ? 'info' : 'error'}
            text={t(thatDay ? 'open_hours.on_day' : 'open_hours.closed_on_day', {
              day: weekdayName(locale, later),
              hours: thatDay ?? '',
            })}
          />
        )}
        {isOpen !== null && (
          <Badge
            kind={isOpen ? 'success' : 'error'}
            text={t(isOpen ? 'open_hours.open_now' : 'open_hours.closed_now')}
          />
        )}
      </View>
      {lines.map((line) => (
        <View key={line.days} accessible style={styles.week}>
          <Text size="small" color="textSecondary" style={styles.days}>
            {line.days}
          </Text>
          <Text size="small" color="textSecondary" style={styles.times}>
            {line.hours}
          </Text>
        </View>
      ))}
    </View>
  );
}

interface WayProps {
  icon: IconName;
  text: string;
  /**
   * Read aloud in place of `text`, which is used when this is left out. The phone row needs it, as
   * a bare number doesn't say what it is.
   */
  label?: string;
  onPress: () => void;
}

const Way = ({ icon, text, label = text, onPress }: WayProps) => (
  <Pressable
    accessibilityRole="link"
    accessibilityLabel={label}
    onPress={onPress}
    style={styles.way}
  >
    <Icon name={icon} size={15} color="link" />
    <Text size="small" weight="medium" color="link">
      {text}
    </Text>
  </Pressable>
);

/**
 * `days` has a minimum width so that the hours beside it start at the same edge while the day
 * names are short. `way` keeps the height of a touch target though its text is small.
 */
const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.l,
    rowGap: space.xs,
  },
  price: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  hours: { gap: 2 },
  week: { flexDirection: 'row', gap: space.m },
  days: { minWidth: 76 },
  times: { flex: 1 },
  way: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: touch },
});
