/** What is settled of a running text, and the words at its end that may still change. */
export function splitLiveTail(text: string, liveTail = ''): [settled: string, live: string] {
  const tail = liveTail.trim();
  const body = text.trimEnd();
  return tail && body.endsWith(tail) ? [body.slice(0, -tail.length), tail] : [text, ''];
}
