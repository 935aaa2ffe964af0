import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { sourcesOfModules } from './moduleSizes.mjs';
import { readScript, writeModule } from './scriptModules.mjs';

const SCRIPTS = '/_expo/static/js/web/';
/** Routes that a start needs: the layouts and the first tab. */
const FIRST = /^(_layout|audio)-/;
/** Smaller common parts are cheaper twice than in a request of their own. */
const SMALLEST_PART = 12_000;
/** More at once would hold up a slow phone. */
const LARGEST_REST = 500_000;

/**
 * Runs in the page, before the app: a script that is loaded on demand brings the parts that it
 * shares, whose numbers stand under its own. Their modules come into being together, once all are
 * there: whoever opened a screen of which only some had arrived would break it for good.
 */
function loadWithParts(folder, version, parts, rest) {
  const arrived = (globalThis.__arrived = {});
  let load;
  const pathOf = (name) => `${folder}${name}-${version}.js`;
  const loadWith = async (shared, path) => {
    const paths = [...shared.map((n) => pathOf(`shared.${n}`)), path];
    await Promise.all(paths.map((one) => load(one)));
    for (const one of paths) {
      arrived[one]?.();
      delete arrived[one];
    }
  };
  const loadAll = (path) => loadWith(parts[/(\d+)-\w+\.js$/.exec(path)?.[1]] ?? [], path);
  globalThis.__fetchAllCode = async () => {
    for (const [n, shared] of rest.entries()) await loadWith(shared, pathOf(`rest.${n}`));
  };
  Object.defineProperty(globalThis, '__loadBundleAsync', {
    configurable: true,
    get: () => load && loadAll,
    set: (given) => (load = given),
  });
}

/** In brackets a function is compiled as its script arrives. Otherwise the browser reads all of it twice. */
const onArrival = (path, modules) =>
  `__arrived[${JSON.stringify(path)}]=(function(){\n${modules}});\n`;

/** Where a build with source maps keeps the source file of each module. */
export const MODULES = 'modules.json';

/** The maps fit the scripts as exported, so what they say is kept in another form. */
function keepSources(web, folder, files) {
  const found = [];
  for (const name of files) {
    const map = join(folder, `${name}.map`);
    if (!existsSync(map)) continue;
    const script = readFileSync(join(folder, name), 'utf8');
    found.push(...sourcesOfModules(script, JSON.parse(readFileSync(map, 'utf8'))));
    rmSync(map);
  }
  if (found.length) writeFileSync(join(web, MODULES), JSON.stringify(Object.fromEntries(found)));
}

/** Everything that must be there before these modules can run. */
function closure(roots, modules, without = new Set()) {
  const found = new Set();
  const waiting = [...roots];
  for (let id = waiting.pop(); id !== undefined; id = waiting.pop()) {
    const module = modules.get(id);
    if (!module || found.has(id) || without.has(id)) continue;
    found.add(id);
    waiting.push(...module.now);
  }
  return found;
}

function groupBy(items, keyOf) {
  const groups = new Map();
  for (const item of items) groups.set(keyOf(item), [...(groups.get(keyOf(item)) ?? []), item]);
  return groups;
}

/**
 * Expo's export puts whatever two screens share into one script that every visitor loads first. This
 * lays the same modules out anew: the first load holds what the first screen needs, and a screen
 * brings the rest when it is opened.
 */
