/**
 * Reads the modules back out of an exported script. Each is one call of __d: its code, its number
 * and what it needs, where "paths" names the scripts of what it loads on demand.
 */
const MODULE = /^__d\(([^]*),(\d+),(\[[\d,]*\]|\{[^{}]*(?:\{[^{}]*\})?\})\);\s*$/;

function needsOf(code, map) {
  const value = JSON.parse(map);
  if (Array.isArray(value)) return { now: value, later: [] };
  const { paths, ...places } = value;
  // The last thing that a module is given is the list of what it needs, mostly called "d".
  const list = /^\w*\s*\(([^)]*)\)/.exec(code)?.[1].split(',').at(-1).trim() ?? 'd';
  const name = list.replace('$', '\\$');
  const onDemand = new Set(
    [...code.matchAll(new RegExp(`\\(${name}\\[(\\d+)\\],${name}\\.paths`, 'g'))].map(([, n]) => n),
  );
  const all = Object.entries(places);
  return {
    now: all.filter(([place]) => !onDemand.has(place)).map(([, id]) => id),
    later: all.filter(([place]) => onDemand.has(place)).map(([, id]) => id),
    places,
    paths,
  };
}

/** What stands before the modules, the modules, and what starts them. */
export function readScript(script) {
  // A script that is loaded on demand keeps its modules in a function, which ends here.
  const text = script.replace(/^\/\/# \w+=.*$/gm, '').replace(/\n\}\);\s*$/, '\n');
  const starts = [...text.matchAll(/^__d\(/gm)].map(({ index }) => index);
  if (!starts.length) return { modules: [], runs: [] };
  const runsFrom = text.search(/^__r\(\d+\);/m);
  const end = runsFrom < 0 ? text.length : runsFrom;
  const modules = starts.map((start, n) => {
    const source = text.slice(start, starts[n + 1] ?? end);
    const [, code, id, map] = MODULE.exec(source) ?? [];
    if (!code) throw new Error(`A module of another shape: ${source.slice(0, 80)}`);
    return {
      id: Number(id),
      code,
      line: text.slice(0, start).split('\n').length,
      ...needsOf(code, map),
    };
  });
  const runs = [...text.slice(end).matchAll(/^__r\((\d+)\);/gm)].map(([, id]) => Number(id));
  return { modules, runs };
}

/** A module as a script defines it, with the scripts of what it loads on demand. */
export function writeModule({ id, code, now, places, later }, scriptOf) {
  const paths = Object.fromEntries(
    later.flatMap((target) => (scriptOf(target) ? [[target, scriptOf(target)]] : [])),
  );
  return `__d(${code},${id},${JSON.stringify(places ? { ...places, paths } : now)});\n`;
}
