import { seededNumbers } from './seededNumbers.ts';

const SAMPLES_PER_SECOND = 8000;
const SAMPLES_PER_NOTE = SAMPLES_PER_SECOND / 2;
const PENTATONIC_HZ = [262, 294, 330, 392, 440, 523];
const HEADER_BYTES = 44;

/** A WAV file (16 bit, mono) of plucked notes. The text decides the tune. */
export function composeMelody(text: string, seconds: number): Buffer {
  const next = seededNumbers(text);
  const sampleCount = Math.round(seconds * SAMPLES_PER_SECOND);
  const file = Buffer.alloc(HEADER_BYTES + sampleCount * 2);
  writeHeader(file);

  let pitch = 0;
  for (let sample = 0; sample < sampleCount; sample++) {
    const intoNote = sample % SAMPLES_PER_NOTE;
    if (intoNote === 0) pitch = PENTATONIC_HZ[Math.floor(next() * PENTATONIC_HZ.length)] ?? 0;
    const volume = 6000 * (1 - intoNote / SAMPLES_PER_NOTE) ** 2;
    const wave = Math.sin((2 * Math.PI * pitch * intoNote) / SAMPLES_PER_SECOND);
    file.writeInt16LE(Math.round(volume * wave), HEADER_BYTES + sample * 2);
  }
  return file;
}

function writeHeader(file: Buffer): void {
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16); // length of the format block
  file.writeUInt16LE(1, 20); // PCM
  file.writeUInt16LE(1, 22); // channels
  file.writeUInt32LE(SAMPLES_PER_SECOND, 24);
  file.writeUInt32LE(SAMPLES_PER_SECOND * 2, 28); // bytes per second
  file.writeUInt16LE(2, 32); // bytes per sample
  file.writeUInt16LE(16, 34); // bits per sample
  file.write('data', 36);
  file.writeUInt32LE(file.length - HEADER_BYTES, 40);
}
