import { AppState } from 'react-native';

/** Whether the app is in front. */
export const appState = {
  isActive: (): boolean => AppState.currentState === 'active',
  onChange(listener: (active: boolean) => void): () => void {
    const change = AppState.addEventListener('change', (state) => listener(state === 'active'));
    return () => change.remove();
  },
};
