import { ctx } from 'expo-router/_ctx';

const screens = ctx.keys().map((file) => {
  const route = file.slice(1).replace(/(\/index)?\.tsx?$/, '');
  return new RegExp(`^${route.replace(/[()+]/g, '\\$&').replace(/\[[^\]]+\]/g, '[^/]+')}$`);
});

/** Notifications may be about something that this version of the app has no screen for. */
export const hasScreen = (route: string): boolean => {
  const [path] = route.split('?');
  return screens.some((screen) => screen.test(path));
};
