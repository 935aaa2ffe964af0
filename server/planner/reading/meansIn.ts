import { has } from '../words/lexicon';
import { wantsCar, wantsTrain } from './wantsTrain';
import type { PlanRequest, Wish } from './wish.types';

const roadTrips = ['road_trip', 'rv_trip'];

/** How the traveller wants to go. Whoever flies there or rents a car doesn't drive from home. */
export function meansIn(
  said: string,
  { focusTags }: Pick<PlanRequest, 'focusTags'>,
): Pick<Wish, 'byTrain' | 'byCar'> {
  const byTrain = wantsTrain(said);
  if (!wantsCar(said) && !focusTags.some((tag) => roadTrips.includes(tag))) return { byTrain };
  const isThere = has(said, 'rentalCar') || (has(said, 'flying') && !byTrain);
  return { byTrain, byCar: isThere ? 'there' : 'from_home' };
}
