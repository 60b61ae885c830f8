import { expect, test } from 'vitest';
import { openSseConnection } from '@/api/streaming/openSseConnection';
import { uploadFile } from '@/api/uploads/uploadFile';
import { isFromNetwork } from '@/core/portal/networkErrors';
import { fakePickers } from '@/platform/pickers/pickers.fake';
import { scriptPortal } from '@/testing/scriptedPortal';
import { apiRequest } from './apiRequest';
import { downloadFile } from './downloadFile';
import { plainFetch } from './postJson';

const REQUESTS = {
  apiRequest: () => apiRequest('/x', { skipAuth: true }),
  plainFetch: () => plainFetch('https://a.example'),
  downloadFile: () => downloadFile('https://a.example/x.png'),
  uploadFile: () => uploadFile({ file: { uri: fakePickers.createFile('a.txt', 'a').uri, name: 'a.txt' } }),
  openSseConnection: () => openSseConnection({ path: '/x', onEvent() {} }),
};

const lost = () => new TypeError('Load failed');

function breakOff(): Response {
  let isFirstRead = true;
  const pull = (answer: ReadableStreamDefaultController) => {
    if (isFirstRead) answer.enqueue(new Uint8Array(1));
    else answer.error(lost());
    isFirstRead = false;
  };
  return new Response(new ReadableStream({ pull }));
}

test.each(Object.entries(REQUESTS))('%s tells a lost connection from a fault in the app', async (_, request) => {
  for (const answer of [() => Promise.reject(lost()), breakOff]) {
    scriptPortal(answer);
    const error = await request().catch((thrown: unknown) => thrown);
    expect([error, isFromNetwork(error)]).toEqual([lost(), true]);
  }
});
