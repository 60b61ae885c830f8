// Records the local portal's one video from a canvas. Run it only to change that file.
import { writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { browserSettings } from '../e2e/support/browserSettings.ts';

const TARGET = new URL('../portal/media/files/sample.mp4', import.meta.url);

async function recordSunrise(): Promise<number[]> {
  const [width, height, lengthMs] = [480, 270, 4000];
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('This browser has no 2D canvas');
  const recorder = new MediaRecorder(canvas.captureStream(24), { mimeType: 'video/mp4;codecs=avc1.42E01E' });
  const recorded = new Promise<Blob>((resolve) => recorder.addEventListener('dataavailable', (e) => resolve(e.data)));

  recorder.start();
  const start = performance.now();
  for (let done = 0; done < 1; done = (performance.now() - start) / lengthMs) {
    pen.fillStyle = `hsl(215 60% ${25 + done * 45}%)`;
    pen.fillRect(0, 0, width, height);
    pen.fillStyle = 'gold';
    pen.beginPath();
    pen.arc(120 + done * 240, 210 - done * 140, 34, 0, 2 * Math.PI);
    pen.fill();
    pen.fillStyle = 'darkslategray';
    pen.fillRect(0, 200, width, height);
    await new Promise((resolve) => setTimeout(resolve, 40));
  }
  recorder.stop();
  return [...new Uint8Array(await (await recorded).arrayBuffer())];
}

const browser = await chromium.launch(browserSettings.launchOptions);
const page = await browser.newPage();
writeFileSync(TARGET, Buffer.from(await page.evaluate(recordSunrise)));
await browser.close();
