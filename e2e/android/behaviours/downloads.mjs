// Downloads into files. What has arrived stays when one breaks off.
import fs from 'node:fs';
import { dirname } from 'node:path';
import { checkAddress } from './storage.mjs';

export function createDownloads({ network, storage }) {
  const running = new WeakMap();

  function load(task, url, to, options, from) {
    checkAddress(url);
    const path = storage.pathOf(to.uri);
    const range = from === undefined ? {} : { range: `bytes=${from}-` };
    return new Promise((done, reject) => {
      const fail = ({ message }) => reject(new Error(`Unable to download a file: ${message}`));
      const headers = { ...range, ...options?.headers };
      const request = network.open(url, { headers }, (answer) => {
        const { statusCode } = answer;
        if (statusCode < 200 || statusCode > 299) return fail(new Error(`HTTP ${statusCode}`));
        const isRest = statusCode === 206;
        let bytesWritten = isRest ? from : 0;
        const totalBytes = bytesWritten + Number(answer.headers['content-length']) || -1;
        fs.mkdirSync(dirname(path), { recursive: true });
        const file = fs.openSync(path, isRest ? 'a' : 'w');
        fs.ftruncateSync(file, bytesWritten);
        answer.on('data', (chunk) => {
          bytesWritten += fs.writeSync(file, chunk);
          task.emit('progress', { bytesWritten, totalBytes });
        });
        answer.on('error', fail).on('close', () => fs.closeSync(file));
        answer.on('end', () => done(to.uri));
      });
      request.on('error', fail).end();
      running.set(task, { path, request, done });
    });
  }
  const FileSystemDownloadTask = {
    start(url, to, options) {
      return load(this, url, to, options);
    },
    resume(url, to, from, options) {
      return load(this, url, to, options, Number(from));
    },
    pause() {
      const { path, request, done } = running.get(this);
      done(null);
      request.destroy();
      const size = fs.statSync(path, { throwIfNoEntry: false })?.size ?? 0;
      return { resumeData: String(size) };
    },
  };
  return { FileSystemDownloadTask };
}
