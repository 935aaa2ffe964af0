/*
 * Rewrites the JSON of successful GET answers after the handler has run.
 */
import { createMiddleware } from 'hono/factory';
import type { Call, ServerEnv } from './backend';

/** Changes what another topic answers. */
export const adding = <T>(add: (call: Call, answer: T) => T) =>
  createMiddleware<ServerEnv>(async (call, next) => {
    await next();
    if (call.req.method !== 'GET' || !call.res.ok) return;
    const answer = (await call.res.json()) as T;
    // The old response, passed as init, keeps status and headers.
    call.res = new Response(JSON.stringify(add(call, answer)), call.res);
  });
