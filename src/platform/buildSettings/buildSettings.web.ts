import Constants from 'expo-constants';
import { readBuildSettings } from './readBuildSettings';

// The page's own origin as the default lets any portal serve the exported app.
export const mobileConfig = readBuildSettings(Constants.expoConfig?.extra ?? {}, window.location.origin);
