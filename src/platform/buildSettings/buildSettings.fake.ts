import { defineFake } from '@/platform/fakes';
import { readBuildSettings } from './readBuildSettings';

/** A test points the app at its portal by assigning `portalBaseUrl`. */
export const mobileConfig = defineFake(() => readBuildSettings({ appVersion: '1.0.0' }, 'https://portal.example'));
