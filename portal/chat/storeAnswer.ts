/*
 * Writes a turn's answer into its conversation, first as growing text and at the end as the
 * finished message with its timings. Both entry points look the conversation and the question up
 * by id on every call and share `putAnswer`, which keeps a growing answer and its final form one
 * node. The final step also names an untitled conversation and derives the tool activity from the
 * text.
 */
import { randomUUID } from 'node:crypto';
import type { ModelReference } from '../seed/models.ts';
import type { AccountData } from '../storage/AccountData.ts';
import { addChild, nodesById, type Conversation, type DialogNode } from '../storage/dialogTree.ts';
import { estimateTokens, isoNow, recordOrEmpty, textOrEmpty, type JsonRecord } from '../values.ts';
import type { Outcome } from './Turn.ts';

const MAX_TITLE_LENGTH = 48;
/**
 * Matches the whole title, an empty one included, so 'New chat about pies' is left alone.
 */
const PLACEHOLDER_TITLE = /^(new conversation|new chat)?$/i;

export type AnswerPlace = { data: AccountData; conversationId: string; questionId: string; model: ModelReference };

/** Takes the place of the question's growing answer, if it has one, under that one's node id. */
function putAnswer(conversation: Conversation, question: DialogNode, answer: DialogNode): void {
  const growing = question.response?.find((node) => node.durableStreamingStatus === 'streaming');
  if (!growing) return addChild(conversation, question, answer);
  // The final answer has no `partialText`, and `Object.assign` would leave the old one standing.
  // While the answer still grows, the assignment sets the new one.
  delete growing.partialText;
  // The id made for `answer` is overruled, so the node stays the same for whoever already refers
  // to it.
  Object.assign(growing, answer, { nodeId: growing.nodeId });
}

export function storeGrowingAnswer({ data, conversationId, questionId }: AnswerPlace, partialText: string): void {
  const conversation = data.conversations.get(conversationId);
  const question = conversation && nodesById(conversation).get(questionId)?.node;
  // The conversation or the question may be gone by now, and then there is nothing to update.
  if (!question) return;
  const fields = { nodeId: `msg_${randomUUID()}`, timestamp: isoNow(), durableStreamingStatus: 'streaming' };
  putAnswer(conversation, question, { type: 'assistant', text: '', partialText, ...fields });
  data.saveConversation(conversation);
}

export function storeAnswer({ data, conversationId, questionId, model }: AnswerPlace, outcome: Outcome): void {
  // Read afresh: the conversation may have been renamed, replaced or deleted while the answer ran.
  const conversation = data.conversations.get(conversationId);
  if (!conversation) return;
  const { text, status, durationMs, firstPieceMs } = outcome;
  const question = nodesById(conversation).get(questionId)?.node;
  // Without its question the answer is dropped, but the conversation still leaves its processing
  // state below.
  if (question) {
    // Streaming time leaves out the wait for the first piece: 1450 ms in all with 450 ms of
    // waiting gives 1000 ms.
    putAnswer(conversation, question, {
      type: 'assistant',
      text,
      nodeId: `msg_${randomUUID()}`,
      timestamp: isoNow(),
      modelId: model.id,
      model,
      completion_tokens: estimateTokens(text),
      streamingDuration: durationMs - firstPieceMs,
      durableStreamingStatus: status,
      processing_metrics: [
        { phase: 'ttft', type: 'api_call', duration: firstPieceMs },
        {
          phase: 'streaming',
          type: 'api_call',
          duration: durationMs - firstPieceMs,
          metadata: { tokenCount: estimateTokens(text) },
        },
      ],
      metadata: { modelId: model.id, modelName: model.name, ...activityOf(outcome) },
    });
  }
  if (PLACEHOLDER_TITLE.test(textOrEmpty(conversation.title).trim())) conversation.title = titleFor(conversation);
  conversation.metadata = {
    ...recordOrEmpty(conversation.metadata),
    llm_state: status === 'error' ? 'error' : 'complete',
  };
  conversation.last_modified_timestamp = isoNow();
  data.saveConversation(conversation);
}

/** What the activity card shows, read back from the text; times are each part's share of the whole. */
function activityOf({ text, status, durationMs }: Outcome): JsonRecord {
  // With 200 characters in 1000 ms, a part of 20 characters at index 50 began 750 ms ago and took
  // 100 ms. A match means that the text isn't empty, so the division holds.
  const timesOf = (part: RegExpExecArray) => ({
    startedAt: Math.round(Date.now() - durationMs * (1 - part.index / text.length)),
    durationMs: Math.round((durationMs * part[0].length) / text.length),
  });
  // Needs the closing tag, so an answer stopped in the middle of its reasoning gets no trace.
  const reasoning = /<think>([\s\S]*?)<\/think>/.exec(text);
  // `count` is the number of lines that start with four spaces and a dash, and stays undefined
  // when there are none.
  const toolActivity = [...text.matchAll(/```tool\ntool_name: (\S+)[\s\S]*?\n```/g)].map((block, index) => ({
    id: `tool-${index + 1}`,
    toolName: block[1],
    status: 'done',
    count: block[0].match(/^ {4}- /gm)?.length,
    ...timesOf(block),
  }));
  return {
    ...(reasoning && { reasoningTrace: { text: reasoning[1]?.trim(), ...timesOf(reasoning) } }),
    ...(toolActivity.length > 0 && { toolActivity }),
    ...(status === 'interrupted' && { interrupted_by_user: true }),
  };
}

function titleFor({ dialog }: Conversation): string {
  // `||` also catches an empty text, so a message of files alone gets the fallback title.
  const line = dialog[0]?.text.trim().split('\n')[0] || 'Attached files';
  const characters = Array.from(line);
  if (characters.length <= MAX_TITLE_LENGTH) return line;
  const start = characters.slice(0, MAX_TITLE_LENGTH).join('');
  // Drops the last word of the cut text, as it may be incomplete. A single word of 60 characters
  // has no space to cut at and keeps its first 48.
  return `${start.replace(/\s+\S*$/, '')}…`;
}
