import { Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Beside } from '@/core/ui/Beside';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { PhotoStrip } from '@/core/ui/photos/PhotoStrip';
import { pushOnce } from '@/core/ui/pushOnce';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { trackingPhotos } from '@/offers/trackings/offerPhotos';
import { KIND_ICONS } from '@/offers/trackings/trackingKinds';
import { TrackingPriceStack } from '@/offers/trackings/TrackingPriceStack';
import { trackingRow } from '@/offers/trackings/trackingRow';
import type { PriceTracking } from '@/records/priceTracking';

import { AdviceBadge } from './AdviceBadge';
import { askToStop } from './askToStop';
import { listTexts } from './listTexts';
import { PriceTrend } from './PriceTrend';
import { trackingTexts } from './trackingTexts';

type Props = {
  tracking: PriceTracking;
  onPhotoPress?: (photos: string[], index: number) => void;
  onEdit?: () => void;
  /** The way back from its page leads to the card of this trip. */
  tripId?: number;
  /** Those that are the best of their routes, and to be booked now. */
  best?: ReadonlySet<number>;
};

/** One tracked price: what it is now, how it has moved, and whether to book. */
export function TrackingCard({ tracking, onPhotoPress, onEdit, tripId, best }: Props) {
  const t = useTexts(trackingTexts, listTexts, commonTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const { title, dates, pin, issue } = trackingRow(locale, tracking);
  const { id, kind, outdated, current_price: known } = tracking;
  const isAsked = kind === 'cruise' && known === null && !outdated && !issue;
  const stop = t('flight_tracking.stop');
  const edit = t('common.edit');
  const page = `/search/price-tracking/${id}` as const;
  // Several may be on one route.
  const about = [title, dates].filter(Boolean).join(', ');
  return (
    <Card padded={false} style={outdated && styles.outdated}>
      {/* Its end is kept free for the buttons. */}
      <View style={{ marginEnd: onEdit ? 2 * touch : touch }}>
        <PhotoStrip
          name={title}
          photos={trackingPhotos(tracking)}
          onPress={onPhotoPress}
          style={styles.photos}
        />
      </View>
      <Pressable
        accessibilityRole="button"
        onPress={() => void pushOnce(tripId ? `${page}?focusTrip=${tripId}` : page)}
        style={({ pressed }) => [styles.card, pressed && styles.pressed]}
      >
        <View style={styles.head}>
          <View style={[styles.mark, { backgroundColor: colors.primaryLight }]}>
            <Icon name={KIND_ICONS[kind]} size={20} color="primary" />
          </View>
          <View style={[styles.words, !!onEdit && styles.besideEdit]}>
            <Text weight="bold" numberOfLines={3}>
              {title}
            </Text>
            <Text size="small" color="textSecondary">
              {dates}
            </Text>
            {!!pin && (
              <Text size="small" color="textSecondary" numberOfLines={1}>
                {pin}
              </Text>
            )}
          </View>
        </View>
        <Beside words={<TrackingPriceStack tracking={tracking} align="start" size="title" />}>
          {outdated ? (
            <Badge text={t('price_tracking.outdated')} />
          ) : (
            <AdviceBadge tracking={tracking} best={best} />
          )}
        </Beside>
        <PriceTrend tracking={tracking} />
        {(issue || isAsked) && (
          <Text size="small" color={issue ? 'errorText' : 'textSecondary'}>
            {issue ? issue.message : t('cruise.finding_price_hint')}
          </Text>
        )}
      </Pressable>
      {issue?.isFixable && onEdit && (
        <View style={styles.fix}>
          <Button
            small
            kind="secondary"
            title={t('trip_trackings.fix_destination')}
            onPress={onEdit}
          />
        </View>
      )}
      <View style={styles.stop}>
        {onEdit && (
          <IconButton
            icon="edit"
            size={20}
            color="textSecondary"
            label={t('common.labelled', { label: edit, text: about })}
            onPress={onEdit}
          />
        )}
        <IconButton
          icon="close"
          size={20}
          color="textSecondary"
          label={t('common.labelled', { label: stop, text: about })}
          onPress={() => askToStop(tracking)}
        />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  outdated: { opacity: 0.6 },
  card: { gap: space.m, padding: space.l },
  pressed: { opacity: 0.85 },
  fix: { alignItems: 'flex-start', paddingHorizontal: space.l, paddingBottom: space.l },
  photos: { paddingStart: space.l, paddingTop: space.l },
  head: { flexDirection: 'row', gap: space.m, paddingEnd: touch - space.s },
  mark: {
    width: 36,
    height: 36,
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, minWidth: 0 },
  besideEdit: { paddingEnd: touch },
  stop: { position: 'absolute', top: space.xs, end: space.xs, flexDirection: 'row' },
});
