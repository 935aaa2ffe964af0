/*
 * Turns a stop of a day into a `RouteRow`, choosing badge, second line and spoken words by whether
 * the stop is at sea, pinned, the night's stay or an ordinary numbered one. The same `line` is
 * drawn and read aloud, so the two can't drift apart. A stay without a known place gets a row of
 * its own, worded through the same `stayView` as a stay that is a listed stop.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DayItinerary, RoutePoint, TripStop } from '@/records/trip';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { positionOf } from '@/trips/facts/position';
import { parseReservation } from '@/trips/timing/reservation';
import { reservationTexts } from '@/trips/timing/reservationTexts';
import { reservationChipLabel } from '@/trips/timing/reservationWords';

import { stayOf } from '@/trips/facts/dayStay';
import { ReservationChip } from './ReservationChip';
import { AtSeaBadge, RouteBadge, TonightBadge } from './RouteBadge';
import { RouteRow, RowEnd } from './RouteRow';
import { atSeaTexts } from '@/trips/words/atSeaTexts';
import { getPinIcon } from '@/trips/words/pinIcons';
import { routeTexts } from './routeTexts';
import { stayTexts } from './stayTexts';
import { stayView } from './stayView';
import { TonightChip } from './TonightChip';

type Props = {
  stop: RoutePoint & Pick<TripStop, 'booking'>;
  /** Without the night's stay, which has no number. */
  number: number;
  /** The day, when the stop is its night's stay. */
  tonight: DayItinerary | null;
  /** The traveller may change the trip; nothing where that plays no part. */
  canEdit: boolean | null;
  /** Of a pinned place: which stop it is near to. */
  near: string | null;
  /**
   * Colour of a numbered or pinned badge. The badges for the sea and for tonight don't take it.
   */
  fill: string;
  leadsOn: boolean;
  /**
   * Also decides whether the row ends in `RowEnd`: without a press there is nothing to lead to.
   */
  onPress?: () => void;
  below?: ReactNode;
  end?: ReactNode;
};

/** One stop of a day. */
export function StopRouteRow({ stop, number, tonight, canEdit, near, fill, ...row }: Props) {
  const t = useTexts(routeTexts, atSeaTexts, stayTexts, reservationTexts, commonTexts);
  const isPinned = stop.stop_kind === 'custom';
  // Being pinned outweighs the flag for the sea, so a pinned place keeps its emoji and its own
  // wording even when both are set.
  const atSea = !!stop.is_at_sea && !isPinned;
  // Null for any stop that isn't the night's stay, so each test of `stay` below also asks whether
  // this is the stop for tonight.
  const stay = tonight && stayView(stayOf(tonight), { t, placeLine: stop.place_name });
  const lead = stay ? t('stay.tonight') : t('trip.route_count', { current: number });

  // A place from a written plan may be known by its name alone.
  const isPlaced = isPinned && canEdit !== null && !!positionOf(stop);
  // The sea comes first, then the stay or the place name, then the words for a pin. An empty
  // `rowSubtitle` falls through to the place name because of `||`. For a pin, a `canEdit` of null
  // makes `isPlaced` false, which leaves `near` alone; with no `near` either, the result is an
  // empty string and no second line is drawn.
  const subtitle = () => {
    if (atSea) return t('at_sea.badge');
    if (!isPinned) return stay?.rowSubtitle || stop.place_name;
    const who = canEdit ? 'pinned_place_rows.pinned_by_you' : 'pinned_place_rows.pinned_by_owner';
    return [isPlaced && t(who), near].filter(Boolean).join(' · ');
  };
  // Tests in the same order as `subtitle`, so that badge and second line tell of the same kind of
  // stop. A pinned place that is also the night's stay keeps its emoji, and only the title says
  // that it is tonight's.
  const badge = () => {
    if (atSea) return <AtSeaBadge />;
    if (isPinned) return <RouteBadge fill={fill} emoji={getPinIcon(stop.icon_key).emoji} />;
    return stay ? (
      <TonightBadge located={stay.located} />
    ) : (
      <RouteBadge fill={fill} number={number} />
    );
  };
  const line = subtitle();
  const isUnsent = isPinned && stop.pending_sync;
  const reservation = parseReservation(stop.booking);
  // The label of the row is read in place of what is drawn inside it, so whatever a chip or hint
  // shows has to be repeated here. Entries may be false, null or empty: `RouteRow` drops those and
  // joins the rest in this order.
  const facts = [
    isPinned && !isPlaced && t('pinned_place_rows.pinned_place_a11y'),
    line,
    isUnsent && t('pinned_place_rows.saved_on_phone'),
    reservation && t('reservation_chip.a11y', { label: reservationChipLabel(reservation, t) }),
    stay?.chip && t(stay.chip.key, stay.chip.parameters),
  ];
  // `row` still holds `leadsOn`, `onPress`, `below` and `end`, which pass through unchanged.
  return (
    <RouteRow
      {...row}
      title={t('common.labelled', { label: lead, text: stop.name })}
      facts={facts}
      atSea={atSea}
      badge={badge()}
    >
      <View style={styles.line}>
        <View style={styles.fill}>
          <Text weight="medium" numberOfLines={2}>
            {stay && (
              <Text weight="medium" color={stay.located ? 'primary' : 'textSecondary'}>
                {t('common.labelled', { label: lead, text: '' })}
              </Text>
            )}
            {stop.name}
          </Text>
          {!!line && (
            <Text size="small" color="textSecondary" numberOfLines={1}>
              {line}
            </Text>
          )}
          {isUnsent && (
            <Text size="caption" color="textSecondary" style={styles.hint}>
              {t('pinned_place_rows.saved_on_phone')}
            </Text>
          )}
          <ReservationChip booking={stop.booking} />
          {stay && <TonightChip chip={stay.chip} />}
        </View>
        {row.onPress && <RowEnd />}
      </View>
    </RouteRow>
  );
}

/** The night's stay when nobody knows where it is: it closes the day, and opens nothing. */
export function UnlocatedTonightRow({ day }: { day: DayItinerary }) {
  const t = useTexts(stayTexts, commonTexts);
  const stay = stayOf(day);
  // The key must be present before it is compared. Otherwise a stop without a key would match a
  // stay without one, and lend it the wrong place name.
  const stop = day.destinations?.find(({ stop_key }) => !!stop_key && stop_key === stay?.stop_key);
  const view = stayView(stay, { t, placeLine: stop?.place_name });
  if (!view) return null;
  const title = t('common.labelled', { label: t('stay.tonight'), text: view.name });
  // With no `onPress`, `RouteRow` draws a plain view instead of a button, and `leadsOn={false}`
  // ends the line here.
  return (
    <RouteRow
      title={title}
      facts={[view.rowSubtitle, view.chip && t(view.chip.key, view.chip.parameters)]}
      leadsOn={false}
      badge={<TonightBadge located={false} />}
    >
      <Text weight="medium">{title}</Text>
      {!!view.rowSubtitle && (
        <Text size="small" color="textSecondary">
          {view.rowSubtitle}
        </Text>
      )}
      <TonightChip chip={view.chip} />
    </RouteRow>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  hint: { fontStyle: 'italic' },
});
