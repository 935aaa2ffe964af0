import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { notFound, Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { cardCompanyOf } from './cardCompany';

/** What the app's stand-in for a payment sheet asks, as a real one would ask its own company. */
export const cardRoutes = new Hono<ServerEnv>();

cardRoutes.get('/card_payments/:secret', (call) => {
  const payment = cardCompanyOf(call.get('backend')).find(call.req.param('secret'));
  if (!payment) throw notFound('Payment');
  return call.json(payment);
});

cardRoutes.post('/card_payments/:secret/charge', (call) => {
  const company = cardCompanyOf(call.get('backend'));
  if (!company.charge(call.req.param('secret'))) throw new Refusal(409, say('payment_closed'));
  return call.json({ success: true });
});
