import { tripWords } from '../planner/words/tripWords';
import type { Account, Call } from './backend';
import { dateIn } from './dates';
import { Refusal } from './refusal';
import { say } from '../planner/words/said';

export const bearerToken = (call: Call) =>
  /^Bearer (.+)$/i.exec(call.req.header('Authorization') ?? '')?.[1] ?? null;

/** What a call's answer says to the traveller is said in the traveller's language. */
export const wordsFor = (call: Call) =>
  tripWords(
    call.req.query('locale') ??
      call.get('account')?.user.preferred_language ??
      call.req.header('Accept-Language'),
  );

/** Today's date where the traveller is. */
export function todayOf(call: Call): string {
  const timeZone = call.req.header('X-Device-Time-Zone') ?? call.get('account')?.timeZone;
  return dateIn(timeZone ?? undefined, call.get('backend').now());
}

/** The signed-in account, guests included. */
export function signedIn(call: Call): Account {
  const account = call.get('account');
  if (!account) throw new Refusal(401, say('sign_in_first'));
  return account;
}

export function fullAccount(call: Call): Account {
  const account = signedIn(call);
  if (account.user.anonymous) {
    throw new Refusal(403, say('sign_in_first'), { requires_account: true });
  }
  return account;
}

/** The signed-in account of an address under /users/{userId}. Others' addresses don't exist for it. */
export function namedUser(call: Call): Account {
  const account = signedIn(call);
  if (String(account.id) !== call.req.param('userId')) throw new Refusal(404, 'User not found');
  return account;
}

/** 0 for what is no whole number. */
export const wholeNumber = (text = '') => (/^\d{1,15}$/.test(text) ? Number(text) : 0);

export const idParam = (call: Call, name: string) => wholeNumber(call.req.param(name));

/** The body as an object. A missing body is an empty one. */
export async function jsonBody(call: Call): Promise<Record<string, unknown>> {
  const text = await call.req.text();
  if (!text.trim()) return {};
  try {
    const body: unknown = JSON.parse(text);
    if (body && typeof body === 'object' && !Array.isArray(body)) {
      return body as Record<string, unknown>;
    }
  } catch {
    // Answered below, like a body of another shape.
  }
  throw new Refusal(400, 'The request body must be a JSON object');
}

export const textField = (body: Record<string, unknown>, name: string) =>
  typeof body[name] === 'string' ? body[name] : '';

/** A path, or the name of a file as phones put it into a form. */
export function readable(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
