import { ctx } from 'expo-router/_ctx';

/** Groups such as "(tabs)" stand in no address. */
const plain = (route: string) => route.replace(/\/\([^/]+\)/g, '');

// The files of the routes, without what starts with a sign: those are the router's own.
const screens = ctx
  .keys()
  .filter((file) => !/\/[_+]/.test(file))
  .map((file) => {
    const route = plain(file.slice(1)).replace(/(\/index)?\.tsx?$/, '');
    return new RegExp(`^${route.replace(/\[[^\]]+\]/g, '[^/]+')}/?$`);
  });

/**
 * The router breaks down on an address that can't be decoded, and on one that holds an emoji: it
 * takes such signs apart.
 */
export function isRoutable(address: string): boolean {
  try {
    return !/[\ud800-\udfff]/.test(decodeURIComponent(address));
  } catch {
    return false;
  }
}

/**
 * Whether this version of the app has a screen for an address. Backends, links and notifications
 * know more of them, and what would open nothing is never offered to be pressed.
 */
export const hasScreen = (address: string): boolean => {
  const path = plain(address.split(/[?#]/)[0]);
  return isRoutable(path) && screens.some((screen) => screen.test(path));
};
