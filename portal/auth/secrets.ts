import { createHash, randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

export function randomSecret(): string {
  return randomBytes(24).toString('base64url');
}

export function sha256(text: string): string {
  return createHash('sha256').update(text).digest('base64url');
}

export function hashPassword(password: string, salt = randomSecret()): string {
  return `${salt}:${scryptSync(password, salt, 32).toString('base64url')}`;
}

export function matchesPassword(password: string, hash: string): boolean {
  const given = Buffer.from(hashPassword(password, hash.split(':')[0]));
  const stored = Buffer.from(hash);
  return given.length === stored.length && timingSafeEqual(given, stored);
}
