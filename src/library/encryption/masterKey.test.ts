import { createCipheriv, createDecipheriv, createHash, pbkdf2Sync, randomBytes } from 'node:crypto';
import { expect, it } from 'vitest';
import { detectPasswordChangeReadyFromSources, hasCompleteV2Envelope } from './keyWrapEnvelope';
import {
  deriveKek,
  dmkCheckValue,
  generateDmk,
  importDmkAsCryptoKey,
  unwrapMasterKey,
  wrapMasterKey,
} from './masterKey';

const provider = globalThis.crypto;
const PASSWORD = 'grüne Äpfel 🍏';
const salt = new Uint8Array(randomBytes(16));
const dmk = generateDmk(provider);
const kek = await deriveKek(provider, PASSWORD, salt);
const nodeKek = pbkdf2Sync(PASSWORD, salt, 100_000, 32, 'sha256');

it('wraps a key so that node:crypto alone unwraps it, with a fresh IV each time', async () => {
  const wrapped = await wrapMasterKey(provider, dmk, kek);
  const [iv, sealed] = wrapped.split(':').map((part) => Buffer.from(part, 'base64')) as [Buffer, Buffer];
  const decipher = createDecipheriv('aes-256-gcm', nodeKek, iv).setAuthTag(sealed.subarray(32));

  expect(iv).toHaveLength(12);
  expect(Buffer.concat([decipher.update(sealed.subarray(0, 32)), decipher.final()])).toEqual(Buffer.from(dmk));
  expect(await wrapMasterKey(provider, dmk, kek)).not.toBe(wrapped);
});

it('unwraps a key that node:crypto wrapped, but only with its password', async () => {
  const iv = randomBytes(12);
  const cipher = createCipheriv('aes-256-gcm', nodeKek, iv);
  const sealed = Buffer.concat([cipher.update(dmk), cipher.final(), cipher.getAuthTag()]);
  const wrapped = `${iv.toString('base64')}:${sealed.toString('base64')}`;

  expect(await unwrapMasterKey(provider, wrapped, kek)).toEqual(dmk);
  await expect(unwrapMasterKey(provider, wrapped, await deriveKek(provider, 'wrong', salt))).rejects.toThrow(
    'Incorrect password — could not unwrap master key',
  );
});

it.each(['AAAA', 'AAAA:AAAA:AAAA'])('refuses the wrapped text %j', async (wrapped) => {
  await expect(unwrapMasterKey(provider, wrapped, kek)).rejects.toThrow('Invalid wrappedMasterKey format');
});

it('digests the master key, and lets only that key be exported', async () => {
  expect(await dmkCheckValue(provider, dmk)).toBe(createHash('sha256').update(dmk).digest('base64'));
  const exported = await provider.subtle.exportKey('raw', await importDmkAsCryptoKey(provider, dmk));
  expect(new Uint8Array(exported)).toEqual(dmk);
  expect(kek.extractable).toBe(false);
});

it.each([
  // changed fields, complete, ready as the local record, ready as the server's
  [{}, true, true, true],
  [{ dmkCheckValue: '' }, true, false, true],
  [{ dmkCheckValue: undefined }, true, false, false],
  [{ kekSalt: '' }, false, false, true],
  [{ keyWrapVersion: 2 }, false, false, false],
])('judges an envelope with %j', (changes, ...expected) => {
  const envelope = { keyWrapVersion: '2.0', kekSalt: 's', wrappedMasterKey: 'w', dmkCheckValue: 'c', ...changes };
  expect([
    hasCompleteV2Envelope(envelope),
    detectPasswordChangeReadyFromSources(envelope, null),
    detectPasswordChangeReadyFromSources(null, envelope),
  ]).toEqual(expected);
});
