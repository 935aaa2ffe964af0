import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { notFound } from '../core/refusal';
import { documentsOf, SHOWN_TYPES } from './documents';

export const documentRoutes = new Hono<ServerEnv>();

/** Opened by the phone's browser, which sends no token. */
documentRoutes.get('/files/documents/:token', (call) => {
  const document = documentsOf(call.get('backend')).find(call.req.param('token'));
  if (!document) throw notFound('Document');
  const { name, type, data } = document;
  const isShown = SHOWN_TYPES.test(type);
  return call.body(Buffer.from(data, 'base64'), 200, {
    'Content-Type': isShown
      ? type.replace('text/plain', '$&; charset=utf-8')
      : 'application/octet-stream',
    'Content-Disposition': `${isShown ? 'inline' : 'attachment'}; filename*=UTF-8''${encodeURIComponent(name)}`,
    'X-Content-Type-Options': 'nosniff',
    'Cache-Control': 'private',
  });
});
