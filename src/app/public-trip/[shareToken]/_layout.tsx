import { Stack } from 'expo-router/stack';

export default function ShareTokenLayout() {
  return <Stack screenOptions={{ headerShown: false }} />;
}
