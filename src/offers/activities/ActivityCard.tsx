/*
 * Shows one bookable activity as a card: picture with badges, facts, price and up to two buttons.
 * Parts whose data is absent are left out, so a sparse record gives a shorter card. Booking leads
 * to the partner's address, while joining hands the activity over to the join button as a place
 * with position, name and opening hours.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { openLink, webAddress } from '@/core/ui/links';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Rating } from '@/place/Rating';
import { StopFact } from '@/place/StopFacts';
import { Picture } from '@/platform/pictures/pictures';
import type { Activity } from '@/records/activity';
import { mapPositionOf } from '@/trips/facts/position';

import { JoinDayButton } from '../JoinDayButton';
import type { DaysToJoin } from '../joinDays';
import { activityTexts } from './activityTexts';

/**
 * Keys are the flags as they come with an activity, values the texts shown for them. A flag that
 * isn't listed here gets no badge.
 */
const BADGES = {
  BEST_SELLER: 'day_activities.badge_best_seller',
  LIKELY_TO_SELL_OUT: 'day_activities.badge_likely_sell_out',
  FREE_CANCELLATION: 'day_activities.badge_free_cancellation',
  MOBILE_TICKET: 'day_activities.badge_mobile_ticket',
  INSTANT_CONFIRMATION: 'day_activities.badge_instant_confirmation',
  SPECIAL_OFFER: 'day_activities.badge_special_offer',
} as const;
const MOST_BADGES = 2;

/**
 * Unknown flags go before the cut, so they don't use up a place. From NEW, MOBILE_TICKET,
 * SPECIAL_OFFER and BEST_SELLER the badges are MOBILE_TICKET and SPECIAL_OFFER: the order of the
 * record decides, not that of BADGES. Object.hasOwn also keeps out inherited names such as
 * toString.
 */
const badgesOf = ({ flags }: Activity) =>
  (flags ?? [])
    .filter((flag): flag is keyof typeof BADGES => Object.hasOwn(BADGES, flag))
    .slice(0, MOST_BADGES);

interface Props {
  activity: Activity;
  /** As wide as the page, with room for a larger picture. */
  large?: boolean;
  /** Where it can become a stop. */
  joins?: DaysToJoin;
  /** Its partner's page opens. */
  onBook?: () => void;
}

/** A tour or a ticket, and the way to the partner that sells it. */
export function ActivityCard({ activity, large = false, joins, onBook }: Props) {
  const t = useTexts(activityTexts);
  const { title, images, price, duration, rating, review_count } = activity;
  const { parsed_open_hours: hours } = activity;
  // The picture marked as hero wins, else the first one. Without any picture the badges are gone
  // too, because they lie on top of it.
  const picture = images?.find(({ is_hero }) => is_hero) ?? images?.[0];
  // An empty affiliate address falls through to the booking address, which ?? would not do. When
  // no usable address comes out, there is no booking button.
  const partner = webAddress(activity.affiliate_url || activity.booking_url || '');
  // A stop needs a position, so an activity without one can't be joined even where joins is given.
  const at = mapPositionOf(activity);
  return (
    <Card padded={false} style={styles.card}>
      {picture && (
        <View>
          <Picture uri={picture.url} alt="" style={large ? styles.largePicture : styles.picture} />
          <View style={styles.badges}>
            {badgesOf(activity).map((flag) => (
              <Badge key={flag} kind="strong" text={t(BADGES[flag])} />
            ))}
          </View>
        </View>
      )}
      <View style={styles.words}>
        <Text weight="bold" numberOfLines={2}>
          {title}
        </Text>
        <Rating rating={rating} reviews={review_count} />
        {!!duration && <StopFact icon="clock" text={duration} />}
        {!!price?.formatted && (
          <Text size="small" color="textSecondary">
            {t('day_activities.per_person', { price: price.formatted })}
          </Text>
        )}
        <View style={styles.foot}>
          {partner && (
            <Button
              small
              wide
              title={t('day_activities.book')}
              about={title}
              onPress={() => {
                // Told before the link is opened, so the caller hears of the press whether or not
                // the page opens.
                onBook?.();
                void openLink(partner);
              }}
            />
          )}
          {joins && at && (
            <JoinDayButton to={joins} place={{ ...at, name: title, icon_key: 'ticket', hours }} />
          )}
        </View>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flex: 1 },
  picture: { height: 130 },
  largePicture: { height: 190 },
  badges: {
    position: 'absolute',
    bottom: space.s,
    start: space.s,
    end: space.s,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.xs,
  },
  words: { flex: 1, gap: space.xs, padding: space.m },
  foot: { flex: 1, justifyContent: 'flex-end', gap: space.s, paddingTop: space.s },
});
