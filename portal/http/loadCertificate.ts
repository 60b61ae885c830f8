import { X509Certificate } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createSecureContext } from 'node:tls';
import { writeWhole } from '../storage/writeWhole.ts';

const DAY_MS = 86_400_000;

type Certificate = { key: string; cert: string };

/** The HTTPS port's self-signed certificate: made once, and again when the kept one is damaged or about to run out. */
export async function loadCertificate(dataDir: string | undefined): Promise<Certificate> {
  const file = dataDir
    ? join(dataDir, 'localhost.pem')
    : join(tmpdir(), `brimora-portal-${process.getuid?.() ?? 'user'}.pem`);
  const pem = readUsable(file) ?? (await makeAndKeep(file));
  return { key: pem, cert: pem };
}

function readUsable(file: string): string | undefined {
  try {
    const pem = readFileSync(file, 'utf8');
    createSecureContext({ key: pem, cert: pem });
    return Date.parse(new X509Certificate(pem).validTo) > Date.now() + DAY_MS ? pem : undefined;
  } catch {
    return undefined;
  }
}

async function makeAndKeep(file: string): Promise<string> {
  // Loaded late: it takes longer to load than the whole portal takes to start.
  const { generate } = await import('selfsigned');
  const made = await generate([{ name: 'commonName', value: 'localhost' }], {
    keyType: 'ec',
    algorithm: 'sha256',
    notAfterDate: new Date(Date.now() + 365 * DAY_MS),
    extensions: [
      { name: 'basicConstraints', cA: false },
      {
        name: 'subjectAltName',
        altNames: [
          { type: 2, value: 'localhost' },
          { type: 7, ip: '127.0.0.1' },
        ],
      },
    ],
  });
  const pem = `${made.cert.trim()}\n${made.private.trim()}\n`;
  writeWhole(file, pem);
  return pem;
}
