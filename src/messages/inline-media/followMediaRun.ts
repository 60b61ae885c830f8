import { ApiError } from '@/api/client/ApiError';
import { rawApiRequest } from '@/api/client/apiRequest';
import { withTotalTimeout } from '@/api/client/withTotalTimeout';
import { createBackoff } from '@/api/createBackoff';
import {
  pollDelayMs,
  readMediaRun,
  retryDelayMs,
  RUN_NOT_FOUND,
  type InlineMediaRunState,
} from '@/core/media/inline/mediaRunState';
import { parseJson } from '@/core/values/parseJson';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { wait } from '@/platform/wait';

function readOnce(path: string) {
  return withTotalTimeout(async (signal) => {
    const response = await rawApiRequest(path, { signal });
    const delayMs = pollDelayMs(response.headers.get('Retry-After'));
    return { ...readMediaRun(parseJson(await response.text())), delayMs };
  });
}

/**
 * Reads a run until it has ended, a read has failed for good, or `stop` aborts. While the portal is away, `onState` gets
 * a failure too, but the reads go on.
 */
export async function followMediaRun(
  path: string,
  onState: (state: InlineMediaRunState) => void,
  stop: AbortSignal,
): Promise<void> {
  let last: InlineMediaRunState = { status: 'pending' };
  let retriesUsed = 0;
  const pause = createBackoff(stop);

  while (!stop.aborted) {
    try {
      const { state, isUnderWay, delayMs } = await readOnce(path);
      if (stop.aborted) return;
      retriesUsed = 0;
      last = state;
      onState(state);
      if (!isUnderWay) return;
      await wait(delayMs, stop);
    } catch (error) {
      if (stop.aborted) return;
      const httpStatus = error instanceof ApiError ? error.status : undefined;
      const delayMs = retryDelayMs(httpStatus, retriesUsed++);
      if (delayMs === undefined) {
        const text = failureText(error, translate('common.chat.inlineMedia.loadFailed'));
        onState({ ...last, status: 'error', fetchError: httpStatus === 404 ? RUN_NOT_FOUND : text });
        if (retryDelayMs(httpStatus, 0) === undefined) return;
        await pause({ hasFailed: true });
      } else {
        await wait(delayMs, stop);
      }
    }
  }
}
