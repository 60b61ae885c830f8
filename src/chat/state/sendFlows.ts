/*
 * A send flow lasts from the tap on "Send", "Retry send" or "Regenerate" until its request is handed over, with the
 * privacy preview in between. Each chat runs one at a time, so a request that hangs in one chat keeps no other from
 * sending. The new chat counts as one chat until its conversation exists.
 */
import { create } from 'zustand';
import type { OrvaneMetadata } from '@/core/orvane/types';
import { chatKey } from './visit';

export type OrvanePreview = {
  metadata: OrvaneMetadata;
  checkFailed: boolean;
  answer: (isConfirmed: boolean) => void;
};

type SendFlow = {
  /** The flow's identity, and the flag with which `runExclusive` refuses a second one. */
  flag: { current: boolean };
  /** The composer still holds the message. Until it is out, it is neither parked nor mixed with another one. */
  isInComposer?: boolean;
  /** The message has left the new chat, and must not go out. */
  isWithdrawn?: boolean;
  /** The privacy check is reading the message. */
  isDetecting?: boolean;
  preview?: OrvanePreview;
};

export type SendFlows = Record<string, SendFlow>;

export const useSendFlows = create<SendFlows>(() => ({}));

export function sendFlowOf(conversationId: string | null, flows = useSendFlows.getState()): SendFlow | undefined {
  return flows[chatKey(conversationId)];
}

export function hasOutgoingMessage(conversationId: string | null): boolean {
  return sendFlowOf(conversationId)?.isInComposer === true;
}

export function beginSendFlow(conversationId: string | null, flag: SendFlow['flag']): void {
  useSendFlows.setState({ [chatKey(conversationId)]: { flag } });
}

export function updateSendFlow(conversationId: string | null, change: Partial<SendFlow>): void {
  const flow = sendFlowOf(conversationId);
  if (flow) useSendFlows.setState({ [chatKey(conversationId)]: { ...flow, ...change } });
}

export function withdrawNewChatMessage(): void {
  const preview = sendFlowOf(null)?.preview;
  updateSendFlow(null, { isWithdrawn: true });
  preview?.answer(false);
}

/**
 * True from the tap on "Send" until the new chat's message has a conversation. Meanwhile the new chat keeps what was
 * chosen in it, also while the user looks into another chat.
 */
export function isNewChatSending(): boolean {
  return hasOutgoingMessage(null) && !sendFlowOf(null)?.isWithdrawn;
}

/** The new chat has become a conversation, and is free for the next message. */
export function moveSendFlow(conversationId: string): void {
  const { [chatKey(null)]: flow, ...others } = useSendFlows.getState();
  if (flow) useSendFlows.setState({ ...others, [conversationId]: flow }, true);
}

export function endSendFlow(flag: SendFlow['flag']): void {
  const others = Object.entries(useSendFlows.getState()).filter(([, flow]) => flow.flag !== flag);
  useSendFlows.setState(Object.fromEntries(others), true);
}
