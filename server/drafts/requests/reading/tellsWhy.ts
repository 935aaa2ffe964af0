import { anyOf } from '../../../planner/words/plainText';
import type { Code } from './orderWords';
import reasons from './reasons.json';

const patterns = Object.fromEntries(
  Object.entries(reasons).map(([code, said]) => [code, new RegExp(anyOf(said), 'u')]),
) as Record<Code, RegExp>;

/** "We're invited to friends", "with this sun we'd rather be outside": beside a request, it says why. */
export const tellsWhy = (part: string, code: Code): boolean => patterns[code].test(part);
