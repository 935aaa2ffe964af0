/**
 * A call that changes something may arrive twice: the platform, the app and the traveller all send
 * again what had no answer. So `fetch` methods other than these are only had from here, or by `postOnce`.
 */
export type Method = 'GET' | 'HEAD' | 'DELETE' | Repeatable;

declare const sentTwice: unique symbol;
type Repeatable = ('POST' | 'PUT' | 'PATCH') & { readonly [sentTwice]: 'does no more' };

/** What `fetch` takes, with a method that says what happens when the call arrives twice. */
export interface Sent extends Omit<RequestInit, 'method' | 'signal'> {
  method?: Method;
}

/**
 * For a call that does no more when it arrives twice: it only asks, it sets what it names, or what it
 * brings is known by a key of its own. What makes, sends or buys something goes with `postOnce`.
 */
export const repeatable = (method: 'POST' | 'PUT' | 'PATCH', body?: object) => ({
  method: method as Repeatable,
  ...(body && { body: body instanceof FormData ? body : JSON.stringify(body) }),
});
