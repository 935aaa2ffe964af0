import { soundTexts } from './soundTexts';

test('an object in place of a text is none, and all else stays', () => {
  const broken = { en: 'Rome' };
  const sound = {
    id: 1,
    name: 'Rome',
    user_name: null,
    location: { city: 'Rome' },
    summary: { failed: 2 },
    suggestions: [{ text: { text: 'Rome' } }],
  };
  expect(soundTexts(structuredClone(sound))).toEqual(sound);
  expect(
    soundTexts({
      trips: [{ name: broken, from_date: broken, focus_tags: ['art', broken], details: broken }],
      details: { 7: broken },
    }),
  ).toEqual({
    trips: [{ name: '', from_date: '', focus_tags: ['art'], details: '' }],
    details: { 7: broken },
  });
});

test('tags are a list, also where an answer has them as a text', () => {
  const tagsIn = (focus_tags: string) => soundTexts<object>({ trips: [{ focus_tags }] });
  expect(tagsIn('["diving", "art"]')).toEqual({ trips: [{ focus_tags: ['diving', 'art'] }] });
  for (const none of ['', 'diving', '"diving"'])
    expect(tagsIn(none)).toEqual({ trips: [{ focus_tags: [] }] });
});
