// The phones' engine can't list its time zones. Import this module for `Intl.supportedValuesOf`.
import '@formatjs/intl-supportedvaluesof/polyfill.js';
