import { Stack } from 'expo-router/stack';

import { NavigationScreen } from '@/navigation/screen/NavigationScreen';

export default function NavigationRoute() {
  return (
    <>
      <Stack.Screen options={{ presentation: 'fullScreenModal', animation: 'slide_from_bottom' }} />
      <NavigationScreen />
    </>
  );
}
