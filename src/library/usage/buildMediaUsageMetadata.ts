import { finiteNumber } from '@/core/values/narrow';
import {
  buildUsageMetadata,
  createBillableDimension,
  type BillableDimension,
  type UsageMetadata,
  type UsageRequest,
} from './usageMetadata';

export type MediaUsageFacts = Omit<UsageRequest, 'conversationId'> & {
  feature: string;
  durationSeconds?: number;
  resolution?: string;
  referenceImageCount?: number;
  startFrame?: boolean;
  endFrame?: boolean;
  trackCount?: number;
  provider?: string;
};

function dimension(key: string, value: BillableDimension['value'] | undefined, unit?: string): BillableDimension[] {
  return value === undefined ? [] : [createBillableDimension(key, value, unit)];
}

const aboveZero = (count = 0) => (count > 0 ? count : undefined);

export function buildMediaUsageMetadata(facts: MediaUsageFacts): UsageMetadata {
  const { feature, requestId, userId, modelRequested, modelResolved } = facts;
  const billableDimensions = [
    dimension('video.duration_seconds', finiteNumber(facts.durationSeconds), 'second'),
    dimension('video.resolution', facts.resolution || undefined),
    dimension('media.reference_images', aboveZero(facts.referenceImageCount), 'count'),
    dimension('media.start_frame', facts.startFrame ? true : undefined),
    dimension('media.end_frame', facts.endFrame ? true : undefined),
    dimension('music.track_count', aboveZero(facts.trackCount), 'count'),
    dimension('media.provider', facts.provider || undefined),
  ].flat();
  return buildUsageMetadata({ feature, requestId, userId, modelRequested, modelResolved, billableDimensions });
}
