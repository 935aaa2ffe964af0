/*
 * Draws one way of a flight as a row, with departure and arrival at its ends and length and stops
 * between them. With more than one segment, a second row tells each flight and the wait after it.
 * The reckoning of times, days and waits is left to flightTimes, and here the results become
 * words. Both rows of short texts are laid out by Parts.
 */
import { StyleSheet, View } from 'react-native';

import { formatDuration } from '@/core/texts/format';
import { isolated } from '@/core/texts/isolated';
import type { LocaleCode } from '@/core/texts/locales';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import { space } from '@/core/ui/scale';
import { Text, type TextProps } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { FlightItinerary, FlightStopTime } from '@/records/flightOffer';

import { flightTexts } from './flightTexts';
import { clockAt, daysLater, durationMinutes, flightParts } from './flightTimes';

type Props = { itinerary: FlightItinerary; label: string };

/** One way of a journey: when it leaves and arrives, how long it takes, and where one waits. */
export function FlightWay({ itinerary, label }: Props) {
  const t = useTexts(flightTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const { segments } = itinerary;
  // There must be at least one segment, or this line throws; FlightOfferCard sees to that before
  // it draws a way.
  const departure = segments[0].departure;
  const arrival = segments.at(-1)!.arrival;
  const minutes = durationMinutes(itinerary.duration);
  // Each fact is left out on its own: the length when the duration can't be read or is 0, the
  // stops on a direct flight. Three segments make 2 stops.
  const facts = [
    ...(minutes ? [flightLength(locale, minutes)] : []),
    ...(segments.length > 1 ? [t('flight.stops', { count: segments.length - 1 })] : []),
  ];
  return (
    <View style={styles.way}>
      <View style={styles.line}>
        <Text size="caption" weight="medium" color="textSecondary" style={styles.label}>
          {label}
        </Text>
        <StopTime time={departure} />
        <View style={styles.middle}>
          <View style={[styles.track, { backgroundColor: colors.inputBorder }]} />
          <Parts parts={facts} align="center" maxFontSizeMultiplier={1.5} />
        </View>
        <StopTime time={arrival} days={daysLater(departure, arrival)} />
      </View>
      {segments.length > 1 && <Stops itinerary={itinerary} />}
    </View>
  );
}

/**
 * The days can be negative: leaving Tokyo on the 5th and landing in Honolulu on the 4th shows −1.
 * The sign is written by hand, hence Math.abs, and the left-to-right mark before it keeps it ahead
 * of the digit in Arabic too.
 */
function StopTime({ time, days = 0 }: { time: FlightStopTime; days?: number }) {
  return (
    <View>
      <View style={styles.time}>
        <Text weight="bold">{clockAt(time)}</Text>
        {days !== 0 && (
          <Text size="caption" weight="bold" color="warningText">
            {`\u200e${days > 0 ? '+' : '−'}${Math.abs(days)}`}
          </Text>
        )}
      </View>
      <Text size="caption" color="textSecondary">
        {time.iataCode}
      </Text>
    </View>
  );
}

/** "12 h 35 min": on a ticket the minutes count, however long the flight. */
const flightLength = (locale: LocaleCode, minutes: number): string =>
  formatDuration(locale, minutes * 60, 'exact');

/** Lines end between the parts, and within one only where it fills more than a line. */
function Parts({ parts, align, ...text }: TextProps & { parts: string[] }) {
  // The dot belongs to the part before it, so a wrapped line does not begin with one. The caller's
  // text props are spread last and so win over the color set here, which is how a warning gets its
  // own.
  return (
    <View style={[styles.parts, align === 'center' && styles.centred]}>
      {parts.map((part, i) => (
        <Text key={i} size="caption" color="textSecondary" align={align} {...text}>
          {i < parts.length - 1 ? `${part} ·` : part}
        </Text>
      ))}
    </View>
  );
}

function Stops({ itinerary }: { itinerary: FlightItinerary }) {
  const t = useTexts(flightTexts);
  const locale = useLocale();
  const parts = flightParts(itinerary);
  // A flight gives one text, and a second for the wait after it if its minutes are known: from A
  // by way of B to C makes up to three parts. A flight of unknown length still shows its two
  // airports.
  const words = parts.flatMap(({ from, to, minutes, wait }) => {
    const flight = isolated(joinInReadingOrder([from, to]));
    return [
      minutes ? `${flight} ${flightLength(locale, minutes)}` : flight,
      ...(wait?.minutes
        ? [
            t('flight.layover_at', {
              duration: flightLength(locale, wait.minutes),
              airport: joinInReadingOrder(wait.airports),
            }),
          ]
        : []),
    ];
  });
  // A single long wait, from 240 minutes on, colors the whole row and not just its own part.
  const isLong = parts.some(({ wait }) => wait?.isLong);
  return <Parts parts={words} color={isLong ? 'warningText' : 'textSecondary'} />;
}

const styles = StyleSheet.create({
  way: { gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { minWidth: 50 },
  time: { flexDirection: 'row', alignItems: 'flex-start', gap: 2 },
  middle: { flex: 1, gap: space.xs },
  track: { height: 1 },
  parts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
  centred: { justifyContent: 'center' },
});
