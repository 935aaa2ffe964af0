import type { IconName } from '@/core/ui/Icon';
import type { ColorName } from '@/core/ui/themeColors';

interface WeatherIcon {
  name: IconName;
  /** Left out where the sun shines. */
  color?: ColorName;
}

export const SUN = '#e8891c';

// The first words that fit count: "light rain with thunder" is a thunderstorm.
const ICONS: [RegExp, WeatherIcon, night?: WeatherIcon][] = [
  [/sunny/, { name: 'sun' }],
  [/clear/, { name: 'sun' }, { name: 'moon', color: 'secondary' }],
  [/partly cloudy/, { name: 'partly-sunny' }, { name: 'cloud', color: 'textSecondary' }],
  [/cloudy|overcast/, { name: 'cloud', color: 'textSecondary' }],
  [/mist|fog/, { name: 'fog', color: 'textSecondary' }],
  [/snow|sleet|blizzard/, { name: 'snow', color: 'info' }],
  [/thunder/, { name: 'storm', color: 'secondary' }],
  [/rain|drizzle|torrential/, { name: 'rain', color: 'info' }],
  [/(?:)/, { name: 'partly-sunny' }, { name: 'cloud', color: 'textSecondary' }],
];

/** Without an hour it is day. */
export function weatherIcon(condition: string | null | undefined, hour = 12): WeatherIcon {
  const words = condition?.toLowerCase() ?? '';
  const [, byDay, byNight] = ICONS.find(([pattern]) => pattern.test(words))!;
  return (hour >= 20 || hour < 6) && byNight ? byNight : byDay;
}
