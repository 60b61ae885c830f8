import { Platform } from 'react-native';

/** An iPad's apps run in windows, which have controls over them and room around them. */
export const isPad = Platform.OS === 'ios' && Platform.isPad;
