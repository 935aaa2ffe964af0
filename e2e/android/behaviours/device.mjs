// The phone itself: its kind, its settings, its secrets, and what React Native asks as it starts.
import { Buffer } from 'node:buffer';
import { createHash, randomBytes, randomUUID } from 'node:crypto';
import { INSETS, WINDOW } from '../fabric.mjs';

const API_LEVEL = 34;
/** It rings. */
const NORMAL = 2;
/**
 * Only the start of the tag counts, so 'ar' and 'ar-EG' both match, whatever the region.
 */
const RIGHT_TO_LEFT = /^(ar|fa|he|ur)/;

/** An error with the start of its stack. */
function describe({ message, stack, componentStack }) {
  // A missing stack gives no lines. At most twelve calls and 600 characters of the component stack
  // are kept, which keeps the report short.
  const calls = (stack ?? []).map(
    ({ methodName, lineNumber }) => `    ${methodName} ${lineNumber}`,
  );
  return [message, ...calls.slice(0, 12), (componentStack ?? '').slice(0, 600)].join('\n');
}

function reactNative({ phone, storage, tell, timers }) {
  // This is the kept object itself, not a copy: what `allowRTL` and `forceRTL` write here is what
  // the next `getConstants` reads.
  const { rtl } = storage.kept;
  const { width, height, ...density } = WINDOW;
  // WINDOW is in layout units and these are physical pixels: a width of 400 at a scale of 2
  // becomes 800. The remaining fields, `scale` among them, pass through unchanged.
  const pixels = { width: width * density.scale, height: height * density.scale, ...density };
  const frame = { x: 0, y: 0, width, height };
  return {
    PlatformConstants: {
      getConstants: () => ({
        reactNativeVersion: { ...phone.versions['react-native'], prerelease: null },
        Version: API_LEVEL,
        uiMode: 'normal',
      }),
    },
    DeviceInfo: {
      getConstants: () => ({
        Dimensions: { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
        isEdgeToEdge: true,
      }),
    },
    SourceCode: { getConstants: () => ({ scriptURL: 'assets://index.android.bundle' }) },
    StatusBarManager: { getConstants: () => ({ HEIGHT: INSETS.top }) },
    RNCSafeAreaContext: {
      getConstants: () => ({ initialWindowMetrics: { insets: INSETS, frame } }),
    },
    Appearance: { getColorScheme: () => phone.scheme },
    I18nManager: {
      allowRTL: (on) => void (rtl.allowed = on),
      forceRTL: (on) => void (rtl.forced = on),
      // Forcing wins over everything. Otherwise the locale decides, unless `allowed` is exactly
      // false: 'ar-EG' with nothing set is right to left, and after `allowRTL(false)` it no longer
      // is.
      getConstants: () => ({
        isRTL: Boolean(rtl.forced || (rtl.allowed !== false && RIGHT_TO_LEFT.test(phone.locale))),
        doLeftAndRightSwapInRTL: true,
      }),
    },
    AccessibilityInfo: { isReduceMotionEnabled: (done) => done(false) },
    ExceptionsManager: {
      // Both kinds are in capitals, the mark of something wrong.
      reportException: (data) => tell(data.isFatal ? 'FATAL' : 'EXCEPTION', describe(data)),
    },
    NativeAnimatedModule: {
      // No frames are played: after 20 ms the animation is reported as finished at its end value.
      // `timers` are the ones that always run, so this ends even behind another app.
      startAnimatingNode: (id, tag, { toValue }, done) =>
        void timers.setTimeout(done, 20, { finished: true, value: toValue, offset: 0 }),
      getValue: (tag, done) => done(0),
    },
    NativeMicrotasksCxx: { queueMicrotask: (fn) => void Promise.resolve().then(fn) },
    NativePerformanceCxx: { now: () => phone.now() },
    VolumeManager: {
      getVolume: async () => ({ volume: 0.5 }),
      getRingerMode: async () => NORMAL,
    },
  };
}

function expoModules({ config, phone, storage }) {
  const { secrets } = storage.kept;
  // The value comes before the key. One function serves the async and the sync method.
  const setSecret = (value, key) => void (secrets[key] = value);
  const hideSplash = () => void (phone.splash = false);
  // 'pt-BR' gives 'pt' and 'BR', while a bare 'pt' leaves the region undefined. This is read once,
  // when the modules are made.
  const [languageCode, regionCode] = phone.locale.split('-');
  const locale = {
    languageTag: phone.locale,
    languageCode,
    regionCode,
    currencyCode: 'USD',
    textDirection: RIGHT_TO_LEFT.test(phone.locale) ? 'rtl' : 'ltr',
    measurementSystem: 'metric',
    temperatureUnit: 'celsius',
  };
  return {
    ExponentConstants: {
      __constants: {
        executionEnvironment: 'bare',
        manifest: JSON.stringify(config),
        platform: { android: {} },
      },
    },
    ExpoSecureStore: {
      setValueWithKeyAsync: setSecret,
      setValueWithKeySync: setSecret,
      // Only a missing key turns into null; a stored empty string comes back as it is.
      getValueWithKeyAsync: (key) => secrets[key] ?? null,
      deleteValueWithKeyAsync: (key) => void delete secrets[key],
    },
    ExpoCrypto: {
      randomUUID: () => randomUUID(),
      // Fills the caller's array in place. The offset matters for a view into a larger buffer, and
      // `byteLength` rather than `length` for wide elements: a Uint32Array of 4 needs 16 bytes.
      getRandomValues: (view) =>
        void Buffer.from(view.buffer, view.byteOffset).set(randomBytes(view.byteLength)),
      // Node's name for the algorithm has no hyphen here: 'SHA-256' becomes 'SHA256'. The encoding
      // goes to `digest` unchanged.
      digestStringAsync: (algorithm, text, { encoding }) =>
        createHash(algorithm.replace('-', '')).update(text).digest(encoding),
    },
    ExpoLocalization: {
      getLocales: () => [locale],
      getCalendars: () => [{ uses24hourClock: true, firstWeekday: 1, timeZone: 'Europe/Lisbon' }],
    },
    ExpoDevice: { platformApiLevel: API_LEVEL, totalMemory: 8 * 2 ** 30 },
    ExpoSplashScreen: { hide: hideSplash, internalMaybeHideAsync: hideSplash },
  };
}

export default function device(world) {
  return { turbo: reactNative(world), expo: expoModules(world) };
}
