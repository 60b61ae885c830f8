/** Which kind of voice dictation a browser allows. */

export type DictationEnvironment = {
  hasWindow: boolean;
  isSecureContext: boolean;
  hasMediaRecorder: boolean;
  hasGetUserMedia: boolean;
  hasNativeSpeechRecognition: boolean;
  isSafari: boolean;
  isFirefox: boolean;
};

/** "native" is the browser's own recognition; "whisper" records audio for a speech-to-text model. */
type DictationBackend = 'native' | 'whisper' | 'none';

/** What is read of a browser's window, which the host hands in. */
type BrowserWindow = {
  isSecureContext?: boolean;
  MediaRecorder?: unknown;
  SpeechRecognition?: unknown;
  webkitSpeechRecognition?: unknown;
  navigator?: { userAgent?: string; mediaDevices?: { getUserMedia?: unknown } };
};

export function isSafariBrowser(userAgent = ''): boolean {
  return /Safari/i.test(userAgent) && !/Chrome|Chromium|CriOS|Edg|OPR|FxiOS|Android/i.test(userAgent);
}

export function isFirefoxBrowser(userAgent = ''): boolean {
  return /Firefox/i.test(userAgent) && !/Seamonkey/i.test(userAgent);
}

/** Without a window, or with one that has no navigator, every field is false. */
export function readDictationEnvironment(host?: BrowserWindow): DictationEnvironment {
  const browser = host?.navigator ? host : undefined;
  return {
    hasWindow: browser !== undefined,
    isSecureContext: browser?.isSecureContext === true,
    hasMediaRecorder: browser?.MediaRecorder !== undefined,
    hasGetUserMedia: typeof browser?.navigator?.mediaDevices?.getUserMedia === 'function',
    hasNativeSpeechRecognition: Boolean(browser?.SpeechRecognition ?? browser?.webkitSpeechRecognition),
    isSafari: isSafariBrowser(browser?.navigator?.userAgent),
    isFirefox: isFirefoxBrowser(browser?.navigator?.userAgent),
  };
}

export function isWhisperDictationCapable(env: DictationEnvironment): boolean {
  return env.hasWindow && env.isSecureContext && env.hasMediaRecorder && env.hasGetUserMedia;
}

export function isNativeDictationCapable(env: DictationEnvironment): boolean {
  return env.hasWindow && env.isSecureContext && env.hasNativeSpeechRecognition && !env.isSafari && !env.isFirefox;
}

/** The browser's own recognition comes first. */
export function resolveDictationBackend(env: DictationEnvironment): DictationBackend {
  if (isNativeDictationCapable(env)) return 'native';
  return isWhisperDictationCapable(env) ? 'whisper' : 'none';
}

/** Returns "" when dictation is available. */
export function getDictationUnavailableReason(env: DictationEnvironment): string {
  if (resolveDictationBackend(env) !== 'none') return '';
  if (!env.hasWindow) return 'Voice dictation is not available in this environment.';
  if (!env.isSecureContext) return 'Voice dictation needs a secure connection (HTTPS or localhost).';
  const lacksOnlyMicrophone = (env.hasMediaRecorder || env.hasNativeSpeechRecognition) && !env.hasGetUserMedia;
  return lacksOnlyMicrophone
    ? 'Microphone access is not available in this browser.'
    : 'Voice dictation is not supported in this browser.';
}
