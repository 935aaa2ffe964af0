// One start of the Android app. It takes over all that is global, so it has a process of its own.
import { startPhone } from './phone.mjs';

/** Whatever is wrong is told in capitals. */
const WRONG = /^[A-Z]/;

const { console, process } = globalThis;
const send = process.send.bind(process);

const expressions = new Set();
function tell(kind, text) {
  // Nobody hears an app that is just being ended.
  if (!process.connected) return;
  if (kind === 'expression') {
    if (!expressions.has(text)) send({ expression: text });
    return void expressions.add(text);
  }
  if (WRONG.test(kind)) send({ wrong: `${kind}: ${text}` });
  console.log(`${kind}: ${text}`);
}

process.on('disconnect', () => process.exit());
process.once('message', (given) => {
  const verbs = startPhone({ ...given, tell });
  process.on('message', async ({ id, verb, values }) => {
    try {
      send({ id, answer: await verbs[verb](...values) });
    } catch (error) {
      send({ id, error: error.stack });
    }
  });
});
