import { storedValue } from '@/core/tools/stored';
import { mediaVolume } from '@/platform/sound/mediaVolume';

interface VolumeSettings {
  /** A volume below this is too low to hear, from 0 to 1. */
  minThreshold: number;
  /** What such a volume is raised to. */
  boostVolume: number;
  enabled: boolean;
}

const DEFAULTS: VolumeSettings = { minThreshold: 0.3, boostVolume: 0.7, enabled: true };

const fraction = (value: unknown, otherwise: number) =>
  typeof value === 'number' && value >= 0 && value <= 1 ? value : otherwise;

const stored = storedValue<VolumeSettings>({
  key: 'volume_boost_settings',
  read(value) {
    const { minThreshold, boostVolume, enabled } = Object(value);
    return {
      minThreshold: fraction(minThreshold, DEFAULTS.minThreshold),
      boostVolume: fraction(boostVolume, DEFAULTS.boostVolume),
      enabled: typeof enabled === 'boolean' ? enabled : DEFAULTS.enabled,
    };
  },
});

let settings: VolumeSettings | null = null;
/** What the volume was raised to since the app started. */
let boostedTo: number | null = null;

export async function getVolumeSettings(): Promise<VolumeSettings> {
  settings ??= (await stored.get().catch(() => null)) ?? DEFAULTS;
  return settings;
}

const percent = (volume: number) => `${Math.round(volume * 100)}%`;

/**
 * Raises a media volume that nobody could hear. Who turns it down again afterwards is left alone.
 * Answers the volume as it is then, or null when the phone doesn't tell.
 */
export async function ensureAudibleVolume(): Promise<number | null> {
  try {
    const { enabled, minThreshold, boostVolume } = await getVolumeSettings();
    const volume = enabled ? await mediaVolume.read() : null;
    if (volume === null || volume >= minThreshold) return volume;
    if (boostedTo !== null && volume < boostedTo) return volume;
    console.log(
      `[VolumeBoost] Media volume too low (${percent(volume)}), boosting to ${percent(boostVolume)}`,
    );
    await mediaVolume.set(boostVolume);
    boostedTo = boostVolume;
    return boostVolume;
  } catch (error) {
    console.warn('[VolumeBoost] Failed to check/set volume:', error);
    return null;
  }
}
