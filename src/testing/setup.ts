import { beforeEach } from 'vitest';
import { resetFakes } from '@/platform/fakes';

beforeEach(resetFakes);
