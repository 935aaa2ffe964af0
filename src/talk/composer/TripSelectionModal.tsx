/*
 * Shows the trips a request could have meant, numbered from 1, and reports the id of the one
 * tapped. The line below a title is put together from region, length and last change, and gets a
 * time of day only where another trip would read the same. It keeps no state, so hiding the sheet
 * after a choice is left to the parent.
 */
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { VoiceTripOption } from '@/records/voiceCommand';
import { formatDate, getLocaleForDateFormatting } from '@/trips/words/formatDate';
import { timeOfDay } from '@/trips/words/timeOfDay';

import { composerTexts } from './composerTexts';

type Props = {
  visible: boolean;
  trips: readonly VoiceTripOption[] | null | undefined;
  onSelectTrip: (id: string) => void;
  onClose: () => void;
};

/** A request that fits several trips: which one was meant? */
export function TripSelectionModal({ visible, trips, onSelectTrip, onClose }: Props) {
  const t = useTexts(composerTexts, commonTexts);
  const locale = useLocale();
  // Missing parts go together with their separator, and a count of 0 is treated as missing. A
  // region, no days and a date give just 'region · date'.
  const details = ({ region, no_of_days: count, updated_at }: VoiceTripOption) => {
    // The check comes first because a Date made from undefined is invalid and can't be formatted.
    const date = updated_at
      ? formatDate(new Date(updated_at), {}, getLocaleForDateFormatting(locale))
      : '';
    return [
      region,
      !!count && t('common.days_count', { count }),
      !!date && t('audio.updated', { date }),
    ]
      .filter(Boolean)
      .join(' · ');
  };
  /** Of trips that read alike, the time of day tells which was planned last. */
  const textOf = (trip: VoiceTripOption) => {
    const text = details(trip);
    // A twin has another id but the same name and details. Without the comparison of ids every
    // trip would be its own twin.
    const isTwin = (other: VoiceTripOption) =>
      other.id !== trip.id && other.name === trip.name && details(other) === text;
    // Two trips called Rome, alike in region and length and changed on the same day, both get
    // their time. A third, changed a day later, already differs by its date and stays as it is.
    return trip.updated_at && trips?.some(isTwin)
      ? `${text} · ${timeOfDay(trip.updated_at)}`
      : text;
  };
  // A trip without a name is titled by its region, and one without either by the title of the
  // sheet.
  return (
    <BottomSheet visible={visible} title={t('audio.select_trip')} onClose={onClose}>
      <View style={styles.list}>
        <Text color="textSecondary">{t('audio.multiple_trips_found')}</Text>
        <RowGroup>
          {trips?.map((trip, i) => (
            <Row
              key={trip.id}
              leading={<Place number={i + 1} />}
              title={trip.name || trip.region || t('audio.select_trip')}
              text={textOf(trip)}
              opens
              onPress={() => onSelectTrip(trip.id)}
            />
          ))}
        </RowGroup>
      </View>
    </BottomSheet>
  );
}

/**
 * The circle has a fixed size of 32, so the number may grow with the system's font size only up to
 * 1.3 times.
 */
function Place({ number }: { number: number }) {
  const { colors } = useColors();
  return (
    <View style={[styles.number, { backgroundColor: colors.primaryLight }]}>
      <Text tinted size="small" weight="bold" color="primary" maxFontSizeMultiplier={1.3}>
        {number}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.m },
  number: {
    width: 32,
    height: 32,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
