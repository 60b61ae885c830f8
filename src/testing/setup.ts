import { beforeEach, vi } from 'vitest';
import { resetFakes } from '@/platform/fakes';

// Tests count on the length of a pause.
vi.mock('@/api/spreadPause', () => ({ spreadPause: (ms: number) => ms }));
beforeEach(resetFakes);
