import { renderRouter, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { useRouteParams } from './routeParams';

test('names with percent signs and slashes arrive as they were written', () => {
  const Place = () => {
    const { name, note } = useRouteParams<'name' | 'note'>();
    return <Text>{`${name}|${note}`}</Text>;
  };
  const written = { name: '100%25 Café/Bar', note: 'a%2Fb & c' };
  renderRouter(
    { 'place/[name]': Place },
    {
      initialUrl: `/place/${encodeURIComponent(written.name)}?note=${encodeURIComponent(written.note)}`,
    },
  );
  expect(screen.getByText(`${written.name}|${written.note}`)).toBeTruthy();
});
