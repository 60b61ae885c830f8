import { defineFakeStorage } from '@/platform/fakeStorage';
import type { SecureStore } from './secureStore';

const { state, storage } = defineFakeStorage();

export const fakeSecureStore = state;
export const secureStore: SecureStore = storage;
