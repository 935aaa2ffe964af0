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

/** How many characters of a script come from which source. */
export function sizesOfSources(script, map) {
  const sizes = new Map();
  const lines = script.split('\n');
  let source = 0;
  map.mappings.split(';').forEach((line, at) => {
    let column = 0;
    let owner = null;
    const count = (end) => owner && sizes.set(owner, (sizes.get(owner) ?? 0) + end - column);
    for (const segment of line ? line.split(',') : []) {
      const [columns, sources] = numbers(segment);
      count(column + columns);
      column += columns;
      if (sources !== undefined) source += sources;
      owner = sources === undefined ? null : map.sources[source];
    }
    count(lines[at]?.length ?? column);
  });
  return sizes;
}

/** "node_modules/a/b/c.js" belongs to the package a, and a file of ours stands for itself. */
export const moduleOf = (source) =>
  /.*node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(source)?.[1] ?? source.replace(/^.*?(?=src\/)/, '');
