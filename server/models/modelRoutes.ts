import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { notFound } from '../core/refusal';
import { hostedModels } from './hostedModels';

/** Both mirrors of the large downloads: they hold the same files. */
export const modelRoutes = new Hono<ServerEnv>();

modelRoutes.get('/models/:mirror{r2|oss}/:path{.+}', (call) => {
  const content = hostedModels().contents.get(call.req.param('path'));
  if (!content) throw notFound('Model file');
  const headers = { 'Accept-Ranges': 'bytes', 'Content-Type': 'application/octet-stream' };
  const answer = (bytes: Buffer) => Uint8Array.from(bytes);

  const range = /^bytes=(\d+)-(\d*)$/.exec(call.req.header('Range') ?? '');
  if (!range) return call.body(answer(content), 200, headers);
  const first = Number(range[1]);
  const last = Math.min(content.length - 1, range[2] ? Number(range[2]) : Infinity);
  if (first > last) {
    return call.body(null, 416, { ...headers, 'Content-Range': `bytes */${content.length}` });
  }
  return call.body(answer(content.subarray(first, last + 1)), 206, {
    ...headers,
    'Content-Range': `bytes ${first}-${last}/${content.length}`,
  });
});
