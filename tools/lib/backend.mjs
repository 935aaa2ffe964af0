import { Hint } from './command.mjs';
import { bin, launch } from './processes.mjs';

/**
 * Starts the local backend and answers its address as soon as it takes calls. Port 0 is any free
 * port; with `reload` the backend starts anew when its sources change.
 */
export async function startBackend(settings, { reload = false } = {}) {
  const runner = reload ? [bin('tsx'), 'watch', '--clear-screen=false'] : ['--import', 'tsx'];
  const backend = launch([...runner, 'server/main.ts'], {
    env: settings,
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  let output = '';
  const address = await new Promise((done) => {
    const hear = (text) => {
      if (output === null) return void process.stdout.write(text);
      output += text;
      const found = /is at (http\S+)\n/.exec(output);
      if (!found) return;
      const rest = output.replace(/.*is at http\S+\n/, '');
      output = null;
      process.stdout.write(rest);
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
