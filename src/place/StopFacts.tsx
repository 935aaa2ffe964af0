/*
 * Shows the kind of a stop, its opening time, its booking and the chip of the night's stay.
 * `StopFact` is the common row of icon and text, used by the cards and the address as well. The
 * opening time depends on the present moment, which `useNow` supplies, and disappears when that
 * time has come on the day of the visit.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon, type IconName } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import { ReservationChip } from '@/itinerary/ReservationChip';
import { stayChip } from '@/itinerary/stayView';
import { TonightChip } from '@/itinerary/TonightChip';
import { stayOf } from '@/trips/facts/dayStay';
import { openingTimeOf } from '@/trips/facts/openingTime';
import { hhmmToMinutes } from '@/trips/timing/reservation';
import { tripClock } from '@/trips/timing/tripClock';
import { stopKindOf } from '@/trips/words/stopKind';
import { stopKindTexts } from '@/trips/words/stopKindTexts';

import { stopCardTexts } from './stopCardTexts';
import type { ShownStop } from './shownStop';

/** One thing to know of a stop. */
export const StopFact = ({ icon, text }: { icon: IconName; text: string }) => (
  <View style={styles.fact}>
    <Icon name={icon} size={15} color="textSecondary" />
    <Text size="small" color="textSecondary" style={styles.text}>
      {text}
    </Text>
  </View>
);

/** What a stop is, when it opens, and where the night's stay comes from. */
export function StopFacts({ stop, place }: ShownStop) {
  const t = useTexts(stopCardTexts, stopKindTexts);
  const kind = stopKindOf(stop);
  const opening = openingTimeOf(stop);
  // Once the door is open, nobody needs to know when it opens.
  const isOpened = useNow(() => {
    // Day and minutes are taken in the stop's own timezone, not the phone's. The opening time goes
    // only if the visit is today: opening at 09:30, minute 570, it still shows at minute 569 and
    // is gone at 570. A time that can't be read counts as Infinity and so never as passed; without
    // a place, the stop has no day to compare.
    const { date, minutes } = tripClock(clock.today(), stop.timezone);
    return place?.date === date && (hhmmToMinutes(opening) ?? Infinity) <= minutes;
  });
  return (
    <>
      <View style={styles.facts}>
        <StopFact icon={kind.icon} text={t(kind.text)} />
        {opening && !isOpened && (
          <StopFact icon="clock" text={t('stop_card.opens_at', { time: opening })} />
        )}
      </View>
      <ReservationChip booking={stop.booking} />
      {place?.tonight && <TonightChip chip={stayChip(stayOf(place.tonight))} />}
    </>
  );
}

const styles = StyleSheet.create({
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.l, rowGap: space.xs },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
  text: { flexShrink: 1 },
});
