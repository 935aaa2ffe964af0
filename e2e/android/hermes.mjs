// Leaves of Node's globals only those that the phone's JavaScript engine has.
import { words } from './words.mjs';

/**
 * Whatever isn't listed goes, `console` and `setTimeout` included. `Infinity`, `NaN` and
 * `undefined` have to stay listed: they can't be deleted, and in a module the attempt throws.
 */
const LANGUAGE = words(`
  globalThis Object Function Array Number parseFloat parseInt Infinity NaN undefined Boolean
  String Symbol Date Promise RegExp Error AggregateError EvalError RangeError ReferenceError
  SyntaxError TypeError URIError JSON Math Intl ArrayBuffer Int8Array Uint8Array
  Uint8ClampedArray Int16Array Uint16Array Int32Array Uint32Array Float32Array Float64Array
  BigInt BigInt64Array BigUint64Array DataView Map Set WeakMap WeakSet WeakRef Proxy Reflect
  decodeURI decodeURIComponent encodeURI encodeURIComponent escape unescape eval isFinite
  isNaN TextEncoder atob btoa
`);
const INTL = ['Collator', 'DateTimeFormat', 'NumberFormat', 'getCanonicalLocales'];

/** Tells the expressions that the app puts together as it runs: the engine's compiler never saw them. */
function watchExpressions(tell) {
  const Plain = RegExp;
  const noted = (made) => {
    tell(String(made));
    return made;
  };
  // Both ways of making one are caught, `new RegExp('a')` and `RegExp('a')`, and `tell` gets the
  // text `/a/`. A literal doesn't pass through here when it is made.
  globalThis.RegExp = new Proxy(Plain, {
    construct: (target, args, self) => noted(Reflect.construct(target, args, self)),
    apply: (target, self, args) => noted(Reflect.apply(target, self, args)),
  });
  // Keeps `/a/.constructor === RegExp` true, and lets what is made through `constructor` be noted
  // too.
  Plain.prototype.constructor = globalThis.RegExp;
}

export function leaveHermesOnly(tellExpression) {
  const kept = new Set(LANGUAGE);
  for (const name of Object.getOwnPropertyNames(globalThis)) {
    if (!kept.has(name)) delete globalThis[name];
  }
  for (const name of Object.getOwnPropertyNames(Intl)) {
    if (!INTL.includes(name)) delete Intl[name];
  }
  for (const { prototype } of [Intl.DateTimeFormat, Intl.NumberFormat]) {
    delete prototype.formatRange;
    delete prototype.formatRangeToParts;
  }
  watchExpressions(tellExpression);
  // Set after the loop over the globals, which would delete it again: its name isn't in
  // `LANGUAGE`.
  globalThis.HermesInternal = {
    hasPromise: () => true,
    enablePromiseRejectionTracker: () => {},
    getRuntimeProperties: () => ({ 'OSS Release Version': 'for RN', 'Bytecode Version': 98 }),
  };
}
