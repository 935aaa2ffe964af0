/*
 * Rebuilds the current route's path from its name and id parameter to compare it.
 */
import type { useNavigationContainerRef } from 'expo-router';

/** Whether the screen on top has this path. */
export function isOnTop(
  navigation: ReturnType<typeof useNavigationContainerRef>,
  path: string,
): boolean {
  const route = navigation.current?.getCurrentRoute() as
    { name: string; params?: { id?: string } } | undefined;
  // With id 7, `trip/[id]/index` becomes `trip/7`.
  const shown = route?.name.replace('[id]', route.params?.id ?? '').replace(/\/index$/, '');
  return `/${shown}` === path;
}
