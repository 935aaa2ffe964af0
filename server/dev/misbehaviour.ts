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
  /** Hands the answer out at this pace. */
  bytesPerSecond?: number;
  /** Drops the connection after so many bytes of the answer. */
  breakAfter?: number;
  /** Changes one byte in the middle of the answer. */
  damage?: boolean;
}

/** Ten parts a second. */
const PART_MS = 100;

/** The same answer as a worse network or store would hand it out. */
async function spoilt(answer: Response, rule: Misbehaviour, drop: () => void): Promise<Response> {
  const content = new Uint8Array(await answer.arrayBuffer());
  if (rule.damage && content.length) content[content.length >> 1] ^= 1;
  const part = Math.max(1, Math.ceil((rule.bytesPerSecond ?? Infinity) / (1000 / PART_MS)));
  const end = Math.min(rule.breakAfter ?? Infinity, content.length);
  let sent = 0;
  const body = new ReadableStream<Uint8Array>({
    async pull(stream) {
      if (sent && rule.bytesPerSecond) await new Promise((goOn) => setTimeout(goOn, PART_MS));
      const next = content.subarray(sent, Math.min(sent + part, end));
      sent += next.length;
      if (next.length) stream.enqueue(next);
      if (sent < end) return;
      // What was handed over still has to leave.
      if (end < content.length) setTimeout(drop, PART_MS);
      else stream.close();
    },
  });
  const headers = new Headers(answer.headers);
  headers.set('Content-Length', String(content.length));
  return new Response(body, { status: answer.status, headers });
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
    if (rule.bytesPerSecond || rule.breakAfter !== undefined || rule.damage)
      call.res = await spoilt(call.res, rule, drop);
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
