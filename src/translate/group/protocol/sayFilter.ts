import { DUPLICATE_SUPPRESS_WINDOW_MS, SAY_RATE_LIMIT, SAY_RATE_WINDOW_MS } from './limits';

/** Whether what one traveller says goes to all: not the same twice at once, and not too much. */
export function sayFilter() {
  let last = { body: '', sourceLanguage: '', at: -Infinity };
  let accepted: number[] = [];

  return (body: string, sourceLanguage: string, now: number): boolean => {
    const isRepeat = body === last.body && sourceLanguage === last.sourceLanguage;
    if (isRepeat && now - last.at < DUPLICATE_SUPPRESS_WINDOW_MS) return false;
    accepted = accepted.filter((at) => now - at < SAY_RATE_WINDOW_MS);
    if (accepted.length >= SAY_RATE_LIMIT) return false;
    accepted.push(now);
    last = { body, sourceLanguage, at: now };
    return true;
  };
}
