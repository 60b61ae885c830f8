import { defineFake } from '@/platform/fakes';
import type { CompanyGate } from './companyGate';

export const fakeCompanyGate = defineFake(() => ({ isClosed: false }));

export const companyGate: CompanyGate = { reloadIfClosed: async () => fakeCompanyGate.isClosed };
