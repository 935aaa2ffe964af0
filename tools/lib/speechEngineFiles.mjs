// The speech engine for browsers. Its package has one WebAssembly build, tied to Node's file system:
// without that tie it runs in a worker on files in memory.
import { cpSync, mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** What the engine asks of Node's "path", for names that are whole already. */
const PATHS = `(() => {
  const join = (...parts) => {
    const names = [];
    for (const name of parts.join('/').split('/'))
      if (name === '..') names.pop();
      else if (name && name !== '.') names.push(name);
    return '/' + names.join('/');
  };
  return {
    isAbsolute: (path) => path[0] === '/',
    normalize: join,
    join,
    dirname: (path) => join(path, '..'),
    basename: (path) => path.slice(path.lastIndexOf('/') + 1),
    posix: {
      resolve: (...paths) =>
        join(...paths.slice(Math.max(0, paths.findLastIndex((path) => path[0] === '/')))),
      relative: (from, to) => to,
    },
  };
})()`;

const CHANGES = [
  [
    'if(!ENVIRONMENT_IS_NODE){throw new Error("NODERAWFS is currently only supported on Node.js environment.")}',
    '',
  ],
  ['var nodePath=require("path");', `var nodePath=${PATHS};`],
  ['for(var _key in NODERAWFS){', 'if(ENVIRONMENT_IS_NODE)for(var _key in NODERAWFS){'],
];

/** The helper files share names, so that each gets a scope of its own. */
const scoped = (code) =>
  `(function(module,process){${code}\nreturn module.exports})({},{versions:{node:""}})`;

const sizeOf = (file) => statSync(file, { throwIfNoEntry: false })?.size;

export function writeSpeechEngine(packages, to) {
  const from = join(packages, 'sherpa-onnx');
  const read = (name) => readFileSync(join(from, `sherpa-onnx-${name}.js`), 'utf8');
  let engine = read('wasm-nodejs');
  for (const [was, is] of CHANGES) {
    if (engine.split(was).length !== 2)
      throw new Error(`The speech engine has changed: ${was.slice(0, 40)}`);
    engine = engine.replace(was, () => is);
  }
  const helpers = ['asr', 'tts', 'speech-enhancement'].map((name) => `...${scoped(read(name))}`);
  mkdirSync(to, { recursive: true });
  writeFileSync(join(to, 'sherpa.js'), `${engine}\nself.sherpa={Module,${helpers}};\n`);
  const program = join(from, 'sherpa-onnx-wasm-nodejs.wasm');
  if (sizeOf(join(to, 'sherpa.wasm')) !== sizeOf(program)) cpSync(program, join(to, 'sherpa.wasm'));
}
