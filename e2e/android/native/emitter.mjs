/**
 * Keeps a set of listeners for each event, so one that is added twice is called once, and emits
 * over a copy, so that adding or removing meanwhile doesn't change the round.
 */
export class EventEmitter {
  /** No private field: the app holds its modules behind proxies. */
  __listeners = {};
  addListener(event, listener) {
    (this.__listeners[event] ??= new Set()).add(listener);
    return { remove: () => this.removeListener(event, listener) };
  }
  removeListener(event, listener) {
    this.__listeners[event]?.delete(listener);
  }
  removeAllListeners(event) {
    delete this.__listeners[event];
  }
  listenerCount(event) {
    return this.__listeners[event]?.size ?? 0;
  }
  emit(event, ...args) {
    for (const listener of [...(this.__listeners[event] ?? [])]) listener.apply(this, args);
  }
}
