// A browser shows no page of somebody else's to a script. What `phone.webPage` was given stands in.
import { browserPhone } from '../browser/browserPhone';
import type { PageReader } from './pageReader.types';

export const pageReader = {
  async read(_, script) {
    const page = browserPhone.now.webPage;
    if (!page) throw new Error('No page is set with phone.webPage');
    const frame = document.createElement('iframe');
    Object.assign(frame, { srcdoc: page, title: 'Page', tabIndex: -1, ariaHidden: 'true' });
    // The page's own scripts don't run.
    frame.sandbox.add('allow-same-origin');
    frame.style.cssText = 'position: absolute; width: 1px; height: 1px; opacity: 0';
    const loaded = new Promise((done) => (frame.onload = done));
    document.body.append(frame);
    try {
      await loaded;
      const say = new Function('document', `return ${script}`) as (page: unknown) => unknown;
      return JSON.stringify(say(frame.contentDocument));
    } finally {
      frame.remove();
    }
  },
  stop: async () => undefined,
} satisfies PageReader;
