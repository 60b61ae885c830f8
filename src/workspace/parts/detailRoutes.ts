import { router, useLocalSearchParams } from 'expo-router';
import { asText } from '@/core/values/narrow';

type Section = 'knowledgebase' | 'agents' | 'team' | 'solutions';

/** The id is encoded, or one with "/" or "?" would open another screen. */
export function openDetail(section: Section, id: string): void {
  router.push(`/${section}/${encodeURIComponent(id)}`);
}

export function useDetailId(): string {
  return asText(useLocalSearchParams().id) ?? '';
}
