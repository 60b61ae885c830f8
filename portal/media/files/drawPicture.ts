import { crc32, deflateSync } from 'node:zlib';
import { seededNumbers } from './seededNumbers.ts';

export type PictureSize = { width: number; height: number };
type Color = [red: number, green: number, blue: number];

const PNG_SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
const EIGHT_BIT_RGB = [8, 2, 0, 0, 0];

/** A PNG of hills under a sun. The text decides its colours and shapes. */
export function drawPicture(text: string, { width, height }: PictureSize): Buffer {
  const next = seededNumbers(text);
  const hue = next() * 360;
  const sun = { x: (0.2 + next() * 0.6) * width, y: (0.2 + next() * 0.2) * height, radius: 0.11 * height };
  const sunColor = fromHsl(hue + 70, 0.95, 0.88);
  const hills = [0.8, 0.67, 0.55].map((level, distance) => {
    const [waves, shift] = [3 + next() * 6, next() * 7];
    const ridge = Array.from(
      { length: width },
      (_, x) => height * (level + 0.06 * Math.sin((x / width) * waves + shift)),
    );
    return { ridge, color: fromHsl(hue - 20, 0.45, 0.18 + distance * 0.13) };
  });

  // Each row begins with a filter byte, which stays 0.
  const rowLength = 1 + width * 3;
  const rows = Buffer.alloc(rowLength * height);
  for (let y = 0; y < height; y++) {
    const sky = fromHsl(hue + (y / height) * 70, 0.7, 0.55 + (y / height) * 0.35);
    for (let x = 0; x < width; x++) {
      const isSun = (x - sun.x) ** 2 + (y - sun.y) ** 2 < sun.radius ** 2;
      const hill = hills.find(({ ridge }) => y > (ridge[x] ?? height));
      rows.set(hill?.color ?? (isSun ? sunColor : sky), y * rowLength + 1 + x * 3);
    }
  }

  const header = Buffer.concat([uint32(width), uint32(height), Buffer.from(EIGHT_BIT_RGB)]);
  return Buffer.concat([PNG_SIGNATURE, chunk('IHDR', header), chunk('IDAT', deflateSync(rows)), chunk('IEND')]);
}

function fromHsl(hue: number, saturation: number, lightness: number): Color {
  const spread = saturation * Math.min(lightness, 1 - lightness);
  const channel = (offset: number) => {
    const position = (offset + (hue + 360) / 30) % 12;
    return Math.round(255 * (lightness - spread * Math.max(-1, Math.min(position - 3, 9 - position, 1))));
  };
  return [channel(0), channel(8), channel(4)];
}

function uint32(value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return bytes;
}

function chunk(name: string, content: Buffer = Buffer.alloc(0)): Buffer {
  const named = Buffer.concat([Buffer.from(name), content]);
  return Buffer.concat([uint32(content.length), named, uint32(crc32(named))]);
}
