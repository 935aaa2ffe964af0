/*
 * Starts servers for tests and plays the phone that talks to them over HTTP. A phone holds one
 * token, which signing in replaces, and each call made after that goes out as the new user.
 * Planning a trip is a call that starts it, followed by polling its status until it ends.
 */
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { SignInAnswer, User } from '../../src/records/user';
import { startServer, type ServerOptions } from '../startServer';

/**
 * Each call makes a new folder, so no two test servers share data.
 */
export const freshFolder = () => mkdtempSync(join(tmpdir(), 'velmora-'));

/**
 * Port 0 lets the system pick a free port, so servers can run side by side and tests must read the
 * origin from the server. The options come last and override these defaults.
 */
export const startTestServer = (options: Partial<ServerOptions> = {}) =>
  startServer({ port: 0, data: freshFolder(), web: freshFolder(), planSeconds: 0.3, ...options });

interface Answer {
  status: number;
  body: any;
}

/** One traveller's phone: it keeps its token and sends it with every call. */
export function openPhone(origin: string, token: string | null = null) {
  // An error status doesn't throw: it is returned with its body, so tests can check refusals. An
  // empty response gives null.
  async function call(method: string, path: string, body?: unknown): Promise<Answer> {
    const response = await fetch(origin + path, {
      method,
      headers: {
        'Content-Type': 'application/json',
        ...(token && { Authorization: `Bearer ${token}` }),
      },
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    const text = await response.text();
    return { status: response.status, body: text ? JSON.parse(text) : null };
  }

  async function signIn(path: string, proof: unknown): Promise<SignInAnswer & { user: User }> {
    const { body } = await call('POST', path, proof);
    if (!body.token) throw new Error(`No sign-in: ${JSON.stringify(body)}`);
    token = body.token;
    return body;
  }

  /** The last status of a trip that is being planned. */
  async function finished(tripId: number) {
    // Failure ends the wait just as success does, so the caller has to look at the state.
    for (;;) {
      const { body: status } = await call('GET', `/trips/${tripId}/status`);
      if (status.state === 'planned' || status.state === 'plan_failed') return status;
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  }

  return {
    call,
    finished,
    get: async (path: string) => (await call('GET', path)).body,
    post: async (path: string, body: unknown = {}) => (await call('POST', path, body)).body,
    // A function, because the token changes with each sign-in and a plain value would stay at the
    // first one.
    token: () => token,
    beGuest: () => signIn('/api/mobile/auth/guest', { locale: 'en' }),
    // The token held so far, perhaps a guest's, goes along as proof of who was using the phone
    // before.
    signInWithGoogle: (name: string) =>
      signIn('/users/auth/google_mobile/callback', {
        id_token: `local:${name.toLowerCase()}@example.com:${name}`,
        guest_token: token,
      }),

    /** Plans a trip and gives its last status. */
    async plan(query: string) {
      const { body: trip } = await call('POST', '/trips', { query, focus_tags: [] });
      return { ...(await finished(trip.id)), asked: trip.id as number };
    },
  };
}
