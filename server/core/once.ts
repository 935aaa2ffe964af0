import { createMiddleware } from 'hono/factory';
import type { Backend, Call, ServerEnv } from './backend';
import { jsonBody, textField } from './caller';
import { whenGuestMoves } from './guestMoves';
import { stateOf } from './stateOf';

interface Answer {
  status: number;
  body: string;
}

whenGuestMoves(({ database }, guestId, accountId) => {
  const to = 'UPDATE OR IGNORE first_answers SET account_id = ? WHERE account_id = ?';
  database.run(to, accountId, guestId);
});

const answersOf = stateOf(({ database }: Backend) => {
  database.run(`CREATE TABLE IF NOT EXISTS first_answers (
    account_id INTEGER NOT NULL, call TEXT NOT NULL, client_key TEXT NOT NULL,
    status INTEGER NOT NULL, body TEXT NOT NULL, PRIMARY KEY (account_id, call, client_key))`);
  return {
    /** Calls that are being answered. */
    underWay: new Map<string, Promise<void>>(),
    find: (...call: [number, string, string]) =>
      database.get<Answer>(
        'SELECT status, body FROM first_answers WHERE account_id = ? AND call = ? AND client_key = ?',
        ...call,
      ),
    keep: (call: [number, string, string], { status, body }: Answer) =>
      database.run('INSERT INTO first_answers VALUES (?, ?, ?, ?, ?)', ...call, status, body),
  };
});

async function clientKeyOf(call: Call): Promise<string> {
  const isForm = call.req.header('Content-Type')?.startsWith('multipart/');
  return textField(isForm ? await call.req.parseBody() : await jsonBody(call), 'client_key');
}

/**
 * For calls that make something: the same `client_key` once more gets the first answer, and makes
 * nothing. It stands before whatever else may refuse the call.
 */
export const once = createMiddleware<ServerEnv>(async (call, next) => {
  const clientKey = await clientKeyOf(call);
  if (!clientKey) return next();
  const answers = answersOf(call.get('backend'));
  // A guest's address is another one once they have an account.
  const path = call.req.path.replace(/^\/users\/\d+/, '');
  const named: [number, string, string] = [call.get('account')?.id ?? 0, path, clientKey];
  const name = named.join(' ');
  while (answers.underWay.has(name)) await answers.underWay.get(name);
  const first = answers.find(...named);
  if (first)
    return new Response(first.body, {
      status: first.status,
      headers: { 'Content-Type': 'application/json' },
    });

  let end = () => {};
  answers.underWay.set(name, new Promise((done) => (end = done)));
  try {
    await next();
    // What was refused may be tried again.
    if (call.res.ok)
      answers.keep(named, { status: call.res.status, body: await call.res.clone().text() });
  } finally {
    answers.underWay.delete(name);
    end();
  }
});
