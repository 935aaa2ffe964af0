import { apiFetch } from '@/core/client/apiFetch';
import { tripApi } from '@/core/client/tripApi';
import { secrets } from '@/platform/secrets';
import type { User } from '@/records/user';
import { clearAuthData, getAuthToken } from './credentials';
import { createSession } from './session';

const accounts: Record<string, User> = { ann: { id: 1 }, bob: { id: 2 } };
function random(seed: number) {
  return () => {
    seed = (seed + 0x6d2b79f5) | 0;
    let t = Math.imul(seed ^ (seed >>> 15), 1 | seed);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}
const wait = (ms: number) => new Promise((d) => setTimeout(d, ms));
beforeEach(() => { for (const k of ['warn', 'error', 'log'] as const) jest.spyOn(console, k).mockImplementation(); });

test.each(Array.from({ length: 150 }, (_, i) => i))('seed %i', async (seed) => {
  jest.restoreAllMocks();
  for (const k of ['warn', 'error'] as const) jest.spyOn(console, k).mockImplementation();
  await clearAuthData();
  await secrets.remove('guest_id'); await secrets.remove('guest_secret');
  const r = random(seed);
  let calm = false;
  const owner = new Map<string, User>();
  const dead = new Map<string, User>();
  const guests = new Map<string, User>();
  let n = 0;
  const issue = (user: User) => { const t = `t${++n}-${user.id}`; owner.set(t, user); return t; };
  globalThis.fetch = async (input, init) => {
    await wait(r() * 4);
    if (!calm && r() < 0.1) throw new TypeError('Network request failed');
    if (!calm && r() < 0.07) return new Response('{}', { status: 503 });
    const url = new URL(String(input));
    const name = `${init?.method ?? 'GET'} ${url.pathname}`;
    const token = (init?.headers as Record<string, string>)?.Authorization?.replace('Bearer ', '');
    const body = JSON.parse(String(init?.body ?? 'null'));
    const user = token ? owner.get(token) : undefined;
    const answer = (status: number, data: unknown) => new Response(JSON.stringify(data), { status });
    let out: Response;
    if (name === 'POST /api/mobile/auth/guest') {
      const g: User = { id: 100 + ++n, anonymous: true };
      guests.set(`g${g.id}`, g);
      out = answer(200, { success: true, token: issue(g), guest_id: `g${g.id}`, guest_secret: 's', user: g });
    } else if (name === 'POST /api/mobile/auth/guest/token') {
      const g = guests.get(body.guest_id);
      out = g ? answer(200, { success: true, token: issue(g), ...(r() < 0.7 && { user: g }) }) : answer(401, { error: 'Unauthorized' });
    } else if (!user) out = answer(401, { error: r() < 0.5 ? 'Your session has expired' : '' });
    else if (name === 'GET /api/mobile/auth/me') out = answer(200, { success: true, user });
    else if (name === 'DELETE /api/mobile/auth/sign_out') { owner.delete(token!); dead.set(token!, user); out = answer(200, {}); }
    else out = answer(200, {});
    await wait(r() * 4);
    if (!calm && r() < 0.08) throw new TypeError('Network request failed');
    return out;
  };
  const write = secrets.set;
  jest.spyOn(secrets, 'set').mockImplementation(async (k, v) => {
    await wait(r() * 2);
    if (!calm && r() < 0.06) throw new Error('full');
    return write(k, v);
  });
  let session = createSession();
  const history: string[] = [];
  const steps: Record<string, () => Promise<unknown>> = {
    ann: () => session.signInWith({ success: true, token: issue(accounts.ann), user: accounts.ann }),
    bob: () => session.signInWith({ success: true, token: issue(accounts.bob), user: accounts.bob }),
    guest: () => session.signInAsGuest(),
    out: () => session.signOut(),
    refresh: () => session.refreshUser(),
    call: () => apiFetch('/x'),
    trip: () => tripApi.request('/x'),
    revoke: async () => { const { token } = session.store.getState(); if (token && owner.get(token)) { dead.set(token, owner.get(token)!); owner.delete(token); } },
    update: async () => { const { user } = session.store.getState(); if (user) await session.updateUser({ ...user, full_name: 'x' }); },
  };
  await session.start();
  const names = Object.keys(steps);
  for (let i = 0; i < 25; i++) {
    const name = names[Math.floor(r() * names.length)];
    history.push(name);
    void steps[name]().catch(() => {});
    if (r() < 0.7) await wait(r() * 12);
  }
  calm = true;
  await wait(120);
  await steps.call().catch(() => {});
  await wait(80);
  const { token, user, isLoading } = session.store.getState();
  const storedToken = await secrets.get('auth_token');
  const stored = JSON.parse((await secrets.get('user_data')) ?? 'null') as User | null;
  const who = (t: string | null) => (t ? (owner.get(t) ?? dead.get(t))?.id ?? null : null);
  expect({ history: history.join(' '), memory: await getAuthToken(), token: who(token), user: user?.id ?? null, isLoading, live: !token || owner.has(token) })
    .toEqual({ history: history.join(' '), memory: token, token: user?.id ?? null, user: who(token), isLoading: false, live: true });
  if (stored && storedToken) expect([history.join(' '), who(storedToken)]).toEqual([history.join(' '), stored.id]);
  if (user) expect([history.join(' '), stored?.id, storedToken]).toEqual([history.join(' '), user.id, token]);
});
