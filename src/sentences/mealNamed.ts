import { languagesOf } from './languages';
import { plainRequest } from './plainRequest';

const MEALS = ['breakfast', 'lunch', 'dinner'] as const;
export type NamedMeal = (typeof MEALS)[number];

/** The meal that a name stands for: "Mittagessen" is lunch. */
export function mealNamed(name: string): NamedMeal | undefined {
  const { text } = plainRequest(name);
  return MEALS.find((meal) => languagesOf(text).some(({ list }) => list(meal).test(text)));
}
