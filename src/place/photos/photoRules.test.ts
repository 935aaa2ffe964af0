import { photoColumns } from './photoColumns';
import { authorPage, isFromGoogle } from './photoSource';

test.each([
  [
    [1, 1, 1, 1],
    ['02', '13'],
  ],
  // A tall one leaves its column to the others.
  [
    [0.5, 1, 1, 1],
    ['03', '12'],
  ],
  [[1], ['0']],
])('photos of the shapes %j stand in the columns %j', (shapes, columns) => {
  const dealt = photoColumns([...shapes.keys()], (i) => shapes[i]);
  expect(dealt.map((column) => column.join(''))).toEqual(columns);
});

test('photos of Gaode carry no mark of Google, and lead to no author', () => {
  const photo = { url: 'a', author_url: 'https://x.example' };
  expect([isFromGoogle(photo), authorPage(photo)]).toEqual([true, photo.author_url]);
  const other = { ...photo, provider: 'gaode' };
  expect([isFromGoogle(other), authorPage(other)]).toEqual([false, null]);
});
