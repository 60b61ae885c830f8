import { Platform } from 'react-native';

/** On Android this is the API level. */
export const osVersion: string | number | undefined = Platform.Version;
