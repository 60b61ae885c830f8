/**
 * What has a trap in it, what to take in its place, and how the paths below `src/` begin that may use it all the same.
 * The app's own exports, whole packages and texts stand as they are, all else as "package.export", "object.property",
 * ".property" or "call()".
 */
const RESERVED: Record<string, [instead: string, files?: string]> = {
  'react-native.Pressable': [
    'Take it from "@/ui/press/Pressable", which tells the second tap of a double tap from the first.',
    'ui/press/ frame/navigation/SkipLink.web.tsx',
  ],
  'react-native.Alert react-native.Modal': [
    'Use ModalLayer, ConfirmDialog or AlertDialog. In a browser Modal fights the sheets, and Alert shows nothing.',
    'ui/overlay/',
  ],
  'react-native.Text': [
    "Use AppText. In a browser, a bare Text follows the user's text size only through withFontScale.",
    'ui/text/ ui/markdown/elements.tsx auth/screens/controls/authLinks.tsx',
  ],
  'react-native.TextInput': [
    'Use TextField. An iPhone zooms the page in on a field with text below 16 px, and leaves it so.',
    'ui/ auth/screens/controls/SignupRegistrationField.tsx composer/input/ComposerField.tsx',
  ],
  'react-native.Image': ["Use MediaImage, which sends the user's token.", 'messages/sources/SourceResultCard.tsx'],
  'URL.createObjectURL': ['Use safeFileUrl. What is opened under an object URL can run as the app.', 'platform/'],
  '@gorhom/bottom-sheet': [
    'Use "@/ui/sheets/sheetContent". A browser has sheets of our own, in which the library throws.',
    'ui/sheets/',
  ],
  'react-native-keyboard-controller react-native.KeyboardAvoidingView': [
    'Use the components of "@/ui/keyboard/": they also fit an iPad, and their browser twins need no library.',
    'ui/keyboard/',
  ],
  'router.back history.back': [
    'Use goBackOr. After a reload in a browser, a pushed screen has no history under it.',
    'state/goBackOr ui/layout/LeafScreenHeader.tsx',
  ],
  'router.dismissTo': [
    'Use useConversationNavigation, or a browser leaves the app at Back.',
    'state/showChatScreen.ts',
  ],
  'import()': [
    "Add it to frame/lazyBundle.ts. This makes another script, and a browser's first one gets what two others share.",
    'frame/sections chat/export/exportConversationPdf.ts',
  ],
  '.toSorted Array.fromAsync Intl.DisplayNames Intl.DurationFormat Intl.ListFormat Intl.Locale Intl.PluralRules Intl.RelativeTimeFormat Intl.Segmenter':
    ["The phones' engine lacks it."],
  'crypto.getRandomValues crypto.randomUUID crypto.subtle': [
    'Use "@/platform/crypto/crypto". A phone has no global crypto.',
    'platform/',
  ],
  'fetch()': [
    'Use apiRequest, or plainFetch before there is a session. A bare fetch may wait for ever.',
    'platform/ api/client/ auth/flows/ frame/offline/',
  ],
  'AbortError isAbortError': [
    'Ask "signal.aborted". On a phone, a cancelled request fails with the same error as a lost one.',
    'platform/ api/client/ core/',
  ],
  'fetchRawDialogForWrite putRawDialog': [
    'Call it only in what queueDialogWrite runs, or it can erase an answer that is just being stored.',
    'api/storage/ chat/branching/sendEdit.ts state/chat-settings/persistChatSettings.ts',
  ],
  saveComposerDraft: ['Use updateDraft, which an open composer follows.'],
  '.setDraftMessage': [
    'Use changeComposerText, and from another screen startChatWith: a chat that mounts later empties its composer.',
    'chat/drafts/fillComposer.ts chat/state/visit.ts',
  ],
  'list.scrollToEnd': ['Use glideToLatest. This misses the end where a row gets another height meanwhile.'],
  maybeExecuteInlineMediaTools: [
    'Use makeOwnMediaCalls. This starts runs, which only the device that asked may do.',
    'chat/media/askedQuestions.ts',
  ],
  'fetchKnowledgebaseEntries updateKnowledgebaseEntry queryKeys.knowledgebase': [
    'Use knowledgebaseQuery and saveNote: reads and saves overlap, and the cache may hold only whole notes.',
    'workspace/knowledge-base/ workspace/workspaceQueries.ts',
  ],
};

const rows = new Map(Object.entries(RESERVED).flatMap(([uses, row]) => uses.split(' ').map((use) => [use, row])));

/** What `file` has to do instead of this `use`, if it has to. */
export function judgeUse(file: string, use: string): string | undefined {
  const [instead, files] = rows.get(use) ?? [];
  return files?.split(' ').some((path) => file.startsWith(path)) ? undefined : instead;
}
