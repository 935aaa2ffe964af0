import { execFile } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { promisify } from 'node:util';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
/** Only a browser that doesn't start at all takes as long. */
const LONGEST_MS = 180_000;

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function browser(): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return [
    process.env.CHROMIUM ?? '',
    ...NAMES.flatMap((name) => folders.map((folder) => join(folder, name))),
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  ].find((path) => path && isProgram(path));
}

/** A font that is wider than the poster was laid out for is drawn narrower. */
const FIT = `<script>
for (const line of document.querySelectorAll('[data-width]'))
  if (line.getComputedTextLength() > line.dataset.width) {
    line.setAttribute('textLength', line.dataset.width);
    line.setAttribute('lengthAdjust', 'spacingAndGlyphs');
  }
</script>`;

async function draw(program: string, svg: string, width: number, height: number): Promise<Buffer> {
  const folder = await mkdtemp(join(tmpdir(), 'poster-'));
  try {
    const [page, image] = [join(folder, 'poster.svg'), join(folder, 'poster.png')];
    await writeFile(page, svg.replace(/<\/svg>\s*$/, `${FIT}</svg>`));
    const args = [
      ...['--headless', '--disable-gpu', '--hide-scrollbars', '--no-first-run'],
      // Chromium has no sandbox for root, and the page is our own.
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      `--user-data-dir=${join(folder, 'profile')}`,
      `--window-size=${width},${height}`,
      `--screenshot=${image}`,
      `file://${page}`,
    ];
    await promisify(execFile)(program, args, { timeout: LONGEST_MS });
    return await readFile(image);
  } finally {
    await rm(folder, { recursive: true, force: true, maxRetries: 3 });
  }
}

let last: Promise<unknown> = Promise.resolve();

/**
 * Letters of every language need a browser's fonts and rules. Where there is none, the drawing is
 * handed out as it is, and the browser that shows it draws it. One at a time: each is a program.
 */
export function toPng(svg: string, width: number, height: number): Promise<Buffer | null> {
  const program = browser();
  if (!program) return Promise.resolve(null);
  const image = last.then(() => draw(program, svg, width, height));
  last = image.catch(() => null);
  return image;
}
