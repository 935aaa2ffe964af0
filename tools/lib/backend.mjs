import { Hint } from './command.mjs';
import { launch } from './processes.mjs';

/**
 * Starts the local backend and answers its address as soon as it takes calls. Port 0 is any free
 * port; what the backend says later goes to `say`.
 */
export async function startBackend(settings, say = (text) => process.stdout.write(text)) {
  const backend = launch(['--import', 'tsx', 'server/main.ts'], {
    env: settings,
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  let output = '';
  const address = await new Promise((done) => {
    const hear = (text) => {
      if (output === null) return say(text);
      output += text;
      const found = /is at (http\S+)\n/.exec(output);
      if (!found) return;
      const rest = output.replace(/.*is at http\S+\n/, '');
      output = null;
      if (rest) say(rest);
      done(found[1]);
    };
    for (const stream of [backend.child.stdout, backend.child.stderr]) {
      stream.setEncoding('utf8').on('data', hear);
    }
    void backend.ended.then(() => done(null));
  });
  if (!address) throw new Hint((output ?? '').trim() || 'The local backend ended as it started.');
  return { address, ...backend };
}
