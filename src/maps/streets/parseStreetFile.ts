import { inSlices } from './inSlices';
import { loadRoadGraph } from './loadRoadGraph';
import type { RoadGraph, StreetFile } from './street.types';

/** Characters between two chances to rest. */
const RUN = 16_000;
/** The fields that make up nearly all of a file. */
const NUMBERS = ['nodes', 'edges', 'turns'] as const;

/** Where the numbers of a field stand in the text. A quoted word before a colon is a field's name, never part of a street's. */
function findNumbers(text: string, field: string): [start: number, end: number] | null {
  const name = `"${field}"`;
  for (let at = text.indexOf(name); at >= 0; at = text.indexOf(name, at + 1)) {
    const start = text.indexOf('[', at);
    if (text.slice(at + name.length, start).trim() !== ':') continue;
    const end = text.indexOf(']', start);
    return end < 0 ? null : [start + 1, end];
  }
  return null;
}

/** The platform's own parser is the fastest reader of numbers, but takes no rest: it gets them in pieces. */
function* readNumbers(text: string, start: number, end: number): Generator<void, Int32Array> {
  const pieces: Int32Array[] = [];
  let count = 0;
  for (let at = start; at < end;) {
    const comma = at + RUN < end ? text.indexOf(',', at + RUN) : -1;
    const stop = comma < 0 || comma > end ? end : comma;
    const piece = new Int32Array(JSON.parse(`[${text.slice(at, stop)}]`));
    pieces.push(piece);
    count += piece.length;
    at = stop + 1;
    yield;
  }
  const numbers = new Int32Array(count);
  let filled = 0;
  for (const piece of pieces) {
    numbers.set(piece, filled);
    filled += piece.length;
  }
  return numbers;
}

function* readStreetFile(text: string): Generator<void, StreetFile> {
  const lists: Partial<Record<(typeof NUMBERS)[number], Int32Array>> = {};
  const spans = NUMBERS.flatMap((field) => {
    const span = findNumbers(text, field);
    return span ? [{ field, start: span[0], end: span[1] }] : [];
  });
  let rest = '';
  let read = 0;
  for (const { field, start, end } of spans.sort((a, b) => a.start - b.start)) {
    lists[field] = yield* readNumbers(text, start, end);
    rest += text.slice(read, start);
    read = end;
  }
  return { ...JSON.parse(rest + text.slice(read)), ...lists };
}

/** The streets in the text of a street file. Fails when it is damaged or of another version. */
export const parseStreetFile = (text: string): Promise<RoadGraph> =>
  inSlices(
    (function* () {
      return yield* loadRoadGraph(yield* readStreetFile(text));
    })(),
  );
