/*
 * Which model a message goes to. The composer, every request and the rows of the default model ask here, so that they
 * agree. People choose a model for what it costs and for where their text goes, so only its successor or Auto ever
 * takes its place.
 */
import type { ChatMessage } from '@/core/messages/types';
import type { SettingsDocument } from '@/core/settings/types';
import { trimmedText } from '@/core/values/narrow';
import { AUTO_MODEL_ID, AutoModelVirtual, isAutoModel } from './autoModel';
import { fallbackModelID } from './modelIds';
import { LEGACY_PLATFORM_DEFAULT_MODEL_IDS, resolveModelAlias } from './retiredModels';
import type { ModelEntry } from './types';

export type ModelWishes = {
  /** Picked in this chat. */
  picked?: string;
  /** Named by the chat's last question, or by the message that is sent again. */
  asked?: string;
  /** Stored with the chat. */
  stored?: string;
  /** Undefined while the account's settings are unread. */
  account?: SettingsDocument;
  portalDefault?: string;
};

export type ChosenModel = {
  id: string;
  /** Missing while the portal's list, which alone tells what a model is replaced by, isn't known. */
  entry?: ModelEntry;
};

/** The portal's default must not take the place of an account's own that couldn't be read. */
function defaultWish({ account, portalDefault }: ModelWishes): string | undefined {
  return account && (trimmedText(account.defaultModel) ?? portalDefault);
}

function findOffered(id: string, list: readonly ModelEntry[]): ModelEntry | undefined {
  const listed = (wanted?: string) => list.find((model) => model.id === wanted && model.enabled !== false);
  const key = id.toLowerCase();
  if (isAutoModel(key)) return AutoModelVirtual;
  return listed(id) ?? (LEGACY_PLATFORM_DEFAULT_MODEL_IDS.has(key) ? AutoModelVirtual : listed(resolveModelAlias(key)));
}

/** Takes the first wish that the portal offers, else Auto. */
export function chooseModel(wishes: ModelWishes, list: readonly ModelEntry[]): ChosenModel {
  const ids = [wishes.picked, wishes.asked, wishes.stored, defaultWish(wishes)].flatMap((id) => trimmedText(id) ?? []);
  const [first = AUTO_MODEL_ID] = ids;
  if (list.length === 0 && !isAutoModel(first.toLowerCase())) return { id: first };
  const [entry = AutoModelVirtual] = ids.flatMap((id) => findOffered(id, list) ?? []);
  return { id: entry.id, entry };
}

/** Returns what a chat itself says of its model. */
export function wishesOfChat(
  messages: readonly ChatMessage[],
  stored: string | undefined,
): Pick<ModelWishes, 'asked' | 'stored'> {
  const questions = messages.filter(({ role }) => role === 'user');
  const asked = questions.map(({ metadata }) => trimmedText(metadata?.modelId)).findLast((id) => id);
  // Auto answers through this model, and the portal may have stored that one for the chat.
  const isAutos = stored === fallbackModelID && !asked && questions.length > 0;
  return { asked, stored: isAutos ? AUTO_MODEL_ID : stored };
}
