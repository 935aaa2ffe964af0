/*
 * Subscribes a component, through useStore, to the one picture state that is shared.
 */
import { useStore } from '@/core/tools/useStore';
import type { PictureTranslationState } from '../pictureState.types';
import { pictureState } from './pictureState';

export const usePictureTranslation = (): PictureTranslationState => useStore(pictureState);
