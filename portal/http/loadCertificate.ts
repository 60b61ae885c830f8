import { existsSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { writeFileAtomically } from '../storage/writeFileAtomically.ts';

/** The longest that Apple's systems accept. */
const VALIDITY_MS = 825 * 24 * 60 * 60 * 1000;

/** The HTTPS port's self-signed certificate and its key, in one text. They are made once. */
export async function loadCertificate(dataDir: string | undefined): Promise<{ key: string; cert: string }> {
  const file = dataDir
    ? join(dataDir, 'localhost.pem')
    : join(tmpdir(), `brimora-portal-${process.getuid?.() ?? 'user'}.pem`);
  if (!existsSync(file)) writeFileAtomically(file, await makeCertificate());
  const pem = readFileSync(file, 'utf8');
  return { key: pem, cert: pem };
}

async function makeCertificate(): Promise<string> {
  // Loaded late: it takes longer to load than the whole portal takes to start.
  const { generate } = await import('selfsigned');
  const made = await generate([{ name: 'commonName', value: 'localhost' }], {
    keyType: 'ec',
    algorithm: 'sha256',
    notAfterDate: new Date(Date.now() + VALIDITY_MS),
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
  return `${made.cert.trim()}\n${made.private.trim()}\n`;
}
