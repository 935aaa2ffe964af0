// Modules of Expo's kind, with their classes and views.
import { EventEmitter } from './emitter.mjs';

class NativeModule extends EventEmitter {}
class SharedObject extends EventEmitter {
  release() {}
}
class SharedRef extends SharedObject {}

export function createExpo({ facts, behaviours, tell, method }) {
  /** Gives an object what its definition offers. What is static goes to its class. */
  function equip(target, title, { members }, own, classes, Class) {
    for (const [name, { kind, types }] of Object.entries(members)) {
      if (kind.endsWith('Function')) {
        const holder = kind.startsWith('Static') ? Class : target;
        const isAsync = kind.includes('Async');
        const about = { title: `${title}.${name}`, types, classes, isAsync };
        // The behaviour is looked up at each call, so one that is put into `own` later still
        // counts.
        holder[name] = method({ ...about, behaviour: () => own[name] });
        continue;
      }
      Object.defineProperty(target, name, {
        enumerable: true,
        // A function among the behaviours is asked anew at each reading, with the object as
        // `this`. Anything else is the value itself.
        get() {
          return typeof own[name] === 'function' ? own[name].call(this) : own[name];
        },
        // Writing `volume` calls `own.set_volume`. Without that behaviour the value is dropped,
        // where a property with only a getter would throw in strict code.
        set(value) {
          own[`set_${name}`]?.call(this, value);
        },
      });
    }
    return target;
  }

  function createClass(title, definition, own, classes) {
    const about = { title: `new ${title}`, types: definition.takes, classes };
    const construct = method({ ...about, behaviour: () => own.constructor });
    class Class extends SharedRef {
      constructor(...args) {
        super();
        // The behaviour works on `this`, and what it returns is ignored. Arguments that don't fit
        // throw out of `new`.
        construct.apply(this, args);
      }
    }
    // On the prototype, instances share the methods and accessors, and `this` tells a behaviour
    // which of them is meant.
    equip(Class.prototype, title, definition, own, classes, Class);
    return Class;
  }

  function createModule(name, definition) {
    const { events, view, classes, types } = definition;
    const own = behaviours.expo[name] ?? {};
    const module = equip(new NativeModule(), name, definition, own, types);
    // Assigning runs setters: a constant with the name of an offered property would go to its
    // `set_` behaviour and not replace it.
    Object.assign(module, own.__constants, {
      __expo_module_name__: name,
      ViewPrototypes: { [name]: view && equip({}, name, view, {}, types) },
      // Passes `module` on, so it works whatever `this` is. An unknown event is told, but its
      // listener is still added.
      addListener(event, listener) {
        if (!events.includes(event)) tell('EVENT', `${name} never tells ${event}, only ${events}`);
        return NativeModule.prototype.addListener.call(module, event, listener);
      },
    });
    for (const [title, one] of Object.entries(classes)) {
      module[title] = createClass(`${name}.${title}`, one, own.__classes?.[title] ?? {}, types);
    }
    return module;
  }

  function getViewConfig(name) {
    const view = facts.expo[name]?.view;
    // `onLoad` gives `topLoad`, with `onLoad` as its `registrationName`.
    const toTop = (event) => [event.replace(/^on/, 'top'), { registrationName: event }];
    return (
      view && {
        validAttributes: Object.fromEntries(Object.keys(view.props).map((prop) => [prop, true])),
        directEventTypes: Object.fromEntries(view.events.map(toTop)),
      }
    );
  }

  const all = Object.entries(facts.expo);
  const modules = Object.fromEntries(all.map(([name, one]) => [name, createModule(name, one)]));
  const core = { EventEmitter, NativeModule, SharedObject, SharedRef, modules, getViewConfig };
  // What `behaviours.core` holds comes last, so it replaces members of `core` with the same name.
  return {
    expo: { ...core, ...behaviours.core },
    expoViews: all.filter(([, { view }]) => view).map(([name]) => `ViewManagerAdapter_${name}`),
  };
}
