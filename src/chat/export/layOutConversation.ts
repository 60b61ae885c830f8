/* Lengths are millimetres on an A4 page, font sizes are points. */
import type { jsPDF } from 'jspdf';
import { stripMarkdownForPlainCopy } from '@/core/assistant-text/stripMarkdownForPlainCopy';
import { rawMessageText } from '@/core/message-list/messageFields';
import type { ChatMessage } from '@/core/messages/types';
import { asText } from '@/core/values/narrow';
import { toPdfPieces, toPrintable } from './pdfText';

export type ConversationPdfOptions = {
  title: string;
  messages: readonly ChatMessage[];
  instanceName?: string;
  model?: string;
  temperature?: number;
  plugins?: readonly string[];
};

const PAGE_WIDTH = 210;
const MARGIN = 20;
const CONTENT_WIDTH = PAGE_WIDTH - 2 * MARGIN;
const CODE_INDENT = 4;
const RULE_Y = 24;
const FIRST_LINE_Y = 30;
const LAST_HEADING_Y = 217;
const LAST_LINE_Y = 237;
const FOOTER_Y = 277;
const PAGE_NUMBER_X = PAGE_WIDTH - 35;
const GAP = { blankLine: 2.5, afterSourceLine: 1.5, afterBlock: 5 };

const DARK = [31, 41, 55] as const;
const GREY = [107, 114, 128] as const;

const HELVETICA = { font: 'helvetica', weight: 'normal', ink: DARK, indent: 0, advance: 5 };
const STYLES = {
  header: { ...HELVETICA, weight: 'bold', size: 14 },
  title: { ...HELVETICA, weight: 'bold', size: 18, advance: 7 },
  details: { ...HELVETICA, size: 10, ink: GREY },
  role: { ...HELVETICA, weight: 'bold', size: 12 },
  prose: { ...HELVETICA, size: 10 },
  code: { ...HELVETICA, font: 'courier', size: 9, indent: CODE_INDENT, advance: 4 },
  footer: { ...HELVETICA, size: 8, ink: GREY },
};

type Style = keyof typeof STYLES;

/** Writes lines from the top down, and starts a new page when one is full. */
function createPageWriter(doc: jsPDF, instanceName: string) {
  let y = FIRST_LINE_Y;

  function styled(style: Style): jsPDF {
    const { font, weight, size, ink } = STYLES[style];
    return doc.setFont(font, weight).setFontSize(size).setTextColor(ink[0], ink[1], ink[2]);
  }

  function beginPage() {
    styled('header').text(instanceName, MARGIN, MARGIN);
    doc.line(MARGIN, RULE_Y, PAGE_WIDTH - MARGIN, RULE_Y);
    y = FIRST_LINE_Y;
  }

  function finishPage() {
    styled('footer').text(instanceName, MARGIN, FOOTER_Y);
    doc.text(`Page ${doc.getNumberOfPages()}`, PAGE_NUMBER_X, FOOTER_Y);
  }

  function line(text: string, style: Style) {
    if (y > (style === 'role' ? LAST_HEADING_Y : LAST_LINE_Y)) {
      finishPage();
      doc.addPage();
      beginPage();
    }
    styled(style).text(toPrintable(text), MARGIN + STYLES[style].indent, y);
    y += STYLES[style].advance;
  }

  function wrapped(text: string, style: Style) {
    const lines: string[] = styled(style).splitTextToSize(toPrintable(text), CONTENT_WIDTH - 2 * STYLES[style].indent);
    for (const piece of lines) line(piece, style);
  }

  function skip(distance: number) {
    y += distance;
  }

  beginPage();
  return { line, wrapped, skip, finishPage };
}

type PageWriter = ReturnType<typeof createPageWriter>;

function writeProse(page: PageWriter, markdown: string): void {
  for (const line of stripMarkdownForPlainCopy(markdown).split('\n')) {
    if (line.trim()) page.wrapped(line, 'prose');
    page.skip(line.trim() ? GAP.afterSourceLine : GAP.blankLine);
  }
}

function writeMessage(page: PageWriter, message: ChatMessage): void {
  const role = asText(message.role) ?? '';
  page.line(role.charAt(0).toUpperCase() + role.slice(1), 'role');
  for (const { kind, text } of toPdfPieces(rawMessageText(message))) {
    if (kind === 'code') page.wrapped(text, 'code');
    else writeProse(page, text);
  }
  page.skip(GAP.afterBlock);
}

function describeSettings({ model, temperature, plugins = [] }: ConversationPdfOptions): string {
  return [
    model && `Model: ${model}`,
    temperature !== undefined && `Temperature: ${temperature}`,
    plugins.length > 0 && `Plugins: ${plugins.join(', ')}`,
  ]
    .filter(Boolean)
    .join(' • ');
}

export function layOutConversation(doc: jsPDF, options: ConversationPdfOptions): void {
  const page = createPageWriter(doc, toPrintable(options.instanceName ?? 'Talvenor'));
  page.line(options.title.replace(/[\r\n]+/g, ' '), 'title');
  const details = describeSettings(options);
  if (details) {
    page.wrapped(details, 'details');
    page.skip(GAP.afterBlock);
  }
  for (const message of options.messages) {
    if (message.metadata?.isInternalToolResult !== true) writeMessage(page, message);
  }
  page.finishPage();
}
