import { createContext } from 'react';

/** The id of the title in a sheet's header, which makes the title the sheet's accessible name. */
export const SheetTitleContext = createContext<string | undefined>(undefined);
