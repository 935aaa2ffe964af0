import { randomBytes } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Hono } from 'hono';
import type { Account, Backend, Call, ServerEnv } from '../core/backend';
import { fullAccount, jsonBody, textField } from '../core/caller';
import { Refusal } from '../core/refusal';
import { accountsOf } from './accounts';
import { linkGuest } from './linkGuest';
import { qrLoginsOf } from './qrLogins';
import { standInPerson } from './standInPerson';
import { userAnswer } from './userAnswer';

export const signInRoutes = new Hono<ServerEnv>();

/** The body field that carries the provider's proof of who signs in. */
const PROVIDERS = { google: 'id_token', huawei: 'code', wechat: 'code' } as const;

/** Of those whom `providerPage.html` offers, the one who tries out what few accounts may do yet. */
const TRIES_OUT = 'adam@example.com';

function signInAnswer(backend: Backend, account: Account, guestToken: string) {
  const guest_link = guestToken ? linkGuest(backend, guestToken, account) : null;
  const token = accountsOf(backend).newToken(account.id);
  const user = userAnswer(backend, accountsOf(backend).get(account.id)!);
  return { success: true, token, user, ...(guest_link && { guest_link }) };
}

for (const [provider, field] of Object.entries(PROVIDERS)) {
  signInRoutes.post(`/users/auth/${provider}_mobile/callback`, async (call) => {
    const backend = call.get('backend');
    const body = await jsonBody(call);
    const person = standInPerson(provider, textField(body, field));
    if (!person) throw new Refusal(401, 'This sign-in was not accepted', { success: false });
    const account = accountsOf(backend).signIn(provider, person);
    if (person.email === TRIES_OUT) accountsOf(backend).update(account.id, { is_admin: true });
    return call.json(signInAnswer(backend, account, textField(body, 'guest_token')));
  });
}

/** What the browser form shows in place of a provider's own page. */
signInRoutes.get('/dev/sign-in', (call) =>
  call.html(readFileSync(join(__dirname, 'providerPage.html'), 'utf8')),
);

signInRoutes.post('/api/mobile/auth/guest/merge', async (call) => {
  const backend = call.get('backend');
  const account = fullAccount(call);
  const body = await jsonBody(call);
  const guest = accountsOf(backend).findGuest(
    textField(body, 'guest_id'),
    textField(body, 'guest_secret'),
  );
  if (!guest) throw new Refusal(404, 'Guest account not found');
  return call.json(linkGuest(backend, accountsOf(backend).newToken(guest.id), account));
});

const qrPicture = (call: Call, login: string) =>
  `${new URL(call.req.url).origin}/wechat/qr_code/${login}.svg`;

signInRoutes.get('/wechat/qr_code', (call) => {
  const login = randomBytes(18).toString('base64url');
  qrLoginsOf(call.get('backend')).set(login, { status: 'pending' });
  return call.json({ session_token: login, qr_code_png: qrPicture(call, login) });
});

/** No camera reads this one: POST /dev/qr answers in place of the other phone. */
signInRoutes.get('/wechat/qr_code/:picture', (call) => {
  const cells = [...Buffer.from(call.req.param('picture').repeat(9)).subarray(0, 169)]
    .map((byte, index) =>
      (byte * 31 + index * 17) % 5 < 2
        ? `<path d="M${index % 13} ${Math.floor(index / 13)}h1v1h-1z"/>`
        : '',
    )
    .join('');
  return call.body(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-1 -1 15 15"><path fill="#fff" d="M-1-1h15v15H-1z"/>${cells}</svg>`,
    200,
    { 'Content-Type': 'image/svg+xml' },
  );
});

signInRoutes.get('/wechat/qr_status_mobile', (call) => {
  const backend = call.get('backend');
  const login = qrLoginsOf(backend).get(call.req.query('token') ?? '');
  if (login?.status !== 'authenticated') return call.json({ status: login?.status ?? 'expired' });
  // Polls overlap, so the same sign-in is answered to each of them.
  login.answer ??= signInAnswer(backend, login.account, call.req.query('guest_token') ?? '');
  return call.json({ ...login.answer, status: 'authenticated' });
});
