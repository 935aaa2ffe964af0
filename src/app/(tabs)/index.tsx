import { Redirect } from 'expo-router';

import { FIRST_TAB } from '@/start/firstTab';

export default function Start() {
  return <Redirect href={FIRST_TAB} />;
}
