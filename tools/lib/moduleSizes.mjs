import { readScript } from './scriptModules.mjs';

const DIGITS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';

/** The numbers of one segment of a source map, which are written in base 64, five bits a digit. */
function numbers(segment) {
  const found = [];
  let value = 0;
  let shift = 0;
  for (const digit of segment) {
    const bits = DIGITS.indexOf(digit);
    value |= (bits & 31) << shift;
    shift += 5;
    if (bits & 32) continue;
    found.push(value & 1 ? -(value >> 1) : value >> 1);
    value = shift = 0;
  }
  return found;
}

/** The source file of each module of a script, by the module's number. */
export function sourcesOfModules(script, map) {
  const lines = [];
  let source = 0;
  for (const line of map.mappings.split(';')) {
    let first = null;
    for (const segment of line ? line.split(',') : []) {
      const [, sources] = numbers(segment);
      if (sources === undefined) continue;
      source += sources;
      first ??= map.sources[source];
    }
    lines.push(first);
  }
  return readScript(script).modules.map(({ id, line }) => [id, lines[line - 1] ?? 'unknown']);
}

/** "node_modules/a/b/c.js" belongs to the package a, "src/trips/plan/x.ts" to the folder src/trips/plan. */
export const moduleOf = (source) =>
  (/.*node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(source) ??
    /(src(?:\/[^/]+){1,2})\//.exec(source))?.[1] ?? source;
