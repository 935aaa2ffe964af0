import { ScrollView, StyleSheet, View } from 'react-native';

import { formatPercent } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { WeatherSummary } from '@/trips/weather/weatherSummary';

import type { hoursToShow } from './hoursToShow';
import { temperaturesOf } from './temperaturesOf';
import { todayTexts } from './todayTexts';
import { SUN, weatherIcon } from './weatherIcons';

export const STRIP_HEIGHT = 84;

type Hour = ReturnType<typeof hoursToShow>[number];
type Props = { summary: WeatherSummary; hours: Hour[] };

/** The weather of a day at a glance, and then hour by hour. */
export function WeatherStrip({ summary, hours }: Props) {
  const { colors } = useColors();
  const locale = useLocale();
  const sky = weatherIcon(summary.forecastConditionText ?? summary.conditionText);
  const rain = summary.chanceOfRain ?? 0;
  return (
    <View style={[styles.strip, { backgroundColor: colors.backgroundTertiary }]}>
      <View style={styles.day}>
        <Icon name={sky.name} size={24} color={sky.color} tint={sky.color ? undefined : SUN} />
        <Text tinted size="small" weight="bold">
          {temperaturesOf(summary)}
        </Text>
        {rain > 0 && (
          <View style={styles.rain}>
            <Icon name="droplet" size={12} color="info" />
            <Text tinted size="caption" color="textSecondary">
              {formatPercent(locale, rain)}
            </Text>
          </View>
        )}
      </View>
      {hours.length > 0 && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.hours}
          style={[styles.scroll, { borderColor: colors.border }]}
        >
          {hours.map((hour) => (
            <HourColumn key={`${hour.location} ${hour.key}`} hour={hour} />
          ))}
        </ScrollView>
      )}
    </View>
  );
}

function HourColumn({ hour }: { hour: Hour }) {
  const t = useTexts(todayTexts);
  const isHour = hour.type === 'hour';
  const icon = isHour
    ? weatherIcon(hour.conditionText, hour.hour)
    : { name: hour.type, color: undefined };
  const time = isHour ? `${hour.hour}:00` : hour.label;
  return (
    <>
      {hour.place && (
        <View style={styles.hour}>
          <Icon name="pin" size={16} color="primary" />
          <Text tinted size="caption" weight="bold" color="primary" numberOfLines={1}>
            {hour.place}
          </Text>
        </View>
      )}
      <View style={styles.hour}>
        <Text tinted size="caption" color="textSecondary">
          {time}
        </Text>
        <Icon name={icon.name} size={20} color={icon.color} tint={icon.color ? undefined : SUN} />
        <Text tinted size="caption" weight={isHour ? 'bold' : 'regular'}>
          {isHour ? `${hour.temp}°` : t(`weather.${hour.type}`)}
        </Text>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: STRIP_HEIGHT,
    borderRadius: radius.m,
    overflow: 'hidden',
  },
  day: { alignItems: 'center', gap: 2, paddingHorizontal: space.m },
  rain: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  scroll: { flex: 1, borderStartWidth: StyleSheet.hairlineWidth },
  hours: { alignItems: 'center', gap: space.l, paddingHorizontal: space.m },
  hour: { alignItems: 'center', gap: space.xs },
});
