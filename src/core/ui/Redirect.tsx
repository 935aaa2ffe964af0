import { type Href, useFocusEffect } from 'expo-router';

import { router } from './router';

/** Another screen takes the place of this one. */
export function Redirect({ href }: { href: Href }) {
  useFocusEffect(() => router.replace(href));
  return null;
}
