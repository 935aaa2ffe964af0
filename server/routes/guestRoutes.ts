/*
 * Creates guest accounts and lets them back in later. The first route answers with a token and a
 * credential; the second takes guest_id and guest_secret and gives a new token for the same
 * account.
 */
import { Hono } from 'hono';
import type { ServerEnv } from '../backend';
import { jsonBody, textField } from '../caller';
import { Refusal } from '../refusal';
import { userAnswer } from '../trips/limits';

export const guestRoutes = new Hono<ServerEnv>();

guestRoutes.post('/api/mobile/auth/guest', async (call) => {
  const backend = call.get('backend');
  const body = await jsonBody(call);
  // An empty locale becomes 'en', and an empty currency is kept as null.
  const { account, credential } = backend.accounts.createGuest({
    preferred_language: textField(body, 'locale') || 'en',
    preferred_currency: textField(body, 'preferred_currency') || null,
  });
  const token = backend.accounts.newToken(account.id);
  return call.json({ success: true, token, ...credential, user: userAnswer(backend, account) });
});

guestRoutes.post('/api/mobile/auth/guest/token', async (call) => {
  const backend = call.get('backend');
  const body = await jsonBody(call);
  const account = backend.accounts.findGuest(
    textField(body, 'guest_id'),
    textField(body, 'guest_secret'),
  );
  // No account for this pair means 401, and no new guest is created in its place.
  if (!account) throw new Refusal(401, 'Unauthorized: this guest account is no longer available');
  const token = backend.accounts.newToken(account.id);
  return call.json({ success: true, token, user: userAnswer(backend, account) });
});
