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
 * All requests share a connection that may have died while the phone slept. Without the pings they would hang. A ping
 * waits behind what the phone has buffered of an upload. Megabytes of that would make a slow line pass for a dead one, and
 * the upload would fail at each try. Behind the small buffer, a ping gets through in time at 10 kB a second.
 * React Native's own client would wait for minutes at an address of the portal that doesn't answer before it tries the
 * next one. It would also keep the portal's answers on the disk, past a sign-out. This one has no cache.
 *
 * By itself the client sends a host five requests at a time. Of ten photos, five would hold up everything else for as
 * long as they take, and what isn't answered in 30 s fails.
 *
 * Where a connection breaks, the client sends its requests again by itself, also those that the portal has already: a
 * message would be asked twice, and a run paid twice. A `ProtocolException` keeps it from that. Over HTTP/2, a server
 * that closes the connection says which requests it hasn't taken, and those may go again. Over HTTP/1 the client may pick
 * an idle connection that the portal has closed. `isClosed` finds that out before anything is sent, so such a request can
 * still take another one.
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

/** By itself the store of unsent texts takes 6 MB, three of the longest texts, and then nothing more. */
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
    // Otherwise the store keeps the app from every device without a camera on its back that focuses by itself.
    mod.modResults.manifest['uses-feature'] = ['camera', 'camera.autofocus'].map((name) => ({
      $: { 'android:name': `android.hardware.${name}`, 'android:required': 'false' },
    }));
    return mod;
  });
}
