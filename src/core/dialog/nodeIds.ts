import { randomSuffix } from '@/core/messages/randomSuffix';

export const ROOT_PARENT_ID = 'ROOT';

export function generateNodeId(): string {
  return `msg_${Date.now()}_${randomSuffix()}`;
}
