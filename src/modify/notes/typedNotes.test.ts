import { hasNewWish, keepTyped, typedNotes, typeWish } from './typedNotes';

test('a wish from elsewhere waits to be seen, and takes the place of a refused one', async () => {
  await typeWish(1, 'go to the moon', { isRefused: true });
  expect(hasNewWish(typedNotes.state[1])).toBe(false);
  await typeWish(1, 'dinner at 9');
  expect(typedNotes.state[1].trip).toBe('dinner at 9');
  expect(hasNewWish(typedNotes.state[1])).toBe(true);
});

test('a wish that was said and never sent gives way to the next one, and to no refusal', async () => {
  await typeWish(2, 'cancel dinner tonight');
  keepTyped(2, { ...typedNotes.state[2], trip: 'cancel dinner tonight\nno rain' });
  await typeWish(2, 'go to the moon', { isRefused: true });
  expect(typedNotes.state[2].trip).toBe('cancel dinner tonight\nno rain\ngo to the moon');
  await typeWish(2, 'add a playground tomorrow');
  expect(typedNotes.state[2].trip).toBe('no rain\nadd a playground tomorrow');
});
