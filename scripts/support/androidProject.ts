import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, CodeGenerator, withAndroidManifest, withMainApplication } from 'expo/config-plugins';

const CLIENT_IMPORTS = [
  'com.facebook.react.modules.network.OkHttpClientProvider',
  'java.io.IOException',
  'java.net.ProtocolException',
  'java.net.Socket',
  'java.net.SocketTimeoutException',
  'java.util.concurrent.TimeUnit',
  'okhttp3.Dispatcher',
  'okhttp3.Protocol',
  'okhttp3.internal.http2.ConnectionShutdownException',
  'okhttp3.internal.http2.ErrorCode',
  'okhttp3.internal.http2.StreamResetException',
];

/**
 * The app's HTTP client, in place of React Native's:
 * - It gives up an address of the portal after 10 s and tries the next. React Native's client waits for minutes.
 * - It has no cache, which would keep the portal's answers on the disk, past a sign-out.
 * - All requests share a connection, which may have died while the phone slept. The pings find that out; without them
 *   the requests would hang.
 * - A ping waits behind what is buffered of an upload. With megabytes in the buffer, a slow line would pass for a dead
 *   one, and the upload would fail at each try. With this small one, a ping gets through in time at 10 kB a second.
 * - It sends more than the usual five requests at a time. Otherwise the upload of ten photos would hold up all other
 *   requests, which fail after 30 s without an answer.
 * - When a connection breaks, a request with a body isn't sent again if the portal may have it: a message would be
 *   asked twice, and a run paid twice. The `ProtocolException` prevents that. What the portal surely hasn't taken
 *   is sent again: over HTTP/2 it says so, and over HTTP/1 `isClosed` finds out, before anything is sent, that the
 *   portal has closed the connection.
 */
const CLIENT = `
    fun isClosed(socket: Socket) = try {
      socket.soTimeout = 1
      socket.getInputStream().read()
      socket.close()
      true
    } catch (error: IOException) {
      if (error is SocketTimeoutException) socket.soTimeout = 0
      error !is SocketTimeoutException
    }
    OkHttpClientProvider.setOkHttpClientFactory {
      OkHttpClientProvider.createClientBuilder()
        .connectTimeout(10, TimeUnit.SECONDS)
        .pingInterval(30, TimeUnit.SECONDS)
        .dispatcher(Dispatcher().apply { maxRequestsPerHost = maxRequests })
        .addNetworkInterceptor { chain ->
          val request = chain.request()
          val connection = chain.connection()!!
          val mayRepeat = request.body == null ||
            connection.protocol() == Protocol.HTTP_1_1 && isClosed(connection.socket())
          runCatching { connection.socket().sendBufferSize = 128 * 1024 }
          try {
            chain.proceed(request)
          } catch (error: IOException) {
            val isRefused = error is ConnectionShutdownException ||
              error is StreamResetException && error.errorCode == ErrorCode.REFUSED_STREAM
            throw if (mayRepeat || isRefused) error else ProtocolException(error.message)
          }
        }
        .build()
    }`;

function withClient(config: ExpoConfig): ExpoConfig {
  return withMainApplication(config, (mod) => {
    const { contents: src } = CodeGenerator.mergeContents({
      src: mod.modResults.contents,
      newSrc: CLIENT,
      tag: 'client',
      anchor: /super\.onCreate\(\)/,
      offset: 1,
      comment: '//',
    });
    mod.modResults.contents = AndroidConfig.CodeMod.addImports(src, CLIENT_IMPORTS, false);
    return mod;
  });
}

/** By default, the database of unsent texts takes 6 MB, which is three of the longest texts, and refuses any more. */
const withRoomForTexts = AndroidConfig.BuildProperties.createBuildGradlePropsConfigPlugin<ExpoConfig>([
  { propName: 'AsyncStorage_db_size_in_MB', propValueGetter: () => '100' },
]);

/** Sets in the native project what Expo has no options for. */
export function withAndroidProject(config: ExpoConfig): ExpoConfig {
  return withAndroidManifest(withRoomForTexts(withClient(config)), (mod) => {
    // Android takes the app down and builds it anew for a change that isn't listed. A Bluetooth keyboard changes
    // "navigation" whenever it connects.
    const { $: activity } = AndroidConfig.Manifest.getMainActivityOrThrow(mod.modResults);
    const listed = activity['android:configChanges']?.split('|');
    activity['android:configChanges'] = [...new Set(listed).add('navigation')].join('|');
    // Otherwise the app store offers the app only to devices with a camera on the back that focuses by itself.
    mod.modResults.manifest['uses-feature'] = ['camera', 'camera.autofocus'].map((name) => ({
      $: { 'android:name': `android.hardware.${name}`, 'android:required': 'false' },
    }));
    return mod;
  });
}
