// Browsers have `Intl.supportedValuesOf`.
export {};
