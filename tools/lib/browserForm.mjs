/*
 * Exports the app with Expo and, for the web, splits the scripts of a successful export in the
 * same folder. The web build goes through keptBuild, while exportApp takes any platform and
 * further options.
 */
import { keptBuild } from './keptBuild.mjs';
import { bin, run } from './processes.mjs';
import { splitScripts } from './splitScripts.mjs';
import { lanes } from './steps.mjs';

const SOURCES = ['public', 'tools/lib/scriptModules.mjs', 'tools/lib/splitScripts.mjs'];

/** The folder with the browser form of the sources as they are now. */
export const browserForm = () =>
  keptBuild('web', SOURCES, (folder) => {
    console.log('Building the app for the browser. The first time this takes about a minute …');
    return exportApp('web', folder);
  });

export async function exportApp(platform, folder, ...more) {
  const how = ['-p', platform, '--output-dir', folder, '--max-workers', `${lanes}`, ...more];
  const said = await run([bin('expo'), 'export', ...how], {
    env: { CI: '1', EXPO_NO_TELEMETRY: '1' },
  });
  // A failed export may leave the folder incomplete, so its result is returned without splitting.
  if (said.code === 0 && platform === 'web') splitScripts(folder);
  return said;
}
