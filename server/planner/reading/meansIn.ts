import { has } from '../words/lexicon';
import type { TripWords } from '../words/tripWords';
import { saysFlight, trainFrom, wantsCar, wantsTrain } from './wantsTrain';
import type { PlanRequest, Wish } from './wish.types';

const roadTrips = ['road_trip', 'rv_trip'];

/**
 * How the traveller wants to go. Whoever flies there or rents a car doesn't drive from home. `lead` is
 * what is said of the way from there to the first place.
 */
export function meansIn(
  said: string,
  { focusTags }: Pick<PlanRequest, 'focusTags'>,
  lead: string | null = null,
): Pick<Wish, 'byTrain' | 'byCar' | 'trainFrom' | 'flies'> {
  const byTrain = wantsTrain(said);
  const flies = saysFlight(said);
  if (!wantsCar(said) && !focusTags.some((tag) => roadTrips.includes(tag)))
    return byTrain ? { byTrain, flies, trainFrom: trainFrom(said, lead) } : { byTrain, flies };
  const isThere = has(said, 'rentalCar') || (has(said, 'flying') && !byTrain);
  return { byTrain, flies, byCar: isThere ? 'there' : 'from_home' };
}

/** The same in words: "By car". */
export function meansSaid({ byCar, byTrain }: Pick<Wish, 'byTrain' | 'byCar'>, words: TripWords) {
  const car = byCar && (byCar === 'there' ? 'asked_rental_car' : 'asked_car');
  return [car, byTrain && 'asked_train'].flatMap((key) =>
    key ? words.say(key as 'asked_car', {}) : [],
  );
}
