import type { MentionInputChip, MentionInputSegment, MentionInputValue, MentionItem } from '@/core/mentions/types';
import type { FileContent } from '@/core/uploads/types';

export type LauncherModel = { id: string; name: string };

/** How a draft is to be launched. A plain chat with one model has none. */
export type DraftLauncher = {
  /** "multi" or "heavy" in every stored launcher. */
  chatMode: string;
  activeModels?: LauncherModel[];
  composerEnabled?: true;
  composerModelId?: string;
  heavyConfig?: unknown;
};

/** A composer's content as a parked draft conversation stores it. Lists are left out when empty. */
export type DraftPayload = {
  prompt_text: string;
  updated_at: string;
  version: number;
  segments?: MentionInputSegment[];
  mentions?: MentionItem[];
  pasted_content_chips?: MentionInputChip[];
  file_contents?: FileContent[];
  launcher?: DraftLauncher;
  /** Files that were still uploading. */
  pending_uploads?: { file_name: string }[];
};

/** A composer's content as the draft rules read it. */
export type ComposerDraftSnapshot = {
  /** When absent, the plain text of `mentionValue`. */
  promptText?: string;
  mentionValue?: MentionInputValue | null;
  fileContents?: FileContent[];
  pendingUploadCount?: number;
  pendingUploadFileNames?: string[];
  launcher?: unknown;
};

/** A stored message that is being rewritten, and the name of the browser tab in which it is. */
export type UnfinishedEdit = { nodeId: string; text: string; tab?: string };

/** What this app's composer holds at one moment. */
export type ComposerDraftInput = {
  text: string;
  mentions: MentionItem[];
  /** This covers only the attachments that are ready. */
  fileContents: FileContent[];
  pendingUploadFileNames?: string[];
  /** During an edit, `text` is what the composer held before it. */
  edit?: UnfinishedEdit;
};

/** Told when a draft is so large that its files are left out. */
export type DraftWarning = (message: string) => void;
