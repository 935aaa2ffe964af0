import { inSlices } from '@/core/tools/inSlices';

import { loadRoadGraph } from './loadRoadGraph';
import type { RoadGraph, StreetFile } from './street.types';

/** Characters between two chances to rest. */
const RUN = 16_000;
/** The fields that make up nearly all of a file. */
const NUMBERS = ['nodes', 'edges', 'turns'];

interface Span {
  field: string;
  start: number;
  end: number;
}

/**
 * Where the numbers of a field stand in the text. A quoted word before a colon is always a field:
 * within the name of a street its quotes would be escaped. Most fields stand in the usual order,
 * so that looking on from the one before saves a walk through the whole text.
 */
function findNumbers(text: string, field: string, before: number): Span | null {
  const name = `"${field}"`;
  for (const from of [before, 0])
    for (let at = text.indexOf(name, from); at >= 0; at = text.indexOf(name, at + 1)) {
      const start = text.indexOf('[', at) + 1;
      if (text.slice(at + name.length, start).trim() !== ':[') continue;
      const end = text.indexOf(']', start);
      return end < 0 ? null : { field, start, end };
    }
  return null;
}

/** The platform's parser reads numbers fastest, but takes no rest: so it gets them in pieces. */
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
    yield;
  }
  return numbers;
}

function* readStreetFile(text: string): Generator<void, StreetFile> {
  const lists: Record<string, Int32Array> = {};
  const spans: Span[] = [];
  for (const field of NUMBERS) {
    const span = findNumbers(text, field, spans[spans.length - 1]?.end ?? 0);
    if (span) spans.push(span);
    yield;
  }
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
