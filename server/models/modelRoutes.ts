import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { fileAnswer } from '../core/fileAnswer';
import { notFound } from '../core/refusal';
import { hostedModels } from './hostedModels';

/** Both mirrors of the large downloads: they hold the same files. */
export const modelRoutes = new Hono<ServerEnv>();

modelRoutes.get('/models/:mirror{r2|oss}/:path{.+}', (call) => {
  const content = hostedModels().contents.get(call.req.param('path'));
  if (!content) throw notFound('Model file');
  return fileAnswer(call, content, 'application/octet-stream');
});
