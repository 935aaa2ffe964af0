import { createStateStore, type StateStore } from '@/core/tools/createStateStore';
import type {
  TripSummaryDefaults,
  TripSummaryImage,
  TripSummaryQuota,
  TripSummaryStylePreview,
  TripSummaryVariant,
} from '@/records/tripSummary';

import type { RefusalKey } from './posterRules';
import { nothingWritten, type WrittenTexts } from './writtenTexts';

export interface PosterDeskState {
  /** Whether the backend has said what there is. Nothing is written or made before. */
  heard: boolean;
  isLoading: boolean;
  preview: TripSummaryStylePreview | null;
  defaults: TripSummaryDefaults | null;
  posters: readonly TripSummaryImage[];
  quota: TripSummaryQuota | null;
  written: WrittenTexts;
  ordering: Partial<Record<TripSummaryVariant, true>>;
  problems: Partial<Record<TripSummaryVariant, RefusalKey>>;
  /** The marks of posters before an order whose answer was lost. */
  unsure: Partial<Record<TripSummaryVariant, string>>;
}

export type PosterStore = StateStore<PosterDeskState>;

export const createPosterStore = (): PosterStore =>
  createStateStore<PosterDeskState>(
    {
      heard: false,
      isLoading: true,
      preview: null,
      defaults: null,
      posters: [],
      quota: null,
      written: nothingWritten(),
      ordering: {},
      problems: {},
      unsure: {},
    },
    { name: 'posterDesk' },
  );
