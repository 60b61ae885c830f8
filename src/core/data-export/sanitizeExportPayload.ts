/** The portal's internal bookkeeping, which is left out of an export at every depth. */
export const EXPORT_SANITIZER_DROP_KEYS: ReadonlySet<string> = new Set([
  'orvaneMetadata',
  'privacyData',
  'processing_metrics',
  'streamingDuration',
  'completion_tokens',
  'fallbackAttempts',
  'originalRequestedModelId',
  'originalRequestedModelName',
  'finalRespondingModelId',
  'finalRespondingModelName',
  'vextrelIntentEvaluation',
  'memoryToolApplied',
  'memoryToolActions',
  'memoryToolErrors',
  'memoryToolLoopCount',
  'memoryToolMalformedCalls',
  'memoryToolDuplicateCallsSkipped',
  'memoryToolDroppedByLimit',
  'memoryToolVisibleTextWithReadDetected',
  'memoryToolReadUsed',
  'memoryToolWriteUsed',
  'memoryToolBadge',
  'teamMemberReviewId',
  'teamMemberReviewTeamMemberId',
  'teamMemberReviewSourceConversationId',
  'teamMemberReviewPlanId',
  'teamMemberReviewStatus',
  'teamMemberReviewMode',
  'teamMemberReviewPanelCount',
  'teamMemberReviewPanelMemberIds',
  'teamMemberReviewPanelMemberNames',
  'teamMemberReviewSummary',
  'teamMemberReviewDraftPreview',
  'teamMemberReviewUpdatedAt',
  'isInternalToolResult',
  'executedInternalTools',
  'isToolContinuationTrigger',
  'isStreamingAssistant',
  'streamingAssistantSessionId',
  'streamingAssistantTurnRevision',
]);

/** Returns a copy without the dropped keys. It doesn't recurse: a conversation is as deep as it is long. */
export function sanitizeExportPayload(value: unknown): unknown {
  const unfilled: [source: object, copy: object][] = [];
  function startCopy(source: unknown): unknown {
    if (typeof source !== 'object' || source === null) return source;
    const copy = Array.isArray(source) ? [] : {};
    unfilled.push([source, copy]);
    return copy;
  }

  const result = startCopy(value);
  for (let next = unfilled.pop(); next; next = unfilled.pop()) {
    const [source, copy] = next;
    for (const [key, child] of Object.entries(source)) {
      if (EXPORT_SANITIZER_DROP_KEYS.has(key)) continue;
      // An assignment would lose a key named "__proto__".
      Object.defineProperty(copy, key, {
        value: startCopy(child),
        enumerable: true,
        writable: true,
        configurable: true,
      });
    }
  }
  return result;
}
