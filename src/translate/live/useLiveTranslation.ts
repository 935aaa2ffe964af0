import { useStore } from '@/core/tools/useStore';
import { liveState, type LiveTranslationState } from './liveState';

const everything = (state: LiveTranslationState) => state;

/** The conversation as a screen follows it, whole or a part of it. */
export function useLiveTranslation(): LiveTranslationState;
export function useLiveTranslation<T>(select: (state: LiveTranslationState) => T): T;
export function useLiveTranslation(select: (state: LiveTranslationState) => unknown = everything) {
  return useStore(liveState, select);
}
