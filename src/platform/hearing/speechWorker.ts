/** The speech engine in the browser, which works beside the page. Only the browser's adapters import this file. */
type Waiting = { done: (result: never) => void; fail: (error: Error) => void };
let worker: Worker | null = null;
let last = 0;
const waiting = new Map<number, Waiting>();

function startWorker(): Worker {
  const started = new Worker('/speechWorker.js');
  started.onmessage = ({ data: { id, result, error } }) => {
    const call = waiting.get(id);
    waiting.delete(id);
    if (error === undefined) call?.done(result as never);
    else call?.fail(new Error(error));
  };
  started.onerror = ({ message }) => {
    waiting.forEach(({ fail }) => fail(new Error(message || 'The speech engine broke off')));
    waiting.clear();
    started.terminate();
    worker = null;
  };
  return started;
}

/** Both hearing and speaking happen in one engine. */
export function askSpeechWorker<T>(call: string, options: object): Promise<T> {
  worker ??= startWorker();
  const id = ++last;
  return new Promise<T>((done, fail) => {
    waiting.set(id, { done, fail });
    worker!.postMessage({ id, call, with: options });
  });
}
