/**
 * What an entry belongs to. Those of the account are removed when another one signs in, so each new key has to say it.
 */
type Owner = 'account' | 'device';
type KeyTable = Record<string, readonly [key: string, owner: Owner]>;

/** Everything that the app keeps on a device outside the secure store. */
const KEYS = {
  appearanceMode: ['brimora.appearanceMode', 'device'],
  appLanguage: ['brimora.appLanguage', 'device'],
  /** A hash that tells whose unsent texts are on the device. */
  accountFingerprint: ['brimora.mobile.accountFingerprint', 'device'],
  installationId: ['brimora.mobile.installationId', 'device'],
  /** Set with the app's first secret, and gone when the app is deleted, unlike the secrets on an iPhone. */
  hasSecrets: ['brimora.mobile.hasSecrets', 'device'],
  lastConversationId: ['brimora.mobile.lastConversationId', 'account'],
  lastConversationDraft: ['brimora.mobile.lastConversationDraft', 'account'],
  groundingSelectedSources: ['grounding_selected_sources', 'device'],
  groundingSourcesCache: ['grounding_sources_cache', 'device'],
  parkedNewChatDraft: ['mobile.parkedDraft.newChat', 'account'],
  /** Set while the portal isn't known to have the chosen privacy mode "preview". */
  unsavedPreviewMode: ['mobile.unsavedPreviewMode', 'account'],
  /** Changes of the account's tools that the portal doesn't have yet. */
  unsavedToolAccess: ['mobile.unsavedToolAccess', 'account'],
  webToolToggles: ['mobile.composer.webToolToggles', 'device'],
  /** Set while the media studio puts privacy first. */
  mediaPrivacyMode: ['mobile.mediaPrivacyMode', 'account'],
  chatListLastTab: ['chatList.lastTab', 'device'],
  chatListViewMode: ['mobile.chatList.viewMode', 'device'],
  /** The one sort of all tabs, from before each had its own. Read once, then removed. */
  chatListLegacySort: ['mobile.chatList.sort', 'device'],
} as const satisfies KeyTable;

/** Beginnings of keys that go on with an id or a name. */
const PREFIXES = {
  composerDraft: ['mobile.chatinput.draft.', 'account'],
  /** What belongs to a composer's text, and the portal's versions that it began from. */
  composerDraftOrigin: ['mobile.chatinput.origin.', 'account'],
  /** The model that a chat's next message goes to. */
  pickedModel: ['mobile.pickedModel.', 'account'],
  chosenPlugins: ['mobile.chosenPlugins.', 'account'],
  unsentMessage: ['mobile.unsentMessage.', 'account'],
  noteEdits: ['mobile.noteEdits.', 'account'],
  /** What is typed into a form and neither sent nor saved yet. */
  ticketForm: ['mobile.ticketForm.', 'account'],
  primingEdit: ['mobile.primingEdit.', 'account'],
  songForm: ['mobile.songForm.', 'account'],
  /** A question whose answer's media calls this device has yet to make. */
  askedQuestion: ['mobile.askedQuestion.', 'account'],
  chatListSort: ['chatList.sort.', 'device'],
} as const satisfies KeyTable;

type KeysOf<Table extends KeyTable> = { readonly [Name in keyof Table]: Table[Name][0] };

const keysOf = <Table extends KeyTable>(table: Table) =>
  Object.fromEntries(Object.entries(table).map(([name, [key]]) => [name, key])) as KeysOf<Table>;

export const deviceKeys = keysOf(KEYS);
export const deviceKeyPrefixes = keysOf(PREFIXES);

/** The beginnings of all keys whose entries go when another account signs in. */
export const accountKeyPrefixes = [...Object.values(KEYS), ...Object.values(PREFIXES)].flatMap(([key, owner]) =>
  owner === 'account' ? key : [],
);

export type DeviceKey =
  | (typeof deviceKeys)[keyof typeof deviceKeys]
  | `${(typeof deviceKeyPrefixes)[keyof typeof deviceKeyPrefixes]}${string}`;
