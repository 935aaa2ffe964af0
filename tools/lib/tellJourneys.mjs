import { inspect } from 'node:util';

/** Tells whoever started the journeys of each one, as soon as it has ended. Reads the events of Node's tests. */
export default async function* tellJourneys(events) {
  let of = 0;
  for await (const { type, data } of events) {
    // They are parts of one test, which runs some of them at once.
    if (!data.nesting) continue;
    if (type === 'test:enqueue') of += 1;
    if (type !== 'test:complete' || data.skip) continue;
    const { passed, error } = data.details;
    const output = passed ? '' : `✗ ${data.name}\n${inspect(error.cause ?? error)}`;
    process.send({ name: data.name, hasFailed: !passed, of, output });
  }
}
