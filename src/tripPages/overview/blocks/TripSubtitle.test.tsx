import { act, render, screen } from '@testing-library/react-native';

import { setLocale } from '@/core/texts/texts';
import type { Trip } from '@/records/trip';

import { TripSubtitle } from './TripSubtitle';

afterEach(() => act(() => setLocale('en')));

test.each([
  ['李晓梅', '由李晓梅规划，Velmora 提供支持'],
  ['Maya', '由 Maya 规划，Velmora 提供支持'],
])('Chinese sets blanks around the name %s only where it is Latin', (created_by, sentence) => {
  setLocale('zh');
  render(<TripSubtitle trip={{ created_by } as Trip} />);
  screen.getByText(sentence);
});
