// Modules of React Native's kind.
import { EventEmitter } from './emitter.mjs';

export function createTurboModules({ facts, behaviours, method }) {
  const emitter = new EventEmitter();
  const modules = {};
  for (const [name, { methods, events }] of Object.entries(facts.turbo)) {
    const module = (modules[name] = {});
    for (const [key, about] of Object.entries(methods)) {
      // Some behaviours come later. Libraries read their constants as they load, and can do without any.
      const behaviour = () =>
        behaviours.turbo[name]?.[key] ?? (key === 'getConstants' ? () => ({}) : undefined);
      module[key] = method({ title: `${name}.${key}`, ...about, needsAll: true, behaviour });
    }
    for (const event of events) {
      module[event] = (listener) => emitter.addListener(`${name}.${event}`, listener);
    }
  }
  return {
    modules,
    /** Tells `Module.onEvent`. */
    tellListeners: (event, payload) => emitter.emit(event, payload),
  };
}
