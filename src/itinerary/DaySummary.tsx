import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DayItinerary } from '@/records/trip';
import type { LocaleCode } from '@/core/texts/locales';
import { useLocale } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { formatDate } from '@/trips/words/formatDate';
import { formatDay } from '@/trips/words/formatDay';

import { DayPictures } from './DayPictures';
import { nightPlaceOf } from './stayView';

/** Draws the name of a day and what stands below it. */
export type DayFrame = (day: DayItinerary, name: ReactNode, content: ReactNode) => ReactNode;

type Props = {
  day: DayItinerary;
  /** As people count, from 1. */
  number: number;
  date?: string | null;
  /** In place of the day's name, while that is being translated. */
  title?: string;
  pictures?: boolean;
  /** At the end of the first line. */
  end?: ReactNode;
  frame?: DayFrame;
};

/** "Wed, Dec 9". */
export const dayDate = (locale: LocaleCode, date: string | null | undefined): string =>
  formatDate(date, { weekday: 'short', year: undefined }, () => locale);

const plainFrame: DayFrame = (_day, name, content) => (
  <>
    {name}
    {content}
  </>
);

/** A day in a list of days: its number, its name, what it looks like, and where one sleeps. */
export function DaySummary({
  day,
  number,
  date,
  title,
  pictures = true,
  end,
  frame = plainFrame,
}: Props) {
  const locale = useLocale();
  // A line ends before the date and not within it.
  const when = dayDate(locale, date).replaceAll(' ', '\u00a0');
  const night = nightPlaceOf(day);
  const name = !!(title || day.name) && (
    <Text weight="bold" numberOfLines={2}>
      {title || day.name}
    </Text>
  );
  return (
    <View style={styles.summary}>
      <View style={[styles.line, styles.head]}>
        <Text size="caption" weight="bold" color="primary">
          {formatDay(locale, number, when)}
        </Text>
        {/* Where the date leaves no room, they stand below it. */}
        <View style={styles.end}>{end}</View>
      </View>
      {frame(
        day,
        name,
        <>
          {pictures && (
            <View style={styles.pictures}>
              <DayPictures day={day} />
            </View>
          )}
          {night && (
            <View style={styles.line}>
              <Icon name={night.sleeps ? 'hotel' : 'flag'} size={15} color="textSecondary" />
              <Text size="small" color="textSecondary" numberOfLines={1} style={styles.fill}>
                {night.name}
              </Text>
            </View>
          )}
        </>,
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  head: { flexWrap: 'wrap', rowGap: 2 },
  end: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 6,
  },
  fill: { flex: 1 },
  pictures: { marginVertical: space.xs },
});
