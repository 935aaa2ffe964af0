import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './command.mjs';

const MANIFEST = 'app/src/main/AndroidManifest.xml';

/** Without these the app builds only up to a point, or fails on a phone. Other plugins could undo them. */
const NEEDED = [
  ['Memory for a release', 'gradle.properties', /^org\.gradle\.jvmargs=.*$/gm, '1536m'],
  [
    'No file that two libraries bring',
    'gradle.properties',
    /^android\.packagingOptions\.excludes=.*$/gm,
    'META-INF/versions/9/OSGI-INF/MANIFEST.MF',
  ],
  [
    'Java 17 where there is only a newer one',
    'settings.gradle',
    /^plugins \{[^}]*\}/gm,
    'foojay-resolver',
  ],
  [
    'One OkHttp',
    'build.gradle',
    /exclude group: 'com\.squareup\.okhttp3', module: 'okhttp-jvm'[^}]*\}/g,
    "useVersion '4.12.0'",
  ],
  [
    'One ONNX Runtime, that of the speech engine',
    'build.gradle',
    /^project\(':onnxruntime-react-native'\)\.afterEvaluate \{[^]*?^\}/gm,
    "dependsOn ':react-native-sherpa-onnx:downloadNativeLibsIfNeeded'",
  ],
  [
    'A key of one’s own for releases',
    'app/build.gradle',
    /^ *android\.signingConfigs \{[^}]*\}/gm,
    'storeFile file(',
  ],
  [
    'The album of older phones',
    MANIFEST,
    /<uses-permission [^>]*WRITE_EXTERNAL_STORAGE[^>]*>/g,
    'maxSdkVersion="29" tools:node="replace"',
  ],
];

/** All that the app asks phones for. Stores want a reason for each that could harm a traveller. */
const PERMISSIONS = `
  ACCESS_COARSE_LOCATION ACCESS_FINE_LOCATION ACCESS_NETWORK_STATE ACCESS_WIFI_STATE CAMERA
  CHANGE_NETWORK_STATE CHANGE_WIFI_STATE FOREGROUND_SERVICE FOREGROUND_SERVICE_LOCATION
  FOREGROUND_SERVICE_MEDIA_PROJECTION INTERNET MODIFY_AUDIO_SETTINGS POST_NOTIFICATIONS
  RECEIVE_BOOT_COMPLETED RECORD_AUDIO SCHEDULE_EXACT_ALARM VIBRATE WAKE_LOCK
  WRITE_EXTERNAL_STORAGE
`.match(/\w+/g);

/** Where the permissions aren't those that the app needs. The libraries' own manifests add to them. */
function wrongPermissions(folder) {
  const { dependencies } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
  const manifests = [
    join(folder, MANIFEST),
    // Some have a second one, which Gradle takes.
    ...Object.keys(dependencies).flatMap((name) =>
      ['AndroidManifest.xml', 'AndroidManifestNew.xml'].map((file) =>
        join(root, 'node_modules', name, 'android/src/main', file),
      ),
    ),
  ]
    .filter((file) => existsSync(file))
    .map((file) => readFileSync(file, 'utf8'))
    .join('\n');
  const named = (pattern) => [...manifests.matchAll(pattern)].map(([, name]) => name);
  const removed = named(/<uses-permission [^>]*"android\.permission\.(\w+)" tools:node="remove"/g);
  const asked = new Set(named(/<uses-permission\s[^>]*"android\.permission\.(\w+)"/g));
  removed.forEach((name) => asked.delete(name));
  // Android 14 ends an app that starts a service without the permission of its type.
  const ofServices = named(/foregroundServiceType="(\w+)"/g).map(
    (type) => `FOREGROUND_SERVICE_${type.replace(/[A-Z]/g, '_$&').toUpperCase()}`,
  );
  return [
    ...[...asked]
      .filter((name) => !PERMISSIONS.includes(name))
      .map(
        (name) =>
          `The app asks for ${name}. Block it in app.config.ts, or list it among PERMISSIONS`,
      ),
    ...[...new Set([...PERMISSIONS, ...ofServices])]
      .filter((name) => !asked.has(name))
      .map((name) => `The app needs ${name}, and doesn’t ask for it`),
  ];
}

/** What the native project in `folder` lacks. What stands there twice is lacking too: one undoes the other. */
export const lacking = (folder) => [
  ...NEEDED.filter(([, file, place, words]) => {
    const found = readFileSync(join(folder, file), 'utf8').match(place) ?? [];
    return found.length !== 1 || !found[0].includes(words);
  }).map(([what, file]) => `${what}: not in android/${file}`),
  ...wrongPermissions(folder),
];
