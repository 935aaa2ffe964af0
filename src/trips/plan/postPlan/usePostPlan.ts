import type { PostPlanRun, Trip } from '@/records/trip';

export interface DayUpdate {
  /** What changed the day: keys for `postPlanDayNote`. */
  keys: readonly string[];
  /** 0 for what was changed before this screen looked, else a number that rises with each change. */
  seq: number;
}

export interface PostPlan {
  postPlan: PostPlanRun | null;
  running: boolean;
  /** Edits of the trip are refused meanwhile. */
  locked: boolean;
  view: 'hidden' | 'card' | 'pill';
  listOpen: boolean;
  toggleList: () => void;
  expand: () => void;
  dismiss: () => void;
  /** By `day_index`. */
  dayUpdates: ReadonlyMap<number, DayUpdate>;
  /** The `day_index` of days whose content is on its way. */
  reloadingDays: readonly number[];
}

interface Options {
  trip: Trip | null;
  /** Loads the screen's trip (and its day) again, without a loading view. */
  reload: () => Promise<unknown>;
  /** The screen shows its trip from the offline copy. */
  offline?: boolean;
}

/** Follows the checks that the assistant makes after planning, for one trip screen. */
export function usePostPlan(_options: Options): PostPlan {
  const nothing = () => undefined;
  return {
    postPlan: null,
    running: false,
    locked: false,
    view: 'hidden',
    listOpen: false,
    toggleList: nothing,
    expand: nothing,
    dismiss: nothing,
    dayUpdates: new Map(),
    reloadingDays: [],
  };
}
