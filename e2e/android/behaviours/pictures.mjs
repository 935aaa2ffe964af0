// Pictures that views show: files must be there, and addresses answer with a picture, which is kept.
import fs from 'node:fs';

export default function pictures({ network, phone, storage }) {
  const loaded = new Set();
  const load = (url, headers) =>
    new Promise((done, fail) => {
      const answered = (answer) => {
        answer.resume();
        const type = answer.headers['content-type'] ?? '';
        if (answer.statusCode < 400 && type.startsWith('image')) done();
        else fail(new Error(`HTTP ${answer.statusCode} ${type}`));
      };
      network.open(url, { headers }, answered).on('error', fail).end();
    });
  phone.loadPicture = async ({ uri, headers = {} }) => {
    if (uri.startsWith('file:')) return void fs.readFileSync(storage.pathOf(uri));
    if (!uri.startsWith('http') || loaded.has(uri)) return;
    await load(uri, headers);
    loaded.add(uri);
  };
  return {};
}
