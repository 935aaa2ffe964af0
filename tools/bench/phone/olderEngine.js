/* global LETTERS */
// What this engine lacks of what the app uses. It has to run first.
const Native = RegExp;
const { exec } = Native.prototype;
const known = new Map();

/** A pattern without `\p{…}` and without names, and the names of its groups. */
function older(source) {
  const names = [''];
  let isInClass = false;
  const pattern = source.replace(
    /\\([pP])\{([\w=]+)\}|\\[^]|\(\?<(\w+)>|\((?!\?)|[[\]]/g,
    (part, p, property, name) => {
      if (p) return isInClass ? LETTERS[property] : `[${p === 'P' ? '^' : ''}${LETTERS[property]}]`;
      if (part === '[') isInClass = true;
      if (part === ']') isInClass = false;
      if (part[0] !== '(' || isInClass) return part;
      names.push(name);
      return '(';
    },
  );
  return { pattern, names };
}

function execWithNames(names) {
  return function (text) {
    const found = exec.call(this, text);
    if (found) found.groups = {};
    names.forEach((name, i) => {
      if (found && name) found.groups[name] ??= found[i];
    });
    return found;
  };
}

globalThis.RegExp = function (source, flags) {
  if (source instanceof Native || !/\\p\{|\(\?<\w/i.test(source)) return new Native(source, flags);
  const key = `${flags} ${source}`;
  if (known.has(key)) return known.get(key);
  const { pattern, names } = older(source);
  const made = new Native(pattern, flags);
  if (names.some(Boolean)) made.exec = execWithNames(names);
  // The phone compiles only once what stands in the code. Patterns with names are mostly put together.
  else known.set(key, made);
  return made;
};
RegExp.prototype = Native.prototype;

function at(index) {
  return this[index < 0 ? this.length + index : index];
}
for (const { prototype } of [Array, String, Float64Array])
  Object.defineProperty(prototype, 'at', { value: at });

const clear = clearTimeout;
globalThis.clearTimeout = (timer) => timer !== undefined && clear(timer);
globalThis.performance = { now: Date.now };
globalThis.console = { log: print, warn: print, error: print };
