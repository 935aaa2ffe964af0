import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { jsonBody, textField } from '../core/caller';
import { Refusal } from '../core/refusal';
import { accountsOf } from './accounts';
import { userAnswer } from './userAnswer';

export const guestRoutes = new Hono<ServerEnv>();

guestRoutes.post('/api/mobile/auth/guest', async (call) => {
  const backend = call.get('backend');
  const body = await jsonBody(call);
  const { account, credential } = accountsOf(backend).createGuest({
    preferred_language: textField(body, 'locale') || 'en',
    preferred_currency: textField(body, 'preferred_currency') || null,
  });
  const token = accountsOf(backend).newToken(account.id);
  return call.json({ success: true, token, ...credential, user: userAnswer(backend, account) });
});

guestRoutes.post('/api/mobile/auth/guest/token', async (call) => {
  const backend = call.get('backend');
  const body = await jsonBody(call);
  const account = accountsOf(backend).findGuest(
    textField(body, 'guest_id'),
    textField(body, 'guest_secret'),
  );
  if (!account) throw new Refusal(401, 'Unauthorized: this guest account is no longer available');
  const token = accountsOf(backend).newToken(account.id);
  return call.json({ success: true, token, user: userAnswer(backend, account) });
});
