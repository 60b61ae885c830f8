import { canInstallPackages, findOnPath, installPackages } from './systemPackages.ts';

/** The engine of Safari as Linux has it, and the screen that it needs. */
export const WEBKIT = { driver: 'WebKitWebDriver', screen: 'Xvfb' };
const PACKAGES = 'webkit2gtk-driver gstreamer1.0-libav xvfb';

export const hasWebKit = (): boolean => Object.values(WEBKIT).every(findOnPath);

/** Installs it where that needs no password. Elsewhere its test is left out. */
export async function ensureWebKit(): Promise<void> {
  if (!hasWebKit() && canInstallPackages()) {
    console.log('Installing WebKit …');
    await installPackages(`--no-install-recommends ${PACKAGES}`);
  }
  if (!hasWebKit()) {
    console.log(`– WebKit is missing, so its test is left out (on Debian: sudo apt-get install ${PACKAGES})`);
  }
}
