import { i18n } from './i18n';
import { type KeysByNamespace, lookUpText } from './lookUpText';
import type { Lookup, TextValues } from './textTypes';

export type TextKey = KeysByNamespace['common'];

export type Translate = Lookup<TextKey>;

/** For code outside React. A component takes `useTranslation`, which re-renders it when the language changes. */
export const translate: Translate = (key: string, values?: TextValues) =>
  lookUpText(i18n.language, 'common', key, values);
