import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

/** Keeps the device from locking itself while nobody touches it. It never fails: at worst the screen goes dark. */
export interface ScreenAwake {
  keep(isOn: boolean): void;
}

let isKept = false;
let change = Promise.resolve();

// The library has its own web implementation.
export const screenAwake: ScreenAwake = {
  keep(isOn) {
    if (isOn === isKept) return;
    isKept = isOn;
    // One after the other: a lock that is still being taken can't be given back.
    change = change.then(() => (isOn ? activateKeepAwakeAsync() : deactivateKeepAwake())).catch(() => undefined);
  },
};
