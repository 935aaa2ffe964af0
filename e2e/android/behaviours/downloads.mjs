// Downloads into files, and uploads of them.
import fs from 'node:fs';
import { dirname } from 'node:path';
import { text } from 'node:stream/consumers';
import { checkAddress } from './storage.mjs';

export function createDownloads({ network, storage }) {
  const FileSystemDownloadTask = {
    async start(url, to, options) {
      // Outside the `try`, so an error from this check reaches the caller without the download
      // prefix.
      checkAddress(url);
      const path = storage.pathOf(to.uri);
      try {
        const answer = await network.ask(url, { headers: options?.headers });
        const { statusCode } = answer;
        // Checked before the file is touched, so a 404 leaves an earlier file at that path as it
        // was.
        if (statusCode < 200 || statusCode > 299) throw new Error(`HTTP ${statusCode}`);
        // A missing, unreadable or zero length becomes -1.
        const totalBytes = Number(answer.headers['content-length']) || -1;
        let bytesWritten = 0;
        fs.mkdirSync(dirname(path), { recursive: true });
        // Empties an earlier file, since the chunks below are appended. It also means that an
        // empty body still leaves a file.
        fs.writeFileSync(path, '');
        for await (const chunk of answer) {
          fs.appendFileSync(path, chunk);
          bytesWritten += chunk.length;
          // `bytesWritten` is the running sum: chunks of 10 and 5 bytes report 10, then 15.
          this.emit('progress', { bytesWritten, totalBytes });
        }
      } catch ({ message }) {
        throw new Error(`Unable to download a file: ${message}`);
      }
      return to.uri;
    },
  };
  const FileSystemUploadTask = {
    async start(url, file, { httpMethod: method, headers }) {
      try {
        const content = fs.readFileSync(storage.pathOf(file.uri));
        const answer = await network.ask(url, { method, headers }, content);
        // Unlike a download, an upload answered with an error status doesn't throw; the caller
        // gets the status and must look at it.
        return { status: answer.statusCode, body: await text(answer) };
      } catch ({ message }) {
        throw new Error(`Unable to upload a file: ${message}`);
      }
    },
  };
  return { FileSystemDownloadTask, FileSystemUploadTask };
}
