import type { Call } from './backend';

/** A file, or the part of it that is asked for: downloads go on where they broke off, videos jump. */
export function fileAnswer(call: Call, content: Buffer, type: string) {
  const headers = { 'Accept-Ranges': 'bytes', 'Content-Type': type };
  const range = /^bytes=(\d+)-(\d*)$/.exec(call.req.header('Range') ?? '');
  if (!range) return call.body(new Uint8Array(content), 200, headers);
  const first = Number(range[1]);
  const last = Math.min(content.length - 1, range[2] ? Number(range[2]) : Infinity);
  if (first > last)
    return call.body(null, 416, { ...headers, 'Content-Range': `bytes */${content.length}` });
  return call.body(new Uint8Array(content.subarray(first, last + 1)), 206, {
    ...headers,
    'Content-Range': `bytes ${first}-${last}/${content.length}`,
  });
}
