import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';

const library = join(__dirname, 'lib/processes.mjs');

test('a command that is killed leaves nothing running', async () => {
  const script = `
    import { launch } from ${JSON.stringify(library)};
    const idle = 'console.log(process.pid); setInterval(() => {}, 1000)';
    launch(['-e', idle]).child.stdout.pipe(process.stdout);`;
  const command = spawn(process.execPath, ['--input-type=module', '-e', script]);
  const [line] = (await once(command.stdout, 'data')) as [Buffer];
  const started = Number(String(line));
  expect(process.kill(started, 0)).toBe(true);
  command.kill('SIGKILL');
  // Its output closes when nobody holds it any more.
  await once(command, 'close');
  expect(() => process.kill(started, 0)).toThrow('ESRCH');
});
