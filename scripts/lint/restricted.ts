/**
 * What has a trap in it, and what to write instead. `allowedIn` lists how the paths below `src/` begin that may use it
 * all the same. Spaces separate several uses or paths.
 *
 * A use is an export of the app, a package or a text, by its name alone; or it is written as `package.export`,
 * `object.property`, `.property` or `call()`.
 */
const RESTRICTED: Record<string, { instead: string; allowedIn?: string }> = {
  'react-native.Pressable': {
    instead: 'Take it from "@/ui/press/Pressable", which tells the second tap of a double tap from the first.',
    allowedIn: 'ui/press/ frame/navigation/SkipLink.web.tsx',
  },
  'react-native.Alert react-native.Modal': {
    instead:
      'Use ConfirmDialog, AlertDialog or ModalLayer. In a browser Modal fights the sheets, and Alert shows nothing.',
    allowedIn: 'ui/overlay/',
  },
  'react-native.Text': {
    instead: "Use AppText. In a browser, a bare Text follows the user's text size only through withFontScale.",
    allowedIn: 'ui/text/ ui/markdown/elements.tsx auth/screens/controls/authLinks.tsx',
  },
  'react-native.TextInput': {
    instead: 'Use TextField. An iPhone zooms the page in on a field with text below 16 px, and leaves it so.',
    allowedIn:
      'ui/inputs/ ui/keyboard/ auth/screens/controls/SignupRegistrationField.tsx composer/input/ComposerField.tsx',
  },
  'react-native.Image ImageView VideoView': {
    instead: "Use MediaImage or MediaVideo, which send the user's token.",
    allowedIn: 'media/ messages/sources/SourceResultCard.tsx',
  },
  'URL.createObjectURL': {
    instead: 'Use safeFileUrl. What is opened under an object URL can run as the app.',
    allowedIn: 'platform/',
  },
  '@gorhom/bottom-sheet': {
    instead: 'Use "@/ui/sheets/sheetContent". A browser has sheets of our own, in which the library throws.',
    allowedIn: 'ui/sheets/',
  },
  'react-native-keyboard-controller react-native.KeyboardAvoidingView': {
    instead: 'Use the components of "@/ui/keyboard/": they also fit an iPad, and their browser twins need no library.',
    allowedIn: 'ui/keyboard/',
  },
  'router.back navigation.goBack history.back': {
    instead: 'Use goBackOr. After a reload in a browser, a pushed screen has no history under it.',
    allowedIn: 'state/goBackOr ui/layout/LeafScreenHeader.tsx',
  },
  'router.dismissTo': {
    instead: 'Open a chat through useConversationNavigation. After dismissTo, Back leaves the app in a browser.',
    allowedIn: 'state/showChatScreen.ts',
  },
  'import()': {
    instead: "Add it to frame/lazyBundle.ts. What two lazy scripts share would move into a browser's first script.",
    allowedIn: 'frame/sections chat/export/exportConversationPdf.ts',
  },
  '.toSorted Array.fromAsync': { instead: "Use [...list].sort() or Promise.all: the phones' engine lacks this." },
  'Intl.DisplayNames Intl.DurationFormat Intl.ListFormat Intl.Locale Intl.PluralRules Intl.RelativeTimeFormat Intl.Segmenter':
    { instead: "The phones' engine has only Collator, DateTimeFormat and NumberFormat of Intl." },
  'crypto.getRandomValues crypto.randomUUID crypto.subtle': {
    instead: 'Use "@/platform/crypto/crypto". A phone has no global crypto.',
    allowedIn: 'platform/',
  },
  'fetch()': {
    instead: 'Use apiRequest, or plainFetch before there is a session. A bare fetch may wait for ever.',
    allowedIn: 'platform/ api/client/ auth/flows/ frame/offline/',
  },
  'AbortError isAbortError': {
    instead: 'Check "signal.aborted". On a phone, a cancelled request fails with the same error as a lost one.',
    allowedIn: 'platform/ api/client/ core/portal/ core/values/errors.ts',
  },
  'fetchRawDialogForWrite putRawDialog': {
    instead: 'Write it in api/storage/, inside queueDialogWrite, or it can erase an answer that is just being stored.',
    allowedIn: 'api/storage/ chat/branching/sendEdit.ts state/chat-settings/persistChatSettings.ts',
  },
  saveComposerDraft: { instead: 'Use updateDraft, which an open composer follows.' },
  '.setDraftMessage': {
    instead:
      'Use changeComposerText, or startChatWith from another screen, since a chat that mounts empties its composer.',
    allowedIn: 'chat/drafts/fillComposer.ts chat/state/visit.ts',
  },
  'list.scrollToEnd': {
    instead: 'Use glideToLatest. This misses the end where a row gets another height meanwhile.',
  },
  maybeExecuteInlineMediaTools: {
    instead: 'Use makeOwnMediaCalls. This starts runs, which only the device that asked may do.',
    allowedIn: 'chat/media/askedQuestions.ts',
  },
  'fetchKnowledgebaseEntries updateKnowledgebaseEntry queryKeys.knowledgebase': {
    instead: 'Use knowledgebaseQuery and saveNote: reads and saves overlap, and the cache may hold only whole notes.',
    allowedIn: 'workspace/knowledge-base/ workspace/workspaceQueries.ts',
  },
};

const restrictions = new Map(
  Object.entries(RESTRICTED).flatMap(([uses, restriction]) => uses.split(' ').map((use) => [use, restriction])),
);

/** What `file` has to write instead of this `use`, if it may not use it. */
export function judgeUse(file: string, use: string): string | undefined {
  const { instead, allowedIn } = restrictions.get(use) ?? {};
  return allowedIn?.split(' ').some((path) => file.startsWith(path)) ? undefined : instead;
}
