import type { PostPlan } from './usePostPlan';

type Props = {
  state: PostPlan;
  trip: { from_date?: string | null; to_date?: string | null } | null;
  /** How much room the card takes at the top of the screen; 0 when it is gone. */
  onHeight?: (height: number) => void;
};

/** Lies over the top of a trip screen, as the last child of its root view. */
export function PostPlanFloating(_props: Props) {
  return null;
}
