import { useStore } from '@/core/tools/useStore';
import { lateView } from '@/core/ui/lateView';

import { assistantSheet, hideAssistants } from './openAssistants';

const AssistantSheet = lateView(() =>
  import('./AssistantSheet').then((file) => file.AssistantSheet),
);

/** Stands once in the root layout. The sheet loads when it is first asked for. */
export function AssistantHost() {
  const state = useStore(assistantSheet);
  return state && <AssistantSheet visible={state.open} onClose={hideAssistants} />;
}
