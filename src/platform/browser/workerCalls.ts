/** What works beside the page answers { id, call, with } by { id, result } or { id, error }. */
type Waiting = { done: (result: never) => void; fail: (error: Error) => void };

/** Calls to a worker, which starts with the first of them, and anew once it broke off. */
export function workerCalls(address: string, options?: WorkerOptions) {
  let worker: Worker | null = null;
  let last = 0;
  const waiting = new Map<number, Waiting>();

  function start(): Worker {
    const started = new Worker(address, options);
    started.onmessage = ({ data: { id, result, error } }) => {
      const call = waiting.get(id);
      waiting.delete(id);
      if (error === undefined) call?.done(result as never);
      else call?.fail(new Error(error));
    };
    started.onerror = ({ message }) => {
      waiting.forEach(({ fail }) => fail(new Error(message || `${address} broke off`)));
      waiting.clear();
      started.terminate();
      worker = null;
    };
    return started;
  }

  return <T>(call: string, given: object): Promise<T> => {
    worker ??= start();
    const id = ++last;
    return new Promise<T>((done, fail) => {
      waiting.set(id, { done, fail });
      worker!.postMessage({ id, call, with: given });
    });
  };
}
