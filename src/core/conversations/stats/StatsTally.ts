import { estimateTokensFromText } from '@/core/input-size/tokenEstimates';
import { asList, asRecord, asText, finiteNumber, recordsIn } from '@/core/values/narrow';
import { defaultCleanToolOutputs, type TextCleaner } from './textCleaners';
import type { ConversationStats, ModelStats, ProcessingMetrics, StatsDates, StatsMessage } from './types';

/** The running sums of one calculation. Messages come as the server stored them, so their fields are narrowed. */
export class StatsTally {
  private readonly clean: TextCleaner;
  private readonly models = new Map<string, ModelStats>();
  private readonly files = new Set<string>();
  private readonly plugins = new Set<string>();
  private readonly processing: ProcessingMetrics = {
    thinking: 0,
    research: 0,
    tool_execution: 0,
    api_call: 0,
    analysis: 0,
    planning: 0,
    other: 0,
  };
  private userMessages = 0;

  constructor(clean: TextCleaner = defaultCleanToolOutputs) {
    this.clean = clean;
  }

  estimateTokens(text: unknown): number {
    return estimateTokensFromText(this.clean(asText(text) ?? ''));
  }

  /** A model keeps the name under which it was first met. */
  model(modelId: string, modelName: string): ModelStats {
    const stats = this.models.get(modelId) ?? {
      modelId,
      modelName,
      assistantMessages: 0,
      totalInputTokens: 0,
      totalOutputTokens: 0,
      totalStreamingDurationMs: 0,
    };
    this.models.set(modelId, stats);
    return stats;
  }

  /** Returns the message's input tokens, for the caller to charge to the models that answered it. */
  addUserMessage(message: StatsMessage): number {
    this.userMessages += 1;
    let tokens = this.estimateTokens(message.content || message.text);
    for (const file of recordsIn(message.files)) {
      this.files.add(asText(file.filename) || 'unnamed');
      tokens += finiteNumber(file.token_count) ?? 0;
    }
    for (const { text, metadata } of recordsIn(message.fileContents)) {
      const source = asText(asRecord(metadata)?.source);
      if (source) this.files.add(source);
      tokens += this.estimateTokens(text);
    }
    for (const plugin of asList(message.plugins)) {
      if (typeof plugin === 'string') this.plugins.add(plugin);
    }
    return tokens;
  }

  addAnswer(model: ModelStats, message: StatsMessage): void {
    model.assistantMessages += 1;
    model.totalOutputTokens +=
      finiteNumber(message.completion_tokens) ?? this.estimateTokens(message.content || message.text);
    model.totalStreamingDurationMs += finiteNumber(message.streamingDuration) ?? 0;
    for (const { type, duration } of recordsIn(message.processing_metrics)) {
      this.processing[this.isProcessingKind(type) ? type : 'other'] += finiteNumber(duration) ?? 0;
    }
  }

  finish(dates: StatsDates, totalBranches: number): ConversationStats {
    const modelStats = [...this.models.values()];
    return {
      creationDate: dates.creation_timestamp ?? '',
      lastModifiedDate: dates.last_modified_timestamp ?? '',
      totalUserMessages: this.userMessages,
      totalAssistantMessages: modelStats.reduce((sum, model) => sum + model.assistantMessages, 0),
      totalBranches,
      modelStats,
      totalStreamingDurationMs: modelStats.reduce((sum, model) => sum + model.totalStreamingDurationMs, 0),
      processingMetrics: this.processing,
      totalFiles: this.files.size,
      pluginsUsed: [...this.plugins],
    };
  }

  private isProcessingKind(type: unknown): type is keyof ProcessingMetrics {
    return typeof type === 'string' && Object.hasOwn(this.processing, type);
  }
}
