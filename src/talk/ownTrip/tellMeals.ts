import { isRestaurantType, placeTypesOf } from '@/trips/facts/placeTypes';
import { buildOfflineDayPlan } from '@/trips/timing/dayPlan';
import { daySchedule } from '@/trips/timing/daySchedule';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import { dateInWords } from './dateInWords';
import { findOwnDay } from './ownDay';
import { ownQuestionTexts } from './ownQuestionTexts';
import type { Teller } from './teller.types';

const { t } = ownQuestionTexts;

const NOON = 11 * 60;
const AFTERNOON = 16 * 60;

const isMeant = {
  lunch: (minutes: number) => minutes >= NOON && minutes < AFTERNOON,
  dinner: (minutes: number) => minutes >= AFTERNOON,
  meals: (minutes: number) => minutes >= NOON,
};

/** Where and when one eats on a day. */
export const tellMeals =
  (which: keyof typeof isMeant): Teller =>
  async ({ date, context, isOnline }) => {
    const own = await findOwnDay(date, context, isOnline);
    if (!own) return null;
    const plan = buildOfflineDayPlan(own.trip.bundle, own.number);
    const tables = (plan ? daySchedule(plan) : []).filter(({ stop, arrivalMinutes }) => {
      const place = plan?.stopsByKey.get(stop.stopKey);
      return place && isRestaurantType(placeTypesOf(place)) && isMeant[which](arrivalMinutes);
    });
    return () => {
      const day = { date: dateInWords(date) };
      if (!tables.length) return t(`own_question.no_${which}`, day);
      const places = tables.map(({ stop, arrivalMinutes }) =>
        t('own_question.place_at', { place: stop.name, time: minutesToHHMM(arrivalMinutes) }),
      );
      return t(`own_question.${which}`, { ...day, places: places.join(' · ') });
    };
  };
