import type { Bounds, MapPackRegion } from './regions';

/** What the phone keeps of the map of one trip. */
export interface MapPackRecord {
  tripId: number;
  packName: string;
  /** Of the overview. */
  bounds: Bounds;
  minZoom: number;
  maxZoom: number;
  downloadedAt: number;
  /** Bytes. */
  size: number;
  status: 'downloading' | 'complete' | 'error';
  /** 0 to 100. */
  progress: number;
  /** Absent, like `regions`, in records of old versions. */
  planVersion?: number;
  regions?: MapPackRegion[];
  packIds: string[];
  completedAt?: number;
  errorMessage?: string;
  /** Old versions kept the styles here. */
  styleJSON?: object;
  styleJSONLight?: object;
  styleJSONDark?: object;
}
