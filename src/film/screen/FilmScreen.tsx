import { useEffect, useEffectEvent, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { IconButton } from '@/core/ui/IconButton';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';
import { keepAwake } from '@/platform/screen/keepAwake';
import { freeOrientation } from '@/platform/screen/orientation';
import { mapRouteOf } from '@/trips/facts/overviewRoute';
import { allDaysOf } from '@/trips/facts/tripDays';
import { dayLoader } from '@/trips/open/dayLoader';
import { tripLoader } from '@/trips/open/tripLoader';
import { addressWith } from '@/trips/open/tripSource';
import { useOpenTrip } from '@/trips/open/useOpenTrip';

import { startDayOf } from '../trip/startDay';
import type { FilmAddress } from './filmAddress';
import { FilmView } from './FilmView';

const close = () => router.backOr('/');

/** Lets a trip fly by: as a whole, or the day that the address names. */
export function FilmScreen({ address: { trip: asked, dayId } }: { address: FilmAddress }) {
  const { loader, state } = useOpenTrip(asked, () => tripLoader(asked), { looksAgain: false });
  const { trip, offline, problem } = state;
  const [scope, choose] = useState(dayId);
  useEffect(() => keepAwake('film'), []);
  useEffect(freeOrientation, []);
  if (!trip) return <Waiting onRetry={problem ? loader.load : undefined} />;
  if (scope === undefined)
    choose(startDayOf(mapRouteOf(trip), allDaysOf(trip), trip, clock.today()));

  const film = { trip, address: addressWith(asked, trip), isOffline: offline, choose, close };
  return scope ? (
    <FilmOfDay key={scope} dayId={scope} {...film} />
  ) : (
    <FilmView key="trip" day={null} {...film} />
  );
}

type DayProps = Omit<Parameters<typeof FilmView>[0], 'day'> & { dayId: number };

/** A day that can't be had gives way to the whole trip. */
function FilmOfDay({ dayId, ...film }: DayProps) {
  const { address, choose } = film;
  const { state } = useOpenTrip(address, () => dayLoader(dayId, address), { looksAgain: false });
  const { day, problem } = state;
  const isMissing = !day && !!problem;
  const giveWay = useEffectEvent(() => choose(null));
  useEffect(() => {
    if (isMissing) giveWay();
  }, [isMissing]);
  return day ? <FilmView day={day} {...film} /> : <Waiting />;
}

function Waiting({ onRetry }: { onRetry?: () => void }) {
  const t = useTexts(commonTexts);
  const { colors } = useColors();
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <View style={[styles.close, { top: top + space.m }]}>
        <IconButton icon="close" label={t('common.close')} onPress={close} />
      </View>
      {onRetry ? (
        <ErrorNotice text={t('common.failed_to_load_trip')} onRetry={onRetry} />
      ) : (
        <ActivityIndicator size="large" color={colors.primary} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center', padding: space.l },
  close: { position: 'absolute', start: space.m },
});
