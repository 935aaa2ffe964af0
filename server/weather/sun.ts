const RADIANS = Math.PI / 180;

/** Sunrise and sunset in minutes of the place's solar day. Beyond the polar circle one of them may never come. */
export function sunTimes(latitude: number, dayOfYear: number): { rise: number; set: number } {
  const tilt = -23.44 * Math.cos(((dayOfYear + 10) / 365) * 2 * Math.PI);
  const hourAngle = -Math.tan(latitude * RADIANS) * Math.tan(tilt * RADIANS);
  const half = (Math.acos(Math.min(1, Math.max(-1, hourAngle))) / Math.PI) * 720;
  return { rise: 720 - half, set: 720 + half };
}
