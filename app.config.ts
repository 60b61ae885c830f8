import type { ExpoConfig } from 'expo/config';
import { withAndroidProject } from './scripts/support/androidProject.ts';
import { withIosProject } from './scripts/support/iosProject.ts';
import { supportedAppLocaleCodes, type AppLocaleCode } from './src/i18n/appLanguages.ts';

const version = '0.1.0';
const buildNumber = process.env.EXPO_PUBLIC_BUILD_NUMBER || undefined;
if (buildNumber && !/^[1-9]\d*$/.test(buildNumber)) {
  throw new Error('EXPO_PUBLIC_BUILD_NUMBER must be a whole number above 0: Android takes no other.');
}

const config: ExpoConfig = {
  name: 'Brimora',
  slug: 'brimora',
  scheme: 'brimora',
  version,
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  icon: './assets/icon.png',
  ios: {
    supportsTablet: true,
    bundleIdentifier: 'app.brimora',
    buildNumber,
    infoPlist: {
      // The share sheet's "Save Image" ends an app that gives no reason for it.
      NSPhotoLibraryAddUsageDescription: 'Brimora adds the pictures and videos that you save to your photos.',
      // The template registers its class as "SceneDelegate", but asks for "Brimora.SceneDelegate". An iPhone that
      // doesn't find it stays black, so this names the class that it inherits from.
      UIApplicationSceneManifest: {
        UIApplicationSupportsMultipleScenes: false,
        UISceneConfigurations: {
          UIWindowSceneSessionRoleApplication: [
            { UISceneConfigurationName: 'Default Configuration', UISceneDelegateClassName: 'EXExpoAppSceneDelegate' },
          ],
        },
      },
    },
  },
  android: {
    package: 'app.brimora',
    versionCode: buildNumber ? Number(buildNumber) : undefined,
    // The template asks for the first, for the development menu's overlay. With the other, expo-audio would switch the
    // speakerphone on, and send TalkBack from Bluetooth headphones to the loudspeaker.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW', 'android.permission.MODIFY_AUDIO_SETTINGS'],
    adaptiveIcon: { foregroundImage: './assets/adaptive-icon.png', backgroundColor: '#5D5FEF' },
  },
  web: { bundler: 'metro', output: 'single' },
  // In the other languages, the usage texts above and those of the plugins below.
  locales: {
    de: {
      ios: {
        NSCameraUsageDescription: 'Brimora nimmt mit der Kamera die Fotos auf, die du an eine Nachricht anhängst.',
        NSFaceIDUsageDescription: 'Brimora prüft mit Face ID, dass du es bist.',
        NSPhotoLibraryAddUsageDescription: 'Brimora legt die Bilder und Videos, die du sicherst, bei deinen Fotos ab.',
        NSPhotoLibraryUsageDescription: 'Brimora liest die Fotos, die du an eine Nachricht anhängen möchtest.',
      },
    },
  } satisfies Record<Exclude<AppLocaleCode, 'en'>, object>,
  plugins: [
    // `bench/empty-app` is built with routes of its own. A script for each route would make the first load a chain of
    // requests: src/frame/sections.web.ts splits the app in two instead.
    ['expo-router', { root: process.env.BRIMORA_ROUTES ?? 'src/routes', sitemap: false, asyncRoutes: false }],
    'expo-secure-store',
    // An iPhone's own menus, pickers and share sheet speak English in an app that doesn't name the user's language.
    // Without the other option, an Android phone in Arabic mirrors the app, English as it is.
    ['expo-localization', { supportedLocales: { ios: [...supportedAppLocaleCodes] }, supportsRTL: false }],
    ['expo-local-authentication', { faceIDPermission: 'Brimora uses Face ID to confirm that it is you.' }],
    // Brimora only plays audio, and stops in the background. Left to itself the plugin claims more, which stores refuse.
    ['expo-audio', { microphonePermission: false, recordAudioAndroid: false, enableBackgroundPlayback: false }],
    [
      'expo-splash-screen',
      {
        image: './assets/splash-light.png',
        imageWidth: 160,
        backgroundColor: '#F5F5F5',
        dark: { image: './assets/splash-dark.png', backgroundColor: '#1A1D23' },
      },
    ],
    [
      'expo-image-picker',
      {
        cameraPermission: 'Brimora uses the camera to take the photos that you attach to a message.',
        photosPermission: 'Brimora reads the photos that you choose to attach to a message.',
        microphonePermission: false,
      },
    ],
  ],
  experiments: { typedRoutes: true },
  // Read by src/platform/buildSettings.
  extra: {
    portalBaseUrl: process.env.EXPO_PUBLIC_PORTAL_URL,
    keycloakClientId: process.env.EXPO_PUBLIC_CLIENT_ID,
    termsOfUseUrl: process.env.EXPO_PUBLIC_TERMS_URL,
    privacyPolicyUrl: process.env.EXPO_PUBLIC_PRIVACY_URL,
    faviconServiceUrl: process.env.EXPO_PUBLIC_FAVICON_URL,
    appVersion: version,
    appBuild: buildNumber,
  },
};

export default withIosProject(withAndroidProject(config));
