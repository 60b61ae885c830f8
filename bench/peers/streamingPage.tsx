// The peers of a streaming answer, in a page without network or app. Each gets the new text at most once a frame.
import { createRoot } from 'react-dom/client';
import { Streamdown } from 'streamdown';

export type PeerStream = { peer: 'streamdown' | 'appended lines'; text: string; charsPerSecond: number };

const PIECE_MS = 20;

/** The least that showing a growing text can cost: finished lines are never touched again. */
function appendLines(element: HTMLElement) {
  element.style.whiteSpace = 'pre-wrap';
  let line = element.appendChild(document.createElement('div'));
  let shown = 0;
  return (text: string) => {
    const [rest = '', ...newLines] = text.slice(shown).split('\n');
    shown = text.length;
    line.textContent += rest;
    for (const textContent of newLines) {
      line = element.appendChild(Object.assign(document.createElement('div'), { textContent }));
    }
  };
}

function renderStreamdown(element: HTMLElement) {
  const root = createRoot(element);
  return (text: string) => root.render(<Streamdown controls={false}>{text}</Streamdown>);
}

async function streamIntoPeer({ peer, text, charsPerSecond }: PeerStream): Promise<void> {
  const element = document.body.appendChild(document.createElement('div'));
  element.style.cssText = 'height:100vh;overflow:auto;font:15px/22px sans-serif';
  const show = peer === 'streamdown' ? renderStreamdown(element) : appendLines(element);
  const started = performance.now();
  for (let shown = 0; shown < text.length; await new Promise(requestAnimationFrame)) {
    const due = (Math.floor((performance.now() - started) / PIECE_MS) * PIECE_MS * charsPerSecond) / 1000;
    if (due > shown) show(text.slice(0, (shown = due)));
  }
}

Object.assign(window, { streamIntoPeer });

declare global {
  interface Window {
    streamIntoPeer: typeof streamIntoPeer;
  }
}
