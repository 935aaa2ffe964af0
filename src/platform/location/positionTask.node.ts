import type { Position } from './location.types';
import type { PositionTask } from './positionTask.types';

let work: Parameters<PositionTask['define']>[0] = async () => {};
let isRunning = false;

export const positionTask = {
  define: (how) => void (work = how),
  isRunning: async () => isRunning,
  start: async () => void (isRunning = true),
  stop: async () => void (isRunning = false),
} satisfies PositionTask;

/** For tests. */
export const deliverPosition = async (latitude: number, longitude: number): Promise<void> => {
  const at: Position = { latitude, longitude, accuracy: 10, timestamp: 0 };
  if (isRunning) await work(at);
};
