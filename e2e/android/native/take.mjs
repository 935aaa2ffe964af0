// Takes values from JavaScript as Android does, and throws where Android refuses them.
const is = (kind) => (value) => typeof value === kind;
const isBytes = (value) => ArrayBuffer.isView(value) || value instanceof ArrayBuffer;
const isObject = is('object');

/** What fits the types of Kotlin, Java and specifications. `takes` looks at what a value holds. */
const FITS = {
  'String Uri URI URL': is('string'),
  'Int Int32 Int32Enum Integer Long Float Double Number int long float double': is('number'),
  'Boolean boolean': is('boolean'),
  'Callback Function': is('function'),
  'Object GenericObject TypeAlias ReadableMap ReadableArguments Bundle': isObject,
  'Record SharedObject SharedRef': isObject,
  'ByteArray TypedArray JavaScriptArrayBuffer NativeArrayBuffer': isBytes,
  'Any Dynamic Mixed Union ImageSourcePrimitive': () => true,
  Color: (value) => ['number', 'string'].includes(typeof value) || Array.isArray(value),
  ColorPrimitive: (value) => ['number', 'object'].includes(typeof value),
  Words: (value, takes, ...words) => words.includes(value),
  'Array ReadableArray List ArrayList Set': (value, takes, type = 'Any?') =>
    Array.isArray(value) && value.every((one) => takes(type, one)),
  Map: (value, takes, _, type) =>
    isObject(value) && Object.values(value).every((one) => takes(type, one)),
  Pair: (value, takes, ...types) =>
    Array.isArray(value) && types.every((type, at) => takes(type, value[at])),
  'Either EitherOfThree': (value, takes, ...types) =>
    types.some((type) => {
      try {
        return takes(type, value);
      } catch {
        return false;
      }
    }),
};
const byName = new Map(
  Object.entries(FITS).flatMap(([names, fits]) => names.split(' ').map((name) => [name, fits])),
);

/** A class of the library itself: an enum has values, and others are something else with more fields. */
const fitsClass =
  ({ values, is, fields }) =>
  (value, takes) => {
    if (values) return values.includes(value);
    const isTaken = ([name, { type, isRequired }]) =>
      (value[name] === undefined && !isRequired) || takes(type, value[name], `.${name}`);
    return takes(String(is), value) && Object.entries(fields).every(isTaken);
  };

/** `title` says in a complaint what the value is for, and `classes` are those of the library that takes it. */
export function take(title, type, value, classes = {}) {
  const [, name, inner] = /([\w$]+)(?:<(.*)>)?\?*$/.exec(type);
  const fits = classes[name] ? fitsClass(classes[name]) : byName.get(name);
  if (!fits) throw new TypeError(`${title}: take.mjs doesn't know what fits ${type}`);
  const takes = (one, own, field = '') => take(title + field, one, own, classes);
  // The commas between types, but not those within them.
  const types = inner?.split(/, ?(?![^<]*>)/) ?? [];
  const isMissing = value === null || value === undefined;
  if (isMissing ? type.endsWith('?') : fits(value, takes, ...types)) return true;
  throw new TypeError(`${title} takes ${type}, and got ${JSON.stringify(value)?.slice(0, 200)}`);
}
