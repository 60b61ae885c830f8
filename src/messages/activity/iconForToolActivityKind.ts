import type { ToolActivityKind } from '@/core/tool-activity/types';
import {
  IconBrain,
  IconDatabase,
  IconFile,
  IconFileText,
  IconMail,
  IconPhoto,
  IconTool,
  IconUsersGroup,
  IconWorldWww,
  type IconComponent,
} from '@/ui/icons';

const ICONS: Record<ToolActivityKind | 'thinking', IconComponent> = {
  thinking: IconBrain,
  web: IconWorldWww,
  webget: IconWorldWww,
  grounding: IconWorldWww,
  knowledgebase: IconDatabase,
  memory: IconBrain,
  subagent: IconUsersGroup,
  image: IconPhoto,
  email: IconMail,
  attachment: IconFile,
  document: IconFileText,
  other: IconTool,
};

export function iconForToolActivityKind(kind: keyof typeof ICONS): IconComponent {
  return ICONS[kind];
}
