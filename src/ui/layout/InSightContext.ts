import { createContext } from 'react';

/**
 * False in a screen that stays open behind another one, and in the closed sidebar. Nobody reads an error there, and a
 * browser's list can't scroll.
 */
export const InSightContext = createContext(true);
