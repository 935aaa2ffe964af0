// Expo's modules: what their `ModuleDefinition` offers, and the classes of Kotlin that JavaScript fills.
import {
  isList,
  listsIn,
  partsOf,
  readerOfTexts,
  statementsIn,
  textsUnder,
  typesOf,
} from './source.mjs';

const OFFERS =
  /^((Static)?(Async)?Function|Property|Constant|Name|Events|Constructor|Class|View|Prop)(<|$)/;
const DECLARES = /^(class|interface|object|fun|val|var|typealias)$/;

/** What a lambda takes: `{ file: File, options: Options? -> … }`. */
const takenBy = (lambda) => typesOf(lambda.slice(0, Math.max(0, lambda.indexOf('->'))));

/** Each offer is `Kind("name", …) { parameters -> … }`. Those of a class or a view hold others. */
function define(list, textsOf, functions) {
  const found = { events: [], members: {}, classes: {}, props: {}, takes: [] };
  for (const [offer, ...rest] of statementsIn(list, OFFERS)) {
    const [kind] = offer.split('<');
    const brackets = rest.find(isList('('));
    const args = partsOf(brackets ?? []);
    const texts = args.flatMap(textsOf);
    const name = texts[0]?.replace('::class', '');
    // There may be a word between them: `("name") Coroutine {`.
    const after = rest.indexOf(brackets) + 1;
    const body = rest.slice(after, after + 2).find(isList('{')) ?? [];
    if (kind === 'Name') found.name = name;
    else if (kind === 'Events') found.events.push(...texts);
    else if (kind === 'Constructor') found.takes = takenBy(body);
    else if (kind === 'Prop') found.props[name] = takenBy(body).at(-1);
    else if (kind === 'Class' || kind === 'View') {
      const inner = define(body, textsOf, functions);
      // Functions take the object itself first, which JavaScript doesn't pass.
      const [, self] = /(\w+)(?:>|::class)/.exec([offer, ...texts]) ?? [];
      for (const { types } of Object.values(inner.members)) if (types[0] === self) types.shift();
      if (kind === 'Class') found.classes[inner.name ?? name] = inner;
      else found.view ??= inner;
    } else {
      // Some functions stand elsewhere: `Function("read", this::read)`.
      const [, [reference] = []] = args;
      const types = reference
        ? (functions[reference.split('::').pop()] ?? [reference])
        : takenBy(body);
      found.members[name] = { kind, types: types.filter((type) => type !== 'Promise') };
    }
  }
  return found;
}

/** `@Field val name: Type`, or `@Field val isNew = true`. */
function fieldOf([, ...rest]) {
  const at = rest.findIndex((token) => /^va[lr]$/.test(token));
  const [, name, , type] = rest.slice(at);
  const key = isList('(')(rest[0]) ? JSON.parse(rest[0].at(-1)) : name;
  const isRequired = rest.slice(0, at).includes('@Required');
  return [key, { type: /^(true|false)$/.test(type) ? 'Boolean' : type, isRequired }];
}

/** The value of an enum: `NAME("name")`, or only its name. */
function valueOf([name, list]) {
  const text = list?.[1];
  return /^("|-?\d)/.test(text) ? JSON.parse(text) : (text ?? name);
}

/** What functions take, and the classes that they take: enums with their values, and others with fields. */
function declaredIn(lists) {
  const functions = {};
  const classes = {};
  for (const [kind, name, ...rest] of lists.flatMap((list) => statementsIn(list, DECLARES))) {
    const brackets = rest.find(isList('(')) ?? [];
    const body = rest.find(isList('{')) ?? [];
    if (kind === 'fun') functions[name] = typesOf(brackets);
    else if (kind === 'typealias') classes[name] = { is: rest[1], fields: {} };
    else if (rest.includes('Enumerable')) {
      const end = body.includes(';') ? body.indexOf(';') : body.length;
      classes[name] = { values: partsOf(body.slice(0, end)).map(valueOf) };
    } else if (kind === 'class' && rest.includes(':')) {
      const is = rest.includes('Record') ? 'Record' : rest[rest.indexOf(':') + 1];
      const fields = statementsIn([...brackets, ...body], /^@Field$/).map(fieldOf);
      classes[name] = { is, fields: Object.fromEntries(fields) };
    }
  }
  return { functions, classes };
}

export function expoModules(libraries) {
  const projects = libraries.flatMap((library) => library.projects);
  const core = projects.find(({ name }) => name === 'expo-modules-core').sourceDir;
  const shared = textsUnder(core, /interfaces\/.*\.java$/).flatMap(listsIn);
  const found = {};
  for (const { sourceDir, modules } of projects) {
    const files = modules.length ? textsUnder(sourceDir).map(listsIn) : [];
    const textsOf = readerOfTexts([...files.flat(), ...shared]);
    const { classes } = declaredIn(files.flat());
    for (const { classifier } of modules) {
      const name = classifier.split('.').pop();
      const file = files.find(([top]) => top[top.indexOf(name) - 1] === 'class') ?? [];
      const body = file.map((list) => list[list.indexOf('ModuleDefinition') + 1]).find(isList('{'));
      if (!body) throw new Error(`${classifier}: its sources have no ModuleDefinition`);
      const module = define(body, textsOf, declaredIn(file).functions);
      found[module.name ?? name] = { ...module, types: classes };
    }
  }
  return found;
}
