/**
 * Shapes the weather of a place of arrival and, if asked for, of departure: the conditions now,
 * then days that may hold their hours. Nearly every field is optional, so a reader must check each
 * level before going deeper.
 */
export interface WeatherCondition {
  text?: string;
  icon?: string;
}

export interface HourForecast {
  /** "YYYY-MM-DD HH:MM" on the clocks of the place. */
  time: string;
  temp_c?: number;
  temp_f?: number;
  condition?: WeatherCondition;
  /**
   * May be text, unlike `daily_chance_of_rain`: convert it before comparing.
   */
  chance_of_rain?: number | string;
}

export interface DayForecast {
  date: string;
  day: {
    maxtemp_c?: number;
    maxtemp_f?: number;
    mintemp_c?: number;
    mintemp_f?: number;
    daily_chance_of_rain?: number;
    daily_chance_of_snow?: number;
    condition?: WeatherCondition;
  };
  astro?: { sunrise?: string; sunset?: string };
  hours?: HourForecast[];
}

export interface PlaceForecast {
  location?: { name?: string };
  current?: {
    temp_c?: number;
    temp_f?: number;
    feelslike_c?: number;
    feelslike_f?: number;
    condition?: WeatherCondition;
    humidity?: number;
    uv?: number;
  };
  forecast?: DayForecast[];
}

export interface WeatherForecast {
  arrival?: PlaceForecast;
  /** Only when a starting place was asked for. */
  departure?: PlaceForecast;
}
