// The native modules below our seams, so that the seams' own device code runs. Journeys read and fill `device`.
const { createHash, randomFillSync, randomUUID } = require('node:crypto');

const device = { keychain: new Map(), pickedDocuments: [], photo: undefined, shared: [], sounding: undefined };
globalThis.device = device;

globalThis.expo.modules.ExpoSecureStore = {
  getValueWithKeyAsync: async (key) => device.keychain.get(key) ?? null,
  setValueWithKeyAsync: async (value, key) => void device.keychain.set(key, value),
  deleteValueWithKeyAsync: async (key) => void device.keychain.delete(key),
};

jest.doMock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

jest.doMock('expo-crypto', () => ({
  CryptoDigestAlgorithm: { SHA256: 'sha256' },
  randomUUID,
  getRandomValues: randomFillSync,
  digest: async (name, bytes) => new Uint8Array(createHash(name).update(bytes).digest()).buffer,
}));

jest.doMock('expo-constants', () => {
  const actual = jest.requireActual('expo-constants');
  const expoConfig = { scheme: 'brimora', extra: { portalBaseUrl: globalThis.host.portal.url } };
  return { ...actual, __esModule: true, default: { ...actual.default, executionEnvironment: 'bare', expoConfig } };
});

jest.doMock('expo-document-picker', () => ({ getDocumentAsync: async () => ({ assets: device.pickedDocuments }) }));

// The library holds one photo in HEIC. Android makes a JPEG of it and tells the original's name and type.
globalThis.expo.modules.ExponentImagePicker = {
  requestMediaLibraryPermissionsAsync: async () => ({ granted: true }),
  async launchImageLibraryAsync({ preferredAssetRepresentationMode: mode }) {
    const type = globalThis.phone.os === 'ios' && mode === 'compatible' ? 'jpg' : 'heic';
    return { assets: [{ uri: device.photo, fileName: `IMG_1.${type}`, mimeType: `image/${type}` }] };
  },
};

// The real AppState follows the events that a journey emits.
jest.unmock('react-native/Libraries/AppState/AppState');
require('react-native').NativeModules.AppState = {
  getConstants: () => ({ initialAppState: 'active' }),
  getCurrentAppState() {},
  addListener() {},
  removeListeners() {},
};
