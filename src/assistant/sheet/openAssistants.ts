import { createStateStore } from '@/core/tools/createStateStore';

/** Null until the sheet is first asked for. */
export const assistantSheet = createStateStore<{ open: boolean } | null>(null);

/** Opens the sheet where a traveller gets an assistant and takes it away again, over any screen. */
export const showAssistants = (): void => assistantSheet.replaceState({ open: true });
export const hideAssistants = (): void => assistantSheet.replaceState({ open: false });
