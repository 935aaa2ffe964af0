import { Stack } from 'expo-router/stack';

import { PictureTranslateScreen } from '@/translate/picture/screen/PictureTranslateScreen';

export default function PictureTranslateRoute() {
  return (
    <>
      <Stack.Screen options={{ presentation: 'fullScreenModal', animation: 'slide_from_bottom' }} />
      <PictureTranslateScreen />
    </>
  );
}
