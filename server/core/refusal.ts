import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** Thrown by a route to answer a failure in the form that the app reads. */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    error: string,
    readonly more: Record<string, unknown> = {},
  ) {
    super(error);
  }

  get body() {
    return { error: this.message, ...this.more };
  }
}

export const notFound = (what: string) => new Refusal(404, `${what} not found`);
