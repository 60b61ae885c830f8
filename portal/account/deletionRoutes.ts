import { randomSecret, sha256 } from '../auth/secrets.ts';
import { json, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import { recordOrEmpty, type JsonRecord } from '../values.ts';

const DAY_MS = 24 * 60 * 60 * 1000;
const ATTEMPTS_A_DAY = 2;

function requireDeviceId(body: JsonRecord): string {
  const device = recordOrEmpty(body.deviceInfo);
  requireOneOf(device, 'platform', ['android', 'ios']);
  const deviceId = requireText(device, 'deviceId');
  if (requireText(device, 'appVersion').length < 3 || deviceId.length < 8) {
    throw new Refusal(400, '"deviceInfo" needs an app version of 3 and a device id of 8 characters');
  }
  return deviceId;
}

function countAttempt({ data }: SignedInCall): void {
  const stored = data.records.deletion.get('attempts')?.times;
  const times = (Array.isArray(stored) ? stored.map(Number) : []).filter((time) => Date.now() - time < DAY_MS);
  if (times.length >= ATTEMPTS_A_DAY) {
    const retryAfter = Math.ceil((Math.min(...times) + DAY_MS - Date.now()) / 1000);
    throw new Refusal(403, 'Rate limit exceeded', { retryAfter });
  }
  data.records.deletion.set('attempts', { times: [...times, Date.now()] });
}

function initiate(call: SignedInCall) {
  const { account, body, data } = call;
  requireOneOf(body, 'confirmationPhrase', ['I WANT TO DELETE MY ACCOUNT']);
  requireOneOf(body, 'acknowledgeDataLoss', [true]);
  const deviceId = requireDeviceId(body);
  countAttempt(call);
  if (requireText(body, 'userEmailConfirmation').toLowerCase() !== account.email) {
    throw new Refusal(400, "The email address is not this account's");
  }

  const verificationToken = randomSecret();
  data.records.deletion.set('pending', { hash: sha256(verificationToken), deviceId });
  const dataToDelete = {
    conversations: data.conversations.all().length,
    agents: data.records.agents.all().length,
    shares: data.records.shares.all().length,
  };
  return json({ verificationToken, dataToDelete });
}

function execute({ portal, account, data, body }: SignedInCall) {
  requireOneOf(body, 'finalConfirmation', ['PERMANENTLY DELETE MY ACCOUNT']);
  const pending = data.records.deletion.get('pending');
  // The status is 400, since the app takes a 403 for a portal that doesn't offer deletion.
  if (sha256(requireText(body, 'verificationToken')) !== pending?.hash || requireDeviceId(body) !== pending.deviceId) {
    throw new Refusal(400, 'The verification token is not valid for this device');
  }
  portal.sessions.end(account);
  portal.accounts.remove(account);
  return json({ success: true });
}

export const deletionRoutes = [
  route('POST', '/api/mobile/delete-account/initiate', initiate),
  route('POST', '/api/mobile/delete-account/execute', execute),
];