export function splitScripts(web) {
  const folder = join(web, SCRIPTS);
  const files = readdirSync(folder).filter((name) => name.endsWith('.js'));
  keepSources(web, folder, files);
  const scripts = files.map((name) => ({
    name,
    ...readScript(readFileSync(join(folder, name), 'utf8')),
  }));
  const modules = new Map(scripts.flatMap((script) => script.modules.map((m) => [m.id, m])));
  const entry = scripts.find(({ runs }) => runs.length);
  const nameOf = new Map(
    [...modules.values()].flatMap(({ paths }) =>
      Object.entries(paths ?? {}).map(([id, path]) => [Number(id), path.slice(SCRIPTS.length)]),
    ),
  );

  const always = closure(entry.runs, modules);
  const targets = [...new Set([...modules.values()].flatMap(({ later }) => later))];
  const firstTargets = targets.filter((id) => FIRST.test(nameOf.get(id) ?? ''));
  const first = closure(firstTargets, modules, always);
  const present = new Set([...always, ...first]);
  const onDemand = targets.filter((id) => !present.has(id));
  const needs = new Map(onDemand.map((id) => [id, closure([id], modules, present)]));

  const users = new Map();
  for (const [target, ids] of needs)
    for (const id of ids) users.set(id, [...(users.get(id) ?? []), target]);
  const textOf = (ids, scriptOf) =>
    [...ids]
      .sort((a, b) => a - b)
      .map((id) => writeModule(modules.get(id), scriptOf))
      .join('');
  const sizeOf = (ids) => ids.reduce((sum, id) => sum + modules.get(id).code.length, 0);
  const own = new Map(onDemand.map((id) => [id, []]));
  const shared = [];
  for (const ids of groupBy(users.keys(), (id) => users.get(id).join()).values()) {
    const by = users.get(ids[0]);
    if (by.length > 1 && sizeOf(ids) >= SMALLEST_PART) shared.push({ ids, by });
    else for (const target of by) own.get(target).push(...ids);
  }

  // Every name changes with any change of the build, so that no cache mixes two.
  const build = createHash('sha256').update(readFileSync(new URL(import.meta.url)));
  for (const name of files.sort()) build.update(name);
  const version = build.digest('hex').slice(0, 32);
  const title = (id) =>
    (nameOf.get(id) ?? 'part').replace(/-[0-9a-f]{32}\.js$/, '').replace(/\.js$/, '');
  const scriptNames = new Map(
    onDemand.map((id) => [id, `${SCRIPTS}${title(id)}.${id}-${version}.js`]),
  );
  const scriptOf = (id) => scriptNames.get(id);
  const parts = {};
  const write = (path, text) => writeFileSync(join(web, path), text);
  shared.forEach(({ ids, by }, n) => {
    const path = `${SCRIPTS}shared.${n}-${version}.js`;
    write(path, onArrival(path, textOf(ids, scriptOf)));
    for (const target of by) (parts[target] ??= []).push(n);
  });
  for (const [id, ids] of own) write(scriptOf(id), onArrival(scriptOf(id), textOf(ids, scriptOf)));
  // The same once more for who will have no network later, each module once: a script has what the
  // ones before it lack.
  const batches = [];
  const written = new Set();
  for (const [target, needed] of own) {
    if (!batches.length || sizeOf(batches.at(-1).ids) > LARGEST_REST)
      batches.push({ ids: [], targets: [] });
    const { ids, targets } = batches.at(-1);
    targets.push(target);
    ids.push(...needed.filter((id) => !written.has(id)));
    for (const id of needed) written.add(id);
  }
  const rest = batches.map(({ ids, targets }, n) => {
    const path = `${SCRIPTS}rest.${n}-${version}.js`;
    write(path, onArrival(path, textOf(ids, scriptOf)));
    return [...new Set(targets.flatMap((id) => parts[id] ?? []))];
  });
  const firstPath = `${SCRIPTS}first-${version}.js`;
  // Under tsx, which journeys run in, functions call a helper that the page doesn't have.
  const helper = 'globalThis.__name ??= (given) => given;\n';
  const given = [SCRIPTS, version, parts, rest].map((value) => JSON.stringify(value));
  const loader = `${helper}(${loadWithParts})(${given});\n`;
  write(firstPath, loader + textOf(first, scriptOf));
  const entryPath = `${SCRIPTS}entry-${version}.js`;
  const starts = entry.runs.map((id) => `__r(${id});\n`).join('');
  write(entryPath, textOf(always, scriptOf) + starts);

  const page = join(web, 'index.html');
  const html = readFileSync(page, 'utf8');
  const runtime = scripts.find(({ name }) => name.startsWith('__expo-metro-runtime')).name;
  const tag = (path) => `<script src="${path}" defer></script>`;
  const tags = [`${SCRIPTS}${runtime}`, firstPath, entryPath].map(tag).join('');
  writeFileSync(
    page,
    html.replace(/(<script src="[^"]*" defer><\/script>)+/, () => tags),
  );
  for (const name of files) if (name !== runtime) rmSync(join(folder, name));
}
