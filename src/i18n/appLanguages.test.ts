import { describe, expect, it } from 'vitest';
import {
  getAppLanguageLabel,
  getAppLanguageOptionsForSupported,
  mapDeviceLanguageToSupported,
  resolveToSupportedAppLocale,
  supportedAppLocaleCodes,
} from './appLanguages';

describe('app languages', () => {
  it.each([
    ['de', 'de', 'Deutsch'],
    ['DE-at', 'de', 'Deutsch'],
    ['en-GB', 'en', 'English'],
    ['de_DE', 'en', 'System'],
    ['fr-FR', 'en', 'System'],
    ['', 'en', 'System'],
    [undefined, 'en', 'System'],
  ])('the tag %j means %s and is labelled %s', (tag, code, label) => {
    expect(mapDeviceLanguageToSupported(tag, supportedAppLocaleCodes)).toBe(code);
    expect(resolveToSupportedAppLocale(tag, supportedAppLocaleCodes)).toBe(code);
    expect(getAppLanguageLabel(tag)).toBe(label);
  });

  it('compares a whole device tag in lower case, a stored one as it is', () => {
    expect(mapDeviceLanguageToSupported('pt-BR', ['pt', 'pt-br'])).toBe('pt-br');
    expect(resolveToSupportedAppLocale('pt-BR', ['pt', 'pt-br'])).toBe('pt');
  });

  it('offers the supported options in their fixed order', () => {
    expect(getAppLanguageOptionsForSupported(['de', 'en']).map(({ code }) => code)).toEqual(['en', 'de']);
    expect(getAppLanguageOptionsForSupported(['de']).map(({ code }) => code)).toEqual(['de']);
  });
});
