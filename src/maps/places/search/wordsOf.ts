import type { PlaceSuggestion } from '../place.types';

/** The name of a suggested place, and its region or address. */
export const wordsOf = ({ placePrediction: { text, structuredFormat } }: PlaceSuggestion) => ({
  text: structuredFormat?.mainText?.text ?? text?.text ?? '',
  secondaryText: structuredFormat?.secondaryText?.text,
});
