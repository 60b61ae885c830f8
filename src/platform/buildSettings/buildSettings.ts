import Constants from 'expo-constants';
import { readBuildSettings } from './readBuildSettings';

export const mobileConfig = readBuildSettings(Constants.expoConfig?.extra ?? {});
