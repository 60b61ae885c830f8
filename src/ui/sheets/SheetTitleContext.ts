import { createContext } from 'react';

/** The id that a sheet's header gives its title, so that the title names the sheet. */
export const SheetTitleContext = createContext<string | undefined>(undefined);
