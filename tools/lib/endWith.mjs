import { execFileSync } from 'node:child_process';

function hasEnded(pid) {
  try {
    process.kill(pid, 0);
    return false;
  } catch (error) {
    return error.code === 'ESRCH';
  }
}

/** Ends this program as soon as another has ended, however that came about. */
export function endWith(pid) {
  const parent = process.ppid;
  const watch = setInterval(() => {
    // A parent may have ended and still be listed; Windows goes on naming one that is gone.
    if (process.ppid === parent && !hasEnded(pid)) return;
    clearInterval(watch);
    // Time to close files, and then the end.
    setTimeout(() => process.exit(1), 3000).unref();
    process.kill(process.pid, 'SIGTERM');
  }, 1000);
  watch.unref();
}

/** npm runs a script through a shell, which outlives it. */
export function npmProcess() {
  try {
    const line = execFileSync('ps', ['-o', 'ppid=,comm=', '-p', String(process.ppid)], {
      encoding: 'utf8',
    });
    const [, above, name] = /(\d+)\s+(\S+)/.exec(line);
    return /sh$/.test(name) ? Number(above) : process.ppid;
  } catch {
    return process.ppid;
  }
}
