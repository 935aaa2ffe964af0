// Downloads into files, and uploads of them.
import fs from 'node:fs';
import { dirname } from 'node:path';
import { checkAddress } from './storage.mjs';

export function createDownloads({ network, storage }) {
  const FileSystemDownloadTask = {
    start(url, to, options) {
      checkAddress(url);
      const path = storage.pathOf(to.uri);
      return new Promise((done, reject) => {
        const fail = ({ message }) => reject(new Error(`Unable to download a file: ${message}`));
        const answered = (answer) => {
          const { statusCode } = answer;
          if (statusCode < 200 || statusCode > 299) return fail(new Error(`HTTP ${statusCode}`));
          const totalBytes = Number(answer.headers['content-length']) || -1;
          let bytesWritten = 0;
          fs.mkdirSync(dirname(path), { recursive: true });
          const file = fs.openSync(path, 'w');
          answer.on('data', (chunk) => {
            bytesWritten += fs.writeSync(file, chunk);
            this.emit('progress', { bytesWritten, totalBytes });
          });
          answer.on('error', fail).on('close', () => fs.closeSync(file));
          answer.on('end', () => done(to.uri));
        };
        network.open(url, { headers: options?.headers }, answered).on('error', fail).end();
      });
    },
  };
  const FileSystemUploadTask = {
    start: (url, file, { httpMethod: method, headers }) =>
      new Promise((done, reject) => {
        const fail = ({ message }) => reject(new Error(`Unable to upload a file: ${message}`));
        const answered = (answer) => {
          answer.resume().on('end', () => done({ status: answer.statusCode, body: '' }));
        };
        const content = fs.readFileSync(storage.pathOf(file.uri));
        network.open(url, { method, headers }, answered).on('error', fail).end(content);
      }),
  };
  return { FileSystemDownloadTask, FileSystemUploadTask };
}
