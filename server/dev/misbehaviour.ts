import type { HttpBindings } from '@hono/node-server';
import type { MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { stateOf } from '../core/stateOf';

/** How calls that match are to go wrong. */
export interface Misbehaviour {
  /** The beginning of the path, or a regular expression for it when it starts with "^". */
  match: string;
  method?: string;
  /** How many calls it is for; without it, all until it is taken back. */
  times?: number;
  delayMs?: number;
  /** Does nothing until all misbehaviour is taken back. */
  hold?: boolean;
  status?: number;
  body?: unknown;
  headers?: Record<string, string>;
  /** Does what the call asks and drops the connection in place of the answer. */
  loseAnswer?: boolean;
  /** Drops the connection without doing anything. */
  refuse?: boolean;
}

const isFor = ({ match, method }: Misbehaviour, call: { method: string; path: string }) => {
  if (method && method.toUpperCase() !== call.method) return false;
  return match.startsWith('^') ? new RegExp(match).test(call.path) : call.path.startsWith(match);
};

export const misbehavioursOf = stateOf(openMisbehaviours);

function openMisbehaviours() {
  let rules: Misbehaviour[] = [];
  let held: (() => void)[] = [];

  const handler: MiddlewareHandler<{ Bindings: HttpBindings }> = async (call, next) => {
    const rule = rules.find((one) => isFor(one, call.req));
    // The steering itself always works.
    if (!rule || call.req.path.startsWith('/dev/')) return next();
    if (rule.times !== undefined && --rule.times <= 0) rules = rules.filter((one) => one !== rule);
    if (rule.delayMs) await new Promise((resolve) => setTimeout(resolve, rule.delayMs));
    if (rule.hold) await new Promise<void>((resolve) => held.push(resolve));

    const drop = () => call.env.incoming.socket.destroy();
    if (rule.refuse) {
      drop();
      return call.body(null);
    }
    if (rule.status) {
      const body = rule.body ?? { error: 'The server was told to fail' };
      return call.json(body, rule.status as ContentfulStatusCode, rule.headers);
    }
    await next();
    if (rule.loseAnswer) drop();
  };

  return {
    handler,
    add: (rule: Misbehaviour) => void rules.push({ ...rule }),
    clear() {
      rules = [];
      held.forEach((goOn) => goOn());
      held = [];
    },
  };
}
