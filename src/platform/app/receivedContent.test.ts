import { copiesOf, sharedItemOf } from './receivedContent';

const file = (contentUri: string) => ({
  contentUri,
  fileName: 'a.jpg',
  mimeType: 'image/jpeg',
  fileSize: '12',
});

test('a lone address is a link, and only files of the other app are taken', () => {
  const of = (content: Parameters<typeof sharedItemOf>[0]) => sharedItemOf(content, 'com.velmora');
  expect(of({ text: 'https://a.example ', meta: { title: 'A' } })).toEqual({
    webUrl: 'https://a.example ',
    title: 'A',
  });
  expect(of({ text: 'See https://a.example' })).toEqual({
    text: 'See https://a.example',
    files: [],
  });
  const files = [
    file('content://media/1'),
    null,
    file('file:///data/data/com.velmora/databases/a'),
    file('content://com.velmora.files/databases/a'),
    file('content://0@com.velmora.files/databases/a'),
    file('content://com%2Evelmora.files/databases/a'),
    file('content://10@media/2'),
  ];
  const about = { fileName: 'a.jpg', mimeType: 'image/jpeg', size: 12 };
  expect(of({ files }).files).toEqual([
    { path: 'content://media/1', ...about },
    { path: 'content://10@media/2', ...about },
  ]);
});

test('of the copies only those in the cache itself are named', () => {
  const paths = ['/data/user/0/com.velmora/cache/My pass.pdf', '/storage/emulated/0/DCIM/a.jpg'];
  const files = [...paths.map((filePath) => ({ filePath })), null, { filePath: null }];
  expect(copiesOf({ files })).toEqual(['My pass.pdf']);
});
