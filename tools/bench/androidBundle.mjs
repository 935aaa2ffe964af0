/*
 * Exports the app for Android into the given folder and tells how large its bundle is, as it is
 * and after gzip.
 */
import { readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { exportApp } from '../lib/browserForm.mjs';

/**
 * A megabyte is a million bytes here: 12_340_000 gives "12.3 MB".
 */
const MB = (bytes) => `${(bytes / 1e6).toFixed(1)} MB`;

/** The app's own code in the Android package. */
export async function measure(folder) {
  const { code, output } = await exportApp('android', join(folder, 'android'));
  if (code !== 0) throw new Error(output);
  // Recursive, as the bundle may lie in a folder further down.
  const names = readdirSync(join(folder, 'android'), { recursive: true });
  const bundle = readFileSync(
    join(
      folder,
      'android',
      names.find((name) => name.endsWith('.hbc')),
    ),
  );
  return [`Android bundle: ${MB(bundle.length)}, ${MB(gzipSync(bundle).length)} after gzip`];
}
