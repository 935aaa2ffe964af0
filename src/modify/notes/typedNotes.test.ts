import { hasNewWish, typedNotes, typeWish } from './typedNotes';

test('a wish from elsewhere waits to be seen, and takes the place of a refused one', async () => {
  await typeWish(1, 'go to the moon', { isRefused: true });
  expect(hasNewWish(typedNotes.state[1])).toBe(false);
  await typeWish(1, 'dinner at 9');
  expect(typedNotes.state[1].trip).toBe('dinner at 9');
  expect(hasNewWish(typedNotes.state[1])).toBe(true);
});
