import { beforeEach, vi } from 'vitest';
import { resetFakes } from '@/platform/fakes';

// Tests count on the length of a pause.
vi.mock('@/api/withJitter', () => ({ withJitter: (ms: number) => ms }));
beforeEach(resetFakes);
