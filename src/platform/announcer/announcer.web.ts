import type { Announcer } from './announcer';

/** Long enough for every screen reader to notice the text. Left longer, it could still be read on later screens. */
const KEPT_MS = 1000;

// Screen readers report only changes of a live region that was there before, so it is made ahead of its first use.
const region = document.createElement('div');
region.setAttribute('aria-live', 'polite');
region.style.cssText = 'position:fixed;top:0;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
document.body.append(region);

export const announcer: Announcer = {
  readsLiveRegions: true,
  announce(text) {
    const line = document.createElement('p');
    line.textContent = text;
    region.append(line);
    setTimeout(() => line.remove(), KEPT_MS);
  },
};
