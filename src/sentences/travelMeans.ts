import { anyPhrase } from './phrases';
import { plainRequest } from './plainRequest';
import words from './travelMeans.json';

export type SpokenMeans = keyof typeof words;

// In this order: the Japanese word for a train ends with the one for a car.
const means = (Object.keys(words) as SpokenMeans[]).map((mode) => ({
  mode,
  says: anyPhrase(Object.values(words[mode]).flat()),
}));

/** How somebody wants to travel, and the request without it: "on foot" is no part of a name. */
export function travelMeans(request: string): { mode: SpokenMeans; rest: string } | null {
  const { text, said } = plainRequest(request);
  for (const { mode, says } of means) {
    const found = says.exec(text);
    if (!found) continue;
    const words = said(found.index, found.index + found[0].length);
    return { mode, rest: request.normalize('NFC').replace(words, ' ') };
  }
  return null;
}
