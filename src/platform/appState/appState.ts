import { AppState as NativeAppState } from 'react-native';

export type AppStatus = 'active' | 'inactive' | 'background';

export interface AppState {
  current(): AppStatus;
  /** Returns the function that ends the subscription. */
  subscribe(listener: (status: AppStatus) => void): () => void;
}

// "unknown" is only reported while the app is being launched, which is in the foreground.
const toAppStatus = (status: unknown): AppStatus =>
  status === 'inactive' || status === 'background' ? status : 'active';

export const appState: AppState = {
  current: () => toAppStatus(NativeAppState.currentState),
  subscribe(listener) {
    const subscription = NativeAppState.addEventListener('change', (status) => listener(toAppStatus(status)));
    return () => subscription.remove();
  },
};
