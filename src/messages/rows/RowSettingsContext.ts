import { createContext } from 'react';
import type { RowSettings } from '@/messages/types';

export const RowSettingsContext = createContext<RowSettings>({ catalog: [], chatView: 'basic', isStreaming: false });
