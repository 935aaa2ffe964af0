import { allSettlements } from './settlements';
import { allTowns } from './towns';
import { allRivers } from './water';
import { allCountries, worldAround } from './world';

const pause = () => new Promise((resolve) => setTimeout(resolve, 20));

/** Reads the world ahead of the first map, in steps that let other calls through. */
export async function prepareMaps(): Promise<void> {
  const steps = [
    allCountries,
    allSettlements,
    allTowns,
    () => worldAround('50m', 2, 2, 1),
    () => worldAround('10m', 7, 60, 49),
    allRivers,
  ];
  for (const step of steps) {
    await pause();
    step();
  }
}
