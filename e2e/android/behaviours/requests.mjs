// Calls to a backend, as React Native's Networking module makes them, with their blobs.
import { Buffer } from 'node:buffer';
import { randomUUID } from 'node:crypto';
import fs from 'node:fs';

const isType = ([name]) => /^content-type$/i.test(name);

export default function requests({ emit, network, storage, tell }) {
  const blobs = new Map();
  // The app gets only this description and the bytes stay here. `partOf` finds them again by
  // `blobId`.
  const keep = (content, blobId = randomUUID()) => {
    blobs.set(blobId, content);
    return { blobId, offset: 0, size: content.length };
  };
  // A view into the kept bytes, not a copy: offset 2 and size 3 give bytes 2 to 4.
  const partOf = ({ blobId, offset, size }) => blobs.get(blobId).subarray(offset, offset + size);

  // A blob or a form is taken first and needs no content type from the caller. An empty string is
  // still a body, hence the comparison with undefined.
  function bodyOf({ string, uri, blob, formData }, headers) {
    if (blob) return partOf(blob);
    if (formData) return formOf(formData, headers);
    if (string === undefined && !uri) return undefined;
    if (!headers.some(isType))
      throw new Error('Payload is set but no content-type header specified');
    return uri ? fs.readFileSync(storage.pathOf(uri)) : Buffer.from(string);
  }
  function formOf(parts, headers) {
    const boundary = randomUUID();
    const chunks = parts.flatMap((part) => {
      const lines = part.headers.map(([name, value]) => `${name}: ${value}\r\n`).join('');
      // A part without a string goes through `bodyOf` with its own headers, so a file in a form
      // must name its own content type.
      const content = part.string ?? bodyOf(part, part.headers);
      return [`--${boundary}\r\n${lines}\r\n`, content, '\r\n'].map((one) => Buffer.from(one));
    });
    // The list is changed in place because `sendRequest` reads it after the body is made. The old
    // content type has to go, as it cannot know this boundary.
    headers.splice(0, Infinity, ...headers.filter((one) => !isType(one)));
    headers.push(['content-type', `multipart/form-data; boundary=${boundary}`]);
    return Buffer.concat([...chunks, Buffer.from(`--${boundary}--\r\n`)]);
  }

  const running = new Map();
  let answersBlobs = false;
  const Networking = {
    sendRequest(method, url, id, givenHeaders, data, responseType) {
      // A copy, since `formOf` rewrites the list.
      const headers = [...givenHeaders];
      const finish = (error) => {
        if (error) tell('call', `${method} ${url}: ${error}`);
        // Only the first call finds the id to delete, so the app is told of the end once, even if
        // an error follows.
        if (running.delete(id)) emit('didCompleteNetworkResponse', [id, error]);
      };
      const answerOf = (content) => {
        if (responseType === 'blob' && answersBlobs) return keep(content);
        return content.toString(responseType === 'base64' ? 'base64' : 'utf8');
      };
      const answered = (response) => {
        // Headers that come as a list become one text: `['a=1', 'b=2']` turns into `a=1,b=2`.
        const said = Object.entries(response.headers).map(([name, value]) => [name, String(value)]);
        emit('didReceiveNetworkResponse', [id, response.statusCode, Object.fromEntries(said), url]);
        const chunks = [];
        response.on('data', (chunk) => chunks.push(chunk));
        response.on('error', ({ message }) => finish(message));
        response.on('end', () => {
          emit('didReceiveNetworkData', [id, answerOf(Buffer.concat(chunks))]);
          finish(null);
        });
      };
      // Entered before the body is built, because `finish` is silent about ids it does not find,
      // and a missing file must be reported too.
      running.set(id, null);
      try {
        const body = bodyOf(data, headers);
        const options = { method, headers: Object.fromEntries(headers) };
        const request = network.open(url, options, answered);
        running.set(id, request);
        request.on('error', ({ message }) => finish(message)).end(body);
      } catch ({ message }) {
        finish(message);
      }
    },
    // Before an answer has begun, the destroyed request emits this error, which reaches `finish`
    // as "Canceled". Ids that have ended are passed over.
    abortRequest: (id) => void running.get(id)?.destroy(new Error('Canceled')),
  };
  const BlobModule = {
    getConstants: () => ({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'com.velmora.app.blobs' }),
    addNetworkingHandler: () => void (answersBlobs = true),
    createFromParts(parts, id) {
      const read = ({ type, data }) => (type === 'string' ? Buffer.from(data) : partOf(data));
      keep(Buffer.concat(parts.map(read)), id);
    },
  };
  const FileReaderModule = { readAsText: async (blob) => partOf(blob).toString() };
  return { turbo: { Networking, BlobModule, FileReaderModule } };
}
