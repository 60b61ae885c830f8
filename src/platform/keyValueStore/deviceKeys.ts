/** Everything that the app keeps on a device outside the secure store. */
export const deviceKeys = {
  appearanceMode: 'brimora.appearanceMode',
  appLanguage: 'brimora.appLanguage',
  /** A hash that tells whose unsent texts are on the device. */
  accountFingerprint: 'brimora.mobile.accountFingerprint',
  installationId: 'brimora.mobile.installationId',
  /** Stands while an account's deletion has been asked for and not been answered. */
  requestedDeletion: 'brimora.mobile.requestedDeletion',
  lastConversationId: 'brimora.mobile.lastConversationId',
  lastConversationDraft: 'brimora.mobile.lastConversationDraft',
  groundingSelectedSources: 'grounding_selected_sources',
  groundingSourcesCache: 'grounding_sources_cache',
  parkedNewChatDraft: 'mobile.parkedDraft.newChat',
  webToolToggles: 'mobile.composer.webToolToggles',
  chatListLastTab: 'chatList.lastTab',
  chatListViewMode: 'mobile.chatList.viewMode',
  /** The one sort of all tabs, from before each had its own. Read once, then removed. */
  chatListLegacySort: 'mobile.chatList.sort',
} as const;

/** Beginnings of keys that go on with an id or a name. */
export const deviceKeyPrefixes = {
  composerDraft: 'mobile.chatinput.draft.',
  /** What belongs to a composer's text, and the portal's versions that it began from. */
  composerDraftOrigin: 'mobile.chatinput.origin.',
  /** The model that a chat's next message goes to. */
  pickedModel: 'mobile.pickedModel.',
  unsentMessage: 'mobile.unsentMessage.',
  noteEdits: 'mobile.noteEdits.',
  /** A question whose answer's media calls this device has yet to make. */
  askedQuestion: 'mobile.askedQuestion.',
  chatListSort: 'chatList.sort.',
} as const;

export type DeviceKey =
  | (typeof deviceKeys)[keyof typeof deviceKeys]
  | `${(typeof deviceKeyPrefixes)[keyof typeof deviceKeyPrefixes]}${string}`;
