/*
 * Turns short codes of six or eight letters and digits into shared trips. With .json the answer is
 * the trip's kind and token; without it, the caller is redirected to the trip's page.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { notFound } from '../core/refusal';
import { tripsOf } from '../trips/trips';

/** A code stands for a shared trip, in the app and in any browser. */
export const shortLinkRoutes = new Hono<ServerEnv>();

function linked(call: Call) {
  // Both routes come through here, so the ending is cut off before the lookup.
  const code = (call.req.param('code') ?? '').replace(/\.json$/, '');
  const trip = tripsOf(call.get('backend')).byShortCode(code);
  if (!trip) throw notFound('Link');
  return trip;
}

shortLinkRoutes.get('/:code{(?:[a-zA-Z0-9]{6}|[a-zA-Z0-9]{8})\\.json}', (call) => {
  const { kind, shareToken } = linked(call);
  return call.json({ type: kind, share_token: shareToken });
});

shortLinkRoutes.get('/:code{[a-zA-Z0-9]{6}|[a-zA-Z0-9]{8}}', (call) =>
  call.redirect(`/public_trips/${linked(call).shareToken}`),
);
