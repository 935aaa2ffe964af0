/*
 * Shows one featured trip as a card that opens the trip's public page when pressed. The photo
 * controls and the cost are siblings of the pressable area, not children, and lie over it. The
 * index of the current photo lives in the card: it picks the picture and is passed to the
 * controls, which hand back a new one. Details that are missing drop out of both the drawn card
 * and its spoken label.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { formatNumber } from '@/core/texts/format';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Avatar } from '@/core/ui/Avatar';
import { Card } from '@/core/ui/Card';
import { Icon, type IconName } from '@/core/ui/Icon';
import { pushOnce } from '@/core/ui/pushOnce';
import { radius, space } from '@/core/ui/scale';
import { Text, type TextProps } from '@/core/ui/Text';
import { formatRange } from '@/papers/cost/costRange';
import type { FeaturedTrip } from '@/records/trip';
import { perPersonRange } from '@/trips/facts/perPersonRange';
import { TripTags } from '@/trips/tags/TripTags';
import { Scrim } from '@/core/ui/Scrim';
import { formatTripPeople, SUBTITLE_SEPARATOR } from '@/trips/words/tripPeople';

import { AssetImage } from './AssetImage';
import { exploreTexts } from './exploreTexts';
import { PHOTO_RATIO, PhotoControls } from './PhotoControls';

/** A trip that makes one want to leave: its pictures, what it is about and what it costs. */
export function FeaturedTripCard({ item }: { item: FeaturedTrip }) {
  const { trip, preference, user, photos } = item;
  const t = useTexts(exploreTexts, commonTexts);
  const locale = useLocale();
  // Counts from zero. The controls that change it appear from two photos on, so with fewer it
  // stays at 0.
  const [at, setAt] = useState(0);
  // `||` and not `??`, so that an empty name also falls through to the next one.
  const name = preference.name || trip.name || trip.region || '';
  const people = formatTripPeople(locale, preference.no_of_adults, preference.no_of_kids);
  // Zero or missing days, and an empty text for the people, are filtered out before joining, so no
  // separator is left standing alone.
  const facts = [trip.no_of_days && t('common.days_count', { count: trip.no_of_days }), people]
    .filter(Boolean)
    .join(SUBTITLE_SEPARATOR);
  // Also goes into the label above, since the badge that draws it lies outside the pressable area.
  const cost = useCost(item);
  // With no other name the region becomes the title; it then isn't written a second time above it.
  const place = trip.region !== name && trip.region;
  // False without a full name, so the label leaves it out and the line beside the avatar stays
  // empty.
  const creator = !!user?.full_name && t('featured_trip.by_creator', { name: user.full_name });
  return (
    <Card padded={false} style={styles.card}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={[name, place, facts, cost, creator].filter(Boolean).join(', ')}
        onPress={() => pushOnce(`/public-trip/${encodeURIComponent(preference.share_token)}`)}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <View style={styles.photo}>
          <AssetImage uri={photos?.[at]} alt="" style={[StyleSheet.absoluteFill, styles.ground]} />
          <Scrim />
          <View style={[styles.words, photos?.length > 1 && styles.overDots]}>
            {!!place && (
              <Caption size="small" weight="bold" numberOfLines={1}>
                {place}
              </Caption>
            )}
            <Caption size="large" weight="bold" numberOfLines={2}>
              {name}
            </Caption>
            <Caption size="small" weight="medium">
              {facts}
            </Caption>
          </View>
        </View>
        <View style={styles.foot}>
          {!!trip.focus_tags?.length && <TripTags tags={trip.focus_tags} />}
          <View style={styles.people}>
            <Avatar user={user} size={28} />
            <Text size="small" color="textSecondary" numberOfLines={1} style={styles.creator}>
              {creator}
            </Text>
            <Count icon="eye" value={preference.views_count} />
            <Count icon="thumb-up" value={preference.likes_count} />
          </View>
        </View>
      </Pressable>
      {!!cost && (
        <View style={styles.cost}>
          <Caption size="caption" weight="bold">
            {cost}
          </Caption>
        </View>
      )}
      {photos?.length > 1 && <PhotoControls count={photos.length} at={at} onChange={setAt} />}
    </Card>
  );
}

/** Words on the picture, which has no room for much larger ones. */
const Caption = (text: TextProps) => (
  <Text maxFontSizeMultiplier={1.3} {...text} style={styles.ink} />
);

/** "EUR 850-1,200 per person", or "850 € – 1.200 € pro Person", as far as there is an estimate. */
function useCost({ cost_estimation, preference }: FeaturedTrip): string | null {
  // The hooks stand before the early return, since they must run in the same order at each render.
  const t = useTexts(exploreTexts);
  const locale = useLocale();
  // Counts the same adults and children as the line of facts on the photo.
  const range = perPersonRange(cost_estimation, {
    adults: preference.no_of_adults,
    children: preference.no_of_kids,
  });
  // Without a range there is neither a badge nor a cost in the label.
  if (!range) return null;
  // May be empty: the English form then trims the space in front, so that " 850-1,200" becomes
  // "850-1,200".
  const currency = cost_estimation?.currency ?? '';
  // Used for the English form alone; the other languages hand the unformatted range to
  // `formatRange`.
  const [low, high] = [range.low, range.high].map((value) => formatNumber(locale, value));
  const cost =
    locale === 'en' ? `${currency} ${low}-${high}`.trim() : formatRange(locale, range, currency);
  return t('featured_trip.per_person', { cost });
}

/** Nobody is drawn to a trip by a zero. */
const Count = ({ icon, value }: { icon: IconName; value: number | undefined }) =>
  !!value && (
    <View style={styles.count}>
      <Icon name={icon} size={16} color="textSecondary" />
      <Text size="small" color="textSecondary">
        {value}
      </Text>
    </View>
  );

/**
 * `photo` and the controls share `PHOTO_RATIO`, so the arrows and dots stay on the picture.
 * `overDots` lifts the words above the dots when there are several photos. `cost` takes no
 * touches, so a press on the badge reaches the card beneath it.
 */
const styles = StyleSheet.create({
  card: { flex: 1 },
  pressed: { opacity: 0.9 },
  photo: { aspectRatio: PHOTO_RATIO, justifyContent: 'flex-end' },
  ground: { backgroundColor: '#33617f' },
  words: { padding: space.l, gap: 2 },
  overDots: { paddingBottom: space.xxl },
  ink: {
    color: '#ffffff',
    textShadowColor: 'rgba(6, 18, 28, 0.7)',
    textShadowRadius: 8,
    textShadowOffset: { width: 0, height: 1 },
  },
  foot: { padding: space.l, gap: space.m },
  people: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  creator: { flex: 1 },
  count: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  cost: {
    position: 'absolute',
    top: space.m,
    end: space.m,
    paddingHorizontal: space.m,
    paddingVertical: 6,
    borderRadius: radius.round,
    backgroundColor: 'rgba(6, 18, 28, 0.72)',
    pointerEvents: 'none',
  },
});
