import { execFile } from 'node:child_process';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { oneCheck } from './steps.mjs';
import { READER } from './writtenProject.mjs';

/** The photo reader and the speech engine, with nothing but the tasks that hand over the runtime. */
const MODEL = {
  'settings.gradle': "include ':onnxruntime-react-native', ':react-native-sherpa-onnx'",
  'onnxruntime-react-native/build.gradle': 'task extractLibs',
  'react-native-sherpa-onnx/build.gradle': `
    task downloadNativeLibsIfNeeded {
      doLast {
        mkdir 'src/main/jniLibs/x86'
        file('src/main/jniLibs/x86/libonnxruntime.so').text = ''
      }
    }`,
};

/** `npm run android` has Gradle set up a project only when it is needed; building by hand doesn't. */
const WAYS = ['--configure-on-demand', '--no-configure-on-demand'];

/**
 * Whether the reader finds the engine's runtime on the very first build of the project in `android`.
 * It is the order of Gradle's tasks that decides, so a model of the project is built with Gradle.
 */
export async function firstBuild(android) {
  const [lines] = readFileSync(join(android, 'build.gradle'), 'utf8').match(READER);
  try {
    for (const way of WAYS) {
      const folder = join(android, `model${way}`);
      for (const [file, text] of Object.entries({ ...MODEL, 'build.gradle': lines })) {
        mkdirSync(dirname(join(folder, file)), { recursive: true });
        writeFileSync(join(folder, file), text);
      }
      const task = ':onnxruntime-react-native:extractLibs';
      await promisify(execFile)('gradle', ['--offline', '--no-daemon', way, '-p', folder, task]);
    }
    return oneCheck({ code: 0 });
  } catch (error) {
    if (error.code !== 'ENOENT') return oneCheck({ code: 1, output: error.message });
    return {
      ...oneCheck({ code: 0 }),
      note: 'Without Gradle, the order of its tasks is only read',
    };
  }
}
