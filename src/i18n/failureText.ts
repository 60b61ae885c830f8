import { isFromNetwork } from '@/core/portal/networkErrors';
import { errorMessage } from '@/core/values/errors';
import { asRecord, nonBlankText } from '@/core/values/narrow';
import { translate } from './translate';

/** The page of a proxy or a guest network, which the error's message quotes. */
const MARKUP = /^\s*<[!?a-z]|<\/?(?:html|head|body)\b/i;
/** The client's own messages for a server error that came without a text. */
const BARE_SERVER_ERROR = /^(?:\w+ failed with|Unexpected chat response) status 5\d\d$/;

/** What an engine throws for a fault in the app, in words for engineers. */
const FAULTS: unknown[] = ['TypeError', 'RangeError', 'ReferenceError'];

/** A proxy refuses a large request with a page of its own. The portal gives its reason in the answer's `error`. */
function isTooLarge(error: unknown): boolean {
  const { status, payload } = asRecord(error) ?? {};
  return status === 413 && nonBlankText(asRecord(payload)?.error) === undefined;
}

/** What to show a person for a failure. The system's own words for a lost connection or a bad answer say nothing. */
export function failureText(error: unknown, fallback: string): string {
  const name = asRecord(error)?.name;
  if (name === 'TimeoutError') return translate('common.ui.noAnswerInTime');
  if (name === 'LostResponseError') return translate('common.ui.answerLost');
  if (name === 'AnswerUnderWayError') return translate('common.ui.answerUnderWay');
  if (isTooLarge(error)) return translate('common.ui.tooLarge');
  if (isFromNetwork(error)) return translate('common.ui.connectionLost');
  if (FAULTS.includes(name)) return fallback;
  const message = errorMessage(error, fallback);
  const isMachineText = name === 'SyntaxError' || MARKUP.test(message) || BARE_SERVER_ERROR.test(message);
  return isMachineText ? translate('common.ui.unreadableAnswer') : message;
}
