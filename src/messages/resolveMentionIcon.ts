import { IconFile, type IconComponent } from '@/ui/icons';
import * as mentionIcons from './mentionIcons';

const MENTION_ICONS = new Map<string | undefined, IconComponent>(Object.entries(mentionIcons));

/** The glyph for an icon name stored with a mention; the file glyph for any name that this app doesn't render. */
export function resolveMentionIcon(name?: string): IconComponent {
  return MENTION_ICONS.get(name) ?? IconFile;
}
