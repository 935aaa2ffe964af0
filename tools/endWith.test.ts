import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';

const library = join(__dirname, 'lib/processes.mjs');

test('a command that is killed leaves nothing running', async () => {
  const script = `
    import { launch } from ${JSON.stringify(library)};
    const idle = 'console.log(process.pid); setInterval(() => {}, 1000)';
    launch(['-e', idle], { stdio: 'inherit' });`;
  const command = spawn(process.execPath, ['--input-type=module', '-e', script]);
  const [line] = (await once(command.stdout, 'data')) as [Buffer];
  expect(Number(String(line))).not.toBe(command.pid);
  command.kill('SIGKILL');
  // The output that both share closes when the last of them has ended.
  await once(command, 'close');
});
