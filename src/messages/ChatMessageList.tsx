import { LegendList, type LegendListRenderItemProps } from '@legendapp/list/react-native';
import { useCallback, useMemo, type Ref } from 'react';
import { Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import type { MessageRow, MessageRowsInput } from '@/core/message-list/buildMessageRows';
import { estimateRowHeight, TYPICAL_ROW_HEIGHT } from '@/core/message-list/estimateRowHeight';
import { MESSAGE_LIST_BOTTOM_PADDING, MESSAGE_ROW_GAP } from '@/core/message-list/scrollRules';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { chatColumn } from '@/ui/layout/chatColumn';
import { FreezeWhileCovered } from '@/ui/layout/FreezeWhileCovered';
import { hasLastingScrollbars } from '@/ui/layout/lastingScrollbars';
import { AnswerSoughtRow } from './AnswerSoughtRow';
import { PinRowContext, usePinnedRows } from './list/pinnedRows';
import { PrepareRevealContext } from './list/revealInRow';
import { throttleWhileUnseen } from './list/throttleWhileUnseen';
import { useAnswerAnnouncements } from './list/useAnswerAnnouncements';
import { useListScrolling } from './list/useListScrolling';
import { useMessageRows } from './list/useMessageRows';
import { useRowSettings } from './list/useRowSettings';
import { OrvaneDetectingRow } from './OrvaneDetectingRow';
import { ChatMessageItem } from './rows/ChatMessageItem';
import { RowSettingsContext } from './rows/RowSettingsContext';
import type { ChatMessageListHandle, RowSettings } from './types';

type Props = MessageRowsInput &
  RowSettings & {
    ref?: Ref<ChatMessageListHandle>;
    /** The conversation that `messages` belong to. With another one the list starts afresh, at its end. */
    conversationId?: string | null;
    orvaneDetecting?: boolean;
    /** The last question's answer is looked for in storage. */
    isAnswerSought?: boolean;
    /** Called whenever the list has checked its scroll position, also when `show` hasn't changed. */
    onShowScrollToBottomChange?: (show: boolean) => void;
  };

const typeOf = (row: MessageRow) => row.message.role;

/** The messages of the open conversation. It opens at its end, goes to a sent question, and never follows an answer. */
export function ChatMessageList(props: Props) {
  return <ConversationList key={props.conversationId} {...props} />;
}

function ConversationList(props: Props) {
  useAnswerAnnouncements(props.isStreaming, props.messages, props.hasFailed ?? false);
  return (
    <FreezeWhileCovered>
      <MessageRows {...props} />
    </FreezeWhileCovered>
  );
}

function MessageRows({ ref, orvaneDetecting, isAnswerSought, onShowScrollToBottomChange, ...props }: Props) {
  const { isDark } = useTheme();
  const rows = useMessageRows(props);
  const { listProps, answerRoom, isPlaced, isEndOutOfView, prepareReveal } = useListScrolling({
    handle: ref,
    rows,
    isStreaming: props.isStreaming,
    onShowScrollToBottomChange,
  });
  const liveText = useMemo(
    () => props.liveText && throttleWhileUnseen(props.liveText, isEndOutOfView),
    [props.liveText, isEndOutOfView],
  );
  const settings = useRowSettings({ ...props, liveText });
  const { alwaysRender, pinRow } = usePinnedRows(props.isStreaming);
  // Each chat has its own function, since the list keeps the chat's row heights and messages for as long as that lives.
  const keyOf = useCallback((row: MessageRow) => row.key, []);
  const renderRow = useCallback(
    ({ item }: LegendListRenderItemProps<MessageRow>) => <ChatMessageItem row={item} answerRoom={answerRoom} />,
    [answerRoom],
  );
  const footer = useMemo(() => {
    if (!orvaneDetecting && !isAnswerSought) return null;
    return <View style={styles.footer}>{orvaneDetecting ? <OrvaneDetectingRow /> : <AnswerSoughtRow />}</View>;
  }, [orvaneDetecting, isAnswerSought]);

  return (
    <RowSettingsContext value={settings}>
      <PinRowContext value={pinRow}>
        <PrepareRevealContext value={prepareReveal}>
          <LegendList
            {...listProps}
            data={rows}
            keyExtractor={keyOf}
            getItemType={typeOf}
            renderItem={renderRow}
            recycleItems={false}
            alwaysRender={alwaysRender}
            // A row that is added to an open chat begins short, however long the ones before it are.
            estimatedItemSize={isPlaced ? TYPICAL_ROW_HEIGHT : estimateRowHeight(rows)}
            initialScrollAtEnd
            maintainVisibleContentPosition
            ListFooterComponent={footer}
            {...scrollProps(isDark)}
            style={styles.list}
            contentContainerStyle={styles.content}
          />
        </PrepareRevealContext>
      </PinRowContext>
    </RowSettingsContext>
  );
}

/** No other browser knows this property. */
const isSafari = globalThis.CSS?.supports('-webkit-nbsp-mode', 'space');

/** In a browser the list sets these props on its element. */
function scrollProps(isDark: boolean) {
  // In Safari the arrow keys scroll what was pressed last, and stop working once the list has unmounted that row.
  // With a `tabIndex`, a press focuses the list instead. In other browsers that would only make Tab start over at the
  // first row.
  if (Platform.OS === 'web') return isSafari ? ({ tabIndex: -1 } as const) : undefined;
  return {
    indicatorStyle: isDark ? 'white' : 'black',
    keyboardShouldPersistTaps: 'handled',
    // On Android a touch focuses a selectable text, which the list would then pull into view.
    scrollsChildToFocus: false,
  } as const;
}

/**
 * Otherwise a scrollbar that appears pushes the texts aside, in the middle of an answer. Chromium would keep this room for
 * hidden scrollbars, too.
 */
const roomForScrollbar = { scrollbarGutter: 'stable both-edges' } as ViewStyle;

const styles = StyleSheet.create({
  list: { flex: 1, outlineWidth: 0, ...(hasLastingScrollbars && roomForScrollbar) },
  footer: { paddingHorizontal: spacing.lg },
  content: {
    ...chatColumn,
    paddingTop: spacing.md,
    paddingBottom: MESSAGE_LIST_BOTTOM_PADDING - MESSAGE_ROW_GAP,
  },
});
