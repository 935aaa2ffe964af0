/** For tests: a backend that answers as it is told, also late or not at all. A text is a page. */
type Reply = readonly [status: number, body?: unknown];
type Answer = Reply | 'lost' | Promise<Reply>;

interface SentCall {
  name: string;
  url: URL;
  headers: Record<string, string>;
  body: unknown;
}

export function scriptBackend(answers: Record<string, Answer | Answer[]> = {}) {
  const calls: SentCall[] = [];
  const left = new Map(Object.entries(answers));

  globalThis.fetch = async (input, init) => {
    const url = new URL(String(input));
    const name = `${init?.method ?? 'GET'} ${url.pathname}`;
    const headers = init?.headers as Record<string, string>;
    calls.push({ name, url, headers, body: JSON.parse(String(init?.body ?? 'null')) });

    const script = left.get(name);
    const answer = Array.isArray(script) && typeof script[0] !== 'number' ? script.shift() : script;
    if (!answer) throw new Error(`The test has no answer to ${name}`);
    if (answer === 'lost') throw new TypeError('Network request failed');
    const [status, body] = (await answer) as Reply;
    if (body === undefined) return new Response(null, { status });
    return typeof body === 'string'
      ? new Response(body, { status, headers: { 'Content-Type': 'text/html' } })
      : Response.json(body, { status });
  };
  return { calls, names: () => calls.map(({ name }) => name) };
}
