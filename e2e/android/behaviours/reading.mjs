// The phone's own reader of photos.
import fs from 'node:fs';

export default function reading({ storage }) {
  const readings = [];
  /** One line below the other. */
  const frame = (line) => ({ x: 80, y: 60 * (line + 1), width: 400, height: 40 });
  return {
    steering: {
      /** What the next photo is read as, whatever it shows, or what goes wrong: `{ error }`. */
      readPhoto: (text) => void readings.push(text),
    },
    turbo: {
      RnMlkitOcr: {
        async recognizeText(photo) {
          fs.accessSync(storage.pathOf(photo));
          const text = readings.shift() ?? '';
          if (text.error) throw new Error(text.error);
          const lines = text.split('\n').map((line, i) => ({ text: line, frame: frame(i) }));
          return { text, blocks: [{ text, frame: frame(0), lines }] };
        },
      },
    },
  };
}
