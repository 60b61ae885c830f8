import type { AddedTexts } from '@/i18n/textTypes';

/** Looked up as "added.chat.<name>". One line a text: `name: { en: '…', de: '…' },` */
export const chat = {
  loadingConversation: { en: 'Loading conversation', de: 'Unterhaltung wird geladen' },
  loadFailed: { en: 'Could not load the conversation', de: 'Die Unterhaltung konnte nicht geladen werden' },
  sendFailed: { en: 'Could not send message', de: 'Die Nachricht konnte nicht gesendet werden' },
  modelsFailed: { en: 'Could not load the models', de: 'Die Modelle konnten nicht geladen werden' },
  startFailed: { en: 'Could not start conversation', de: 'Die Unterhaltung konnte nicht begonnen werden' },
  newChatFailed: { en: 'Could not open a new chat', de: 'Es konnte kein neuer Chat geöffnet werden' },
  settingsSaveFailed: {
    en: 'Could not save chat settings',
    de: 'Die Chat-Einstellungen konnten nicht gespeichert werden',
  },
  privacyCheckFailed: {
    en: 'The privacy check could not be completed. You can still send the message.',
    de: 'Die Datenschutzprüfung konnte nicht abgeschlossen werden. Sie können die Nachricht trotzdem senden.',
  },
  maxEdits: {
    en: 'Maximum {{max}} message edits reached.',
    de: 'Höchstens {{max}} Fassungen einer Nachricht sind möglich.',
  },
  editSaveFailed: {
    en: 'Could not save edited message branch',
    de: 'Die bearbeitete Nachricht konnte nicht gespeichert werden',
  },
  editedMessageNotShown: {
    en: 'The message you are editing belongs to another version of this chat. Switch back to it to send the edit.',
    de: 'Die bearbeitete Nachricht gehört zu einer anderen Fassung dieses Chats. Wechseln Sie zum Senden dorthin zurück.',
  },
  branchesLoadFailed: {
    en: 'Could not load conversation branches',
    de: 'Die Zweige der Unterhaltung konnten nicht geladen werden',
  },
  branchSwitchFailed: { en: 'Could not switch branch', de: 'Der Zweig konnte nicht gewechselt werden' },
  regenerateFailed: { en: 'Could not regenerate', de: 'Die Antwort konnte nicht neu erstellt werden' },
  regenerateLoadFailed: {
    en: 'Could not load conversation for regeneration',
    de: 'Die Unterhaltung konnte für die neue Antwort nicht geladen werden',
  },
  regenerateNoQuestion: {
    en: 'Could not find the user message for this response.',
    de: 'Die Nachricht zu dieser Antwort wurde nicht gefunden.',
  },
  regenerateNeedsReload: {
    en: 'Cannot regenerate: reload the conversation and try again.',
    de: 'Neu erstellen nicht möglich: Laden Sie die Unterhaltung neu und versuchen Sie es noch einmal.',
  },
  regenerateNotInList: {
    en: 'Cannot regenerate: message not found in the list.',
    de: 'Neu erstellen nicht möglich: Die Nachricht steht nicht in der Liste.',
  },
} satisfies AddedTexts;
