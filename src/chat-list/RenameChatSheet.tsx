import type { Conversation } from '@/core/conversations/types';
import { TextInputSheet, type TextInputSheetProps } from '@/ui/sheets/TextInputSheet';

type Props = Omit<TextInputSheetProps, 'mode' | 'initialValue'> & { conversation: Conversation | null | undefined };

export function RenameChatSheet({ conversation, ...sheet }: Props) {
  return <TextInputSheet mode="rename-chat" initialValue={conversation?.title} {...sheet} />;
}
