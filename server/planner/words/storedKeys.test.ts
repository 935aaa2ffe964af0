/*
 * Guards the sentences that stored trips name by key. The first test compares the parameters in
 * the present texts with the names listed in storedKeys.json, and the second renders a day whose
 * notes hold an unknown key.
 */
import { render } from '../days/render';
import { note } from '../days/stayEntries';
import { anyWeekday } from '../guide/openHours';
import { say } from './said';
import storedKeys from './storedKeys.json';
import texts from './tripWords.json';
import { english } from './tripWords';

const PARAMETER = /{{(\w+)}}/g;

/**
 * Gathers the texts of a key in all languages. A language has either one string or an object of
 * plural forms, whose values are flattened into the same list. A key without texts gives an empty
 * list, which the test below takes as lost.
 */
const wordings = (key: string): string[] =>
  Object.values((texts as Record<string, object>)[key] ?? {}).flatMap((text: string | object) =>
    typeof text === 'string' ? text : Object.values(text),
  );

test('sentences in stored trips keep their keys and the names of what stands in them', () => {
  const broken = Object.entries(storedKeys).flatMap(([key, names]) => {
    const found = wordings(key).flatMap((text) => [...text.matchAll(PARAMETER)]);
    // Only names that the texts use and the list lacks are faults, as nothing stored could fill
    // them. A listed name that no text uses passes.
    const unknown = found
      .map(([, name]) => name!)
      .filter((name) => !names.some((one) => one === name));
    if (!wordings(key).length)
      return `"${key}" stands in stored trips, which would lose this sentence. Keep it in tripWords.json, or rename it in the trips of earlier versions too (trips/stored).`;
    return unknown.length
      ? `Stored trips know no "${unknown[0]}" for "${key}", only ${names.join(', ') || 'nothing'}. Give the new sentence a key of its own.`
      : [];
  });
  expect(broken).toEqual([]);
});

test('a day is told without the sentences that only another version knows', () => {
  const unknown = { say: 'told_by_another_version' as 'home_day', with: { place: 'Rome' } };
  const entries = [note(unknown), note(unknown, say('home_day')), note(say('journey_day'))];
  const day = { date: null, weekday: anyWeekday, monthDay: '06-15' };
  const told = (each: typeof entries) => render(each, { day }, english);
  expect(told(entries)).toBe(told([note(say('home_day')), note(say('journey_day'))]));
});
