import { validateName } from './validateName';

type TextKey =
  | Parameters<Parameters<typeof validateName>[2]>[0]
  | `common.signup.registration.labels.${'firstName' | 'lastName'}`
  | `common.signup.registration.errors.${'emailRequired' | 'emailInvalid' | 'passwordRequired' | 'passwordMinLength'}`;

type Translate = (key: TextKey, values?: { name: string }) => string;

export type RegistrationFields = { email: string; firstName: string; lastName: string; password: string };

const MIN_PASSWORD_LENGTH = 12;
const ONE_TIME_CODE_LENGTH = 6;

function isEmailAddress(text: string): boolean {
  const domain = /^[^\s@]+@([^\s@]+)$/.exec(text)?.[1] ?? '';
  return domain.slice(1, -1).includes('.');
}

export function validateEmail(text: string, translate: Translate): string | undefined {
  const email = text.trim();
  if (email === '') return translate('common.signup.registration.errors.emailRequired');
  return isEmailAddress(email) ? undefined : translate('common.signup.registration.errors.emailInvalid');
}

function validateNewPassword(password: string, translate: Translate): string | undefined {
  if (password === '') return translate('common.signup.registration.errors.passwordRequired');
  if (password.length >= MIN_PASSWORD_LENGTH) return undefined;
  return translate('common.signup.registration.errors.passwordMinLength');
}

/** The message of each field, or nothing for one that is acceptable. */
export function validateRegistration(
  { email, firstName, lastName, password }: RegistrationFields,
  translate: Translate,
): Record<keyof RegistrationFields, string | undefined> {
  return {
    email: validateEmail(email, translate),
    firstName: validateName(firstName, translate('common.signup.registration.labels.firstName'), translate),
    lastName: validateName(lastName, translate('common.signup.registration.labels.lastName'), translate),
    password: validateNewPassword(password, translate),
  };
}

/** A field is quiet until it has been left once or the form has been sent. */
export function showError(touched: boolean, submitAttempted: boolean, message?: string): string | undefined {
  return touched || submitAttempted ? message : undefined;
}

/** Codes are pasted with blanks and dashes, or with the words around them. Some phones type Arabic or Persian digits. */
export function readOneTimeCode(text: string): string {
  const latin = text.replaceAll(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) % 16));
  return latin.replaceAll(/\D/g, '').slice(0, ONE_TIME_CODE_LENGTH);
}
