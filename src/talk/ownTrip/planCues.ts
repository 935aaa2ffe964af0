import { anyPhrase } from '@/sentences/phrases';
import { plainRequest } from '@/sentences/plainRequest';

import cues from './planCues.json';

export type PlanCues = Record<keyof typeof cues, boolean>;

const CUES = Object.entries(cues).map(
  ([name, phrases]) => [name, anyPhrase(Object.values(phrases).flat())] as const,
);

/** What a question about one's own plan has a word of, in whichever language. */
export function planCuesIn(said: string): PlanCues {
  const { text } = plainRequest(said);
  return Object.fromEntries(CUES.map(([name, says]) => [name, says.test(text)])) as PlanCues;
}
