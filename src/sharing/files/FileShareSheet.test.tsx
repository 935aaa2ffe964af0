import { render, screen } from '@testing-library/react-native';

import { setLocale } from '@/core/texts/texts';

import { FileShareSheet } from './FileShareSheet';

const map = 'https://a.example/map.png';
const sheet = { visible: true, kind: 'image', name: 'Rom', file: map, onClose: () => {} } as const;

test('a painting is shared in the language of whoever sends it', async () => {
  setLocale('de');
  render(<FileShareSheet {...sheet} link="https://a.example/public_trips/abc?locale=fr&x=1" />);
  await screen.findByText('https://a.example/public_trips/abc?locale=de&x=1');
  screen.rerender(<FileShareSheet {...sheet} />);
  screen.getByText(`${map}?locale=de`);
});
