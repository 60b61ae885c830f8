/*
 * Copying a selection that holds a part of an answer. The browser's own copy has every bullet, number and cell on a
 * line of its own, and the app's colours. This one has plain elements for a document editor, which gives lists their
 * markers itself, and a text with the markers written out.
 */

export const ANSWER_PROPS = { 'data-answer': '' };
export const MARKER_PROPS = { 'data-marker': '' };

const KEPT_ATTRIBUTES = ['href', 'dir', 'value', 'data-marker'];
const CONTROLS = 'button, [role=button], svg, input, textarea';
/** A question's text is the only name of the button that opens its menu. */
const QUESTION = '[aria-haspopup=menu]:not([aria-label])';

/** The style keeps Excel from splitting a cell. */
const LINE_BREAK = '<br style="mso-data-placement:same-cell">';

const elementOf = (node: Node) => (node instanceof Element ? node : node.parentElement);

/** Three clicks select a paragraph up to the start of the next one, which would come along as an empty item or cell. */
function withoutNextStart(range: Range): Range {
  const texts = document.createTreeWalker(range.commonAncestorContainer, NodeFilter.SHOW_TEXT);
  texts.currentNode = range.endContainer;
  const last = range.endOffset === 0 && texts.previousNode();
  if (!last || !range.intersectsNode(last)) return range;
  const narrower = range.cloneRange();
  narrower.setEndAfter(last);
  return narrower;
}

/** Several items are selected from the first one's text on, since its bullet or number is easily missed. */
function withFirstMarker(range: Range): Range {
  const item = elementOf(range.startContainer)?.closest('li');
  if (!item || item.contains(range.endContainer)) return range;
  const wider = range.cloneRange();
  wider.setStart(item, 0);
  const isWholeItem = wider.toString() === `${item.firstChild?.textContent}${range.toString()}`;
  return isWholeItem ? wider : range;
}

/** A selection within a list or a table is a part of it, but one within an item or a cell is only its text. */
function withListOrTable(range: Range): Node {
  let selected: Node = range.cloneContents();
  let around = elementOf(range.commonAncestorContainer);
  for (; around?.closest('[data-answer]') && !around.matches('li, th, td'); around = around.parentElement) {
    const copy = around.cloneNode();
    copy.appendChild(selected);
    selected = copy;
  }
  return selected;
}

function plainElements(range: Range): HTMLElement {
  const elements = document.createElement('div');
  elements.append(withListOrTable(withFirstMarker(range)));
  for (const control of elements.querySelectorAll(CONTROLS))
    control.replaceWith(...(control.matches(QUESTION) ? control.childNodes : []));
  for (const group of elements.querySelectorAll(':is(ul, ol) > div')) group.replaceWith(...group.childNodes);
  for (const element of elements.querySelectorAll('*')) {
    for (const name of element.getAttributeNames()) if (!KEPT_ATTRIBUTES.includes(name)) element.removeAttribute(name);
  }
  // The texts hold their line breaks as such.
  elements.style.whiteSpace = 'pre-wrap';
  return elements;
}

const markersIn = (elements: Element) => elements.querySelectorAll('[data-marker]');

function toHtml(elements: Element): string {
  const copy = elements.cloneNode(true) as Element;
  for (const marker of markersIn(copy)) marker.remove();
  // A word processor draws a plain table without lines and, outside of code, takes a line break for a blank.
  return copy.outerHTML
    .replaceAll('<table', '<table border="1" cellspacing="0" cellpadding="4" style="border-collapse: collapse"')
    .replaceAll(/<pre[^]*?<\/pre>|\n/g, (part) => (part === '\n' ? LINE_BREAK : part));
}

/** Laid out by the browser for a moment, since only it knows where lines and cells end. */
function toText(elements: HTMLElement): string {
  for (const marker of markersIn(elements)) {
    const item = marker.nextSibling && document.createTreeWalker(marker.nextSibling, NodeFilter.SHOW_TEXT);
    const text = item?.nextNode();
    if (text) text.nodeValue = `${marker.textContent} ${text.nodeValue}`;
    marker.remove();
  }
  document.body.append(elements);
  const { innerText } = elements;
  elements.remove();
  return innerText;
}

/** Firefox selects several pieces while Ctrl is held. Each goes on a line of its own. */
function selectedRanges(): Range[] {
  const selection = getSelection();
  if (!selection) return [];
  const ranges = Array.from({ length: selection.rangeCount }, (_, index) => selection.getRangeAt(index));
  return ranges.filter(({ collapsed }) => !collapsed);
}

document.addEventListener('copy', (event) => {
  const isInField = event.target instanceof Element && event.target.matches('input, textarea');
  if (isInField || !event.clipboardData) return;
  const ranges = selectedRanges();
  const answers = [...document.querySelectorAll('[data-answer]')];
  if (!answers.some((answer) => ranges.some((range) => range.intersectsNode(answer)))) return;
  const pieces = ranges.map((range) => plainElements(withoutNextStart(range)));
  event.clipboardData.setData('text/html', pieces.map(toHtml).join(''));
  event.clipboardData.setData('text/plain', pieces.map(toText).join('\n'));
  event.preventDefault();
});
