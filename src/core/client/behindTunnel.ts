import { network } from '@/platform/network/network';

/** Nobody answers behind a tunnel what was asked in it: so it is asked once more. */
export async function behindTunnel<T>(ask: () => Promise<T>): Promise<T> {
  let isBack = false;
  const forget = network.onChange(({ online }, before) => {
    isBack ||= online && !before.online;
  });
  try {
    return await ask();
  } catch (error) {
    if (!isBack) throw error;
    return await ask();
  } finally {
    forget();
  }
}
