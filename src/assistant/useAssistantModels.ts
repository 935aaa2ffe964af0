import { useEffect } from 'react';

import { useStore } from '@/core/tools/useStore';
import { modelManager } from './modelManager';
import { modelStore, type AssistantModelState } from './modelState';

/** The assistant's models as they are on this phone now. */
export function useAssistantModels(): AssistantModelState {
  useEffect(() => void modelManager.initialize(), []);
  return useStore(modelStore);
}
