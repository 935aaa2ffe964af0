import { anyPhrase } from './phrases';
import { plainRequest } from './plainRequest';
import words from './thisTrip.json';

const trips = Object.entries(words).map(([mine, says]) => ({ mine, says: anyPhrase(says) }));

/** "This trip" read as "my trip", which all rules know. Null for any other request. */
export function asMyTrip(request: string): string | null {
  const { text, said } = plainRequest(request);
  for (const { mine, says } of trips) {
    const found = says.exec(text);
    if (!found) continue;
    const words = said(found.index, found.index + found[0].length);
    return request.normalize('NFC').replace(words.trim(), mine);
  }
  return null;
}
