import type { MentionNamespace } from '@/core/mentions/types';

export const MENTION_NAMESPACES: readonly MentionNamespace[] = [
  'chats',
  'agents',
  'knowledgebase',
  'team',
  'plugins',
  'media',
  'onedrive',
  'external',
  'virtual-folder',
  'files',
];

function styleClasses(family: string) {
  return {
    bg: `bg-${family}-100 dark:bg-${family}-900/30`,
    bgHover: `hover:bg-${family}-200 dark:hover:bg-${family}-800/40`,
    border: `border-${family}-300 dark:border-${family}-700`,
    text: `text-${family}-900 dark:text-${family}-100`,
    icon: `text-${family}-600 dark:text-${family}-400`,
  };
}

/** Utility style classes for clients that are styled by class names. This app's colours come from its theme. */
export const NAMESPACE_COLORS: Record<MentionNamespace, ReturnType<typeof styleClasses>> = {
  chats: styleClasses('blue'),
  agents: styleClasses('purple'),
  knowledgebase: styleClasses('emerald'),
  team: styleClasses('amber'),
  plugins: styleClasses('cyan'),
  media: styleClasses('rose'),
  onedrive: styleClasses('sky'),
  external: styleClasses('teal'),
  'virtual-folder': styleClasses('orange'),
  files: styleClasses('indigo'),
};
