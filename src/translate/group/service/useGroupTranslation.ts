import { useStore } from '@/core/tools/useStore';
import type { GroupTranslationState } from '../groupState.types';
import { groupState } from './groupState';

const everything = (state: GroupTranslationState) => state;

/** The group as a screen follows it, whole or a part of it. */
export function useGroupTranslation(): GroupTranslationState;
export function useGroupTranslation<T>(select: (state: GroupTranslationState) => T): T;
export function useGroupTranslation(
  select: (state: GroupTranslationState) => unknown = everything,
) {
  return useStore(groupState, select);
}
