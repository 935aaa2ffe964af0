import { useState } from 'react';

export function singleFlight() {
  let busy = false;
  return {
    /** Runs the action, unless one of this screen is still running: then nothing happens. */
    async run<T>(action: () => Promise<T>): Promise<T | undefined> {
      if (busy) return undefined;
      busy = true;
      try {
        return await action();
      } finally {
        busy = false;
      }
    },
    isInFlight: () => busy,
  };
}

/** Keeps a second press from doing a thing twice. */
export const useSingleFlight = () => useState(singleFlight)[0];
