import { Stack } from 'expo-router/stack';

import { useRouteParams } from '@/core/ui/routeParams';
import { type FilmParam, readFilmAddress } from '@/film/screen/filmAddress';
import { FilmScreen } from '@/film/screen/FilmScreen';

export default function FilmRoute() {
  const params = useRouteParams<FilmParam>();
  return (
    <>
      <Stack.Screen options={{ presentation: 'fullScreenModal', animation: 'slide_from_bottom' }} />
      <FilmScreen key={JSON.stringify(params)} address={readFilmAddress(params)} />
    </>
  );
}
