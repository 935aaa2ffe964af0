// What goes to other apps and comes from them: links, texts, files.
import { Buffer } from 'node:buffer';
import fs from 'node:fs';
import { extname, join } from 'node:path';

function contentOf(path) {
  const [, coding, text] = /^data:[^,]*?(;base64)?,(.*)$/s.exec(path);
  return Buffer.from(decodeURIComponent(text), coding ? 'base64' : 'utf8');
}

export default function sharing({ emit, front, phone, sender, storage }) {
  const links = sender('ExpoLinking');
  const intents = sender('ExpoShareIntentModule');

  /** The library copies the file into the cache at once, over one of the same name. */
  function received({ path, fileName, mimeType = null }) {
    const content = contentOf(path);
    const filePath = join(storage.cache, fileName);
    fs.writeFileSync(filePath, content);
    const contentUri = storage.offer(fileName, content);
    return { contentUri, filePath, fileName, fileSize: String(content.length), mimeType };
  }
  function intentOf({ webUrl, title = null, text = webUrl, files }) {
    if (!files) return { text, type: 'text', meta: { title } };
    const all = files.map(received);
    // Of a single one the library puts the type into the list.
    return { files: all.length === 1 ? [...all, null] : all };
  }
  let chosen = [];
  /** The phone's own screen. What is chosen there is copied for the app. */
  const chooser = (library, describe) => () => {
    const assets = chosen.map(({ path, fileName, mimeType }) => {
      const content = contentOf(path);
      const uri = storage.make(extname(fileName), content, library);
      return { uri, mimeType, ...describe(fileName, content.length) };
    });
    chosen = [];
    const canceled = !assets.length;
    return front.behind({ canceled, assets: canceled ? null : assets });
  };
  const receive = (value) => {
    intents('onStateChange', { value: 'pending' });
    intents('onChange', { value });
  };
  return {
    steering: {
      /** A link that another app opens. */
      link(address) {
        phone.link = address;
        if (front.isStarting()) return;
        emit('url', { url: address });
        links('onURLReceived', { url: address });
        front.active(true);
      },
      /** A text, an address, or files whose paths are their content: `data:,text`. */
      share(item) {
        const intent = intentOf(typeof item === 'string' ? { text: item } : item);
        if (front.isStarting()) return void (phone.intent = intent);
        receive(intent);
        front.active(true);
      },
      /** What is chosen next among the phone's files or photos. Without it, nothing is. */
      choose: (...files) => void (chosen = files),
    },
    turbo: {
      IntentAndroid: {
        getInitialURL: async () => phone.link,
        canOpenURL: async () => true,
      },
    },
    expo: {
      ExpoDocumentPicker: {
        getDocumentAsync: chooser('DocumentPicker', (name, size) => ({ name, size })),
      },
      ExponentImagePicker: {
        launchImageLibraryAsync: chooser('ImagePicker', (fileName, fileSize) => ({
          fileName,
          fileSize,
        })),
      },
      ExpoShareIntentModule: {
        /** What started the app. */
        getShareIntent() {
          if (phone.intent) receive(phone.intent);
          phone.intent = null;
        },
        clearShareIntent: () => void (phone.intent = null),
      },
    },
  };
}
