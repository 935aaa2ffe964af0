import { browserPhone, type PhonePosition } from '../browser/browserPhone';
import type { Location, Position } from './location.types';

// The browser form has a position when somebody gives it one; it never asks the person's browser.
const point = (at: PhonePosition | null): Position | null =>
  at && { accuracy: 10, ...at, timestamp: Date.now() };

export const location = {
  permission: async () => (browserPhone.position() ? 'granted' : 'undetermined'),
  askPermission: async () => !!browserPhone.position(),
  current: async () => point(browserPhone.position()),
  lastKnown: async () => point(browserPhone.position()),
  async watch(_options, listener) {
    const tell = (at: PhonePosition | null) => {
      const position = point(at);
      if (position) listener(position);
    };
    queueMicrotask(() => tell(browserPhone.position()));
    return browserPhone.on('position', tell);
  },
  placeAt: async () => null,
  watchHeading: async () => () => undefined,
} satisfies Location;
