/** The lowest score with which a name counts as meant. */
export const MIN_MATCH_SCORE = 0.55;
/** Candidates that are closer than this to the best one could be meant as well. */
const TIE_MARGIN = 0.08;

/** One item when it is clear what was meant, several when the traveller has to choose. */
export function pickBest<T>(candidates: readonly { item: T; score: number }[]): T[] {
  const likely = candidates
    .filter(({ score }) => score >= MIN_MATCH_SCORE)
    .sort((a, b) => b.score - a.score);
  const best = likely[0]?.score ?? 0;
  // Fractions such as 0.9 - 0.82 come out a little too small.
  return likely
    .filter(({ score }) => score === best || best - score < TIE_MARGIN - 1e-9)
    .map(({ item }) => item);
}
