const listeners = new Set<(active: boolean) => void>();

export const appState = {
  isActive: (): boolean => true,
  onChange(listener: (active: boolean) => void): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

/** For tests. */
export const setActive = (active: boolean): void => listeners.forEach((tell) => tell(active));
