/** The folder of `cacheFiles` for what the user takes out of the app: PDFs and the data export. */
export const EXPORT_FOLDER = 'exports';
