// Kotlin and Java as lists: `f("a", b) { c }` is read as ['f', ['(', '"a"', ',', 'b'], ['{', 'c']].
import { existsSync, readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';

const NOT_BUILT = /(^|\/)(test|androidTest|build)\//;
const COMMENT = /\/\*[\s\S]*?\*\/|\/\/.*/;
const TEXT = /"""[\s\S]*?"""|"(?:\\.|[^"\\\n])*"|'(?:\\.|[^'\\])+'/;
/** With all that belongs to it: `@Field`, `this::read`, `Map<String, Uri>?`. */
const NAME = /(?:::|[\w$@.])+(?:<[^-:=(){};]*>)?\??/;
const TOKEN = new RegExp([TEXT, COMMENT, /->/, NAME, /\S/].map((one) => one.source).join('|'), 'g');

/** The texts of the files below a folder whose names end so. */
export function textsUnder(folder, end = /\.(kt|java)$/) {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { recursive: true })
    .filter((name) => end.test(name) && !NOT_BUILT.test(name))
    .map((name) => readFileSync(join(folder, name), 'utf8'));
}

/** All lists of a file: first itself, then what stands in brackets. */
export function listsIn(text) {
  const lists = [[]];
  const open = [lists[0]];
  for (const [token] of text.matchAll(TOKEN)) {
    if (/^\/[/*]/.test(token)) continue;
    if (')]}'.includes(token)) open.pop();
    else if ('([{'.includes(token)) {
      const list = [token];
      open.at(-1).push(list);
      open.push(list);
      lists.push(list);
    } else open.at(-1).push(token);
  }
  if (open.length !== 1) throw new Error(`Brackets that don't match: ${text.slice(0, 300)}`);
  return lists;
}
export const isList = (bracket) => (token) => Array.isArray(token) && token[0] === bracket;

/** What begins with certain words, each up to the next. */
export const statementsIn = (list, words) =>
  [...list.keys()]
    .filter((at) => words.test(list[at]))
    .map((at, index, starts) => list.slice(at, starts[index + 1]));

/** What commas divide in brackets. */
export function partsOf([, ...tokens]) {
  const parts = [[]];
  for (const token of tokens) {
    if (token === ',') parts.push([]);
    else parts.at(-1).push(token);
  }
  return parts.filter((part) => part.length);
}

/** The types of parameters: `value: Type` in Kotlin, or `Type value` in Java, where objects may be null. */
export const typesOf = (list) =>
  partsOf(list).map((part) => {
    if (part.includes(':')) return part[part.indexOf(':') + 1];
    const type = String(part.at(-2));
    return /^[A-Z]/.test(type) ? `${type}?` : type;
  });

const nameOf = (path) => String(path).split('.').pop();

/** Tells which texts an expression stands for: one, those of an array, or itself if nobody says. */
export function readerOfTexts(lists) {
  const values = new Map();
  for (const list of lists) {
    list.forEach((token, at) => {
      if (token !== '=') return;
      const name = list[at - 2] === ':' ? list[at - 3] : list[at - 1];
      const value = list.slice(at + 1, at + 3);
      if (!values.has(name) && nameOf(value[0]) !== name) values.set(name, value);
    });
  }
  return function read(expression) {
    const items = expression.find(Array.isArray);
    if (items) return partsOf(items).flatMap(read);
    const [token] = expression;
    if (token.startsWith('"')) return [token.slice(1, -1)];
    const value = values.get(nameOf(token));
    return value ? read(value) : [token];
  };
}
