/** Bringing a parked draft's launch mode back to the screen, once for each state of it. */
import { normalizeDraftLauncher } from '@/core/drafts/draftLauncher';
import type { DraftLauncher, LauncherModel } from '@/core/drafts/types';
import { asRecord } from '@/core/values/narrow';

type LauncherFeatures = { multiModelFeatureEnabled?: boolean; heavyModeFeatureEnabled?: boolean };

export type LauncherUiRestore<Model> =
  | { chatMode: 'heavy'; heavyConfig?: unknown }
  | { chatMode: 'multi'; activeModels: (Model | LauncherModel)[]; composerEnabled: boolean; composerModelId: string };

/** A model that the catalog no longer lists keeps its stored id and name. */
export function resolveDraftLauncherActiveModels<Model extends { id: string }>(
  launcherModels: readonly LauncherModel[] | null | undefined,
  availableModels: readonly Model[],
): (Model | LauncherModel)[] {
  return (launcherModels ?? []).map(({ id, name }) => availableModels.find((model) => model.id === id) ?? { id, name });
}

export function slimDraftLauncherForCompare(launcherValue: unknown) {
  const launcher = normalizeDraftLauncher(launcherValue);
  if (!launcher) return null;
  return {
    chatMode: launcher.chatMode,
    activeModels: launcher.activeModels?.map((model) => model.id) ?? [],
    composerEnabled: launcher.composerEnabled === true,
    composerModelId: launcher.composerModelId ?? '',
    heavyConfig: launcher.heavyConfig ?? null,
  };
}

export function draftLauncherFingerprint(launcherValue: unknown): string {
  const comparable = slimDraftLauncherForCompare(launcherValue);
  return comparable ? JSON.stringify(comparable) : 'single';
}

export function parkedDraftLauncherRestoreLatchKey(conversationId: string, fingerprint?: string | null): string {
  return `${conversationId}:${fingerprint ?? ''}`;
}

/** A feature counts as on unless it is said to be off. */
export function isRestorableDraftLauncherChatMode(
  chatMode: string | null | undefined,
  features: LauncherFeatures = {},
): boolean {
  if (chatMode === 'multi') return features.multiModelFeatureEnabled !== false;
  if (chatMode === 'heavy') return features.heavyModeFeatureEnabled !== false;
  return Boolean(chatMode) && chatMode !== 'single';
}

/** Null when there is nothing to restore, or no model yet to restore it with. */
export function resolveParkedDraftLauncherUiRestore<Model extends { id: string }>(
  input: LauncherFeatures & {
    isDraft: boolean;
    messageCount: number;
    launcher: unknown;
    availableModels: readonly Model[];
  },
): LauncherUiRestore<Model> | null {
  if (!input.isDraft || input.messageCount > 0) return null;
  const launcher = normalizeDraftLauncher(input.launcher);
  if (!launcher || !isRestorableDraftLauncherChatMode(launcher.chatMode, input)) return null;

  const { heavyConfig } = launcher;
  if (launcher.chatMode === 'heavy') return { chatMode: 'heavy', ...(heavyConfig ? { heavyConfig } : {}) };
  if (input.availableModels.length === 0) return null;
  return {
    chatMode: 'multi',
    activeModels: resolveDraftLauncherActiveModels(launcher.activeModels, input.availableModels),
    composerEnabled: launcher.composerEnabled === true,
    composerModelId: launcher.composerModelId ?? '',
  };
}

export function draftLauncherFromPayload(payload: unknown): DraftLauncher | undefined {
  return normalizeDraftLauncher(asRecord(payload)?.launcher);
}
