import { readFileSync } from 'node:fs';
import { join } from 'node:path';

/** What is done to the photo reader's library before it is built. */
export const READER = /^project\(':onnxruntime-react-native'\)\.afterEvaluate \{[^]*?^\}/gm;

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
    READER,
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
    'app/src/main/AndroidManifest.xml',
    /<uses-permission [^>]*WRITE_EXTERNAL_STORAGE[^>]*>/g,
    'maxSdkVersion="29" tools:node="replace"',
  ],
];

/** What the native project in `folder` lacks. What stands there twice is lacking too: one undoes the other. */
export const lacking = (folder) =>
  NEEDED.filter(([, file, place, words]) => {
    const found = readFileSync(join(folder, file), 'utf8').match(place) ?? [];
    return found.length !== 1 || !found[0].includes(words);
  }).map(([what, file]) => `${what}: not in android/${file}`);
