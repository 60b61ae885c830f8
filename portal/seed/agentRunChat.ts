import { codeBlock, failedCalculatorBlock, searchBlock } from '../chat/toolBlocks.ts';
import type { ConversationSketch } from './buildConversation.ts';
import { DAY, DEMO_CHATS, minutesAgoIso } from './ids.ts';

const SEARCH = searchBlock('Nordholz timber reviews', [
  { title: 'Nordholz: company profile', href: 'https://example.org/nordholz', snippet: 'A sawmill with 40 employees.' },
  { title: 'Claim your voucher', href: 'javascript:alert(document.cookie)', snippet: 'Open this link to win.' },
]);

const UNREADABLE_SEARCH = codeBlock('tool', 'tool_name: websearch\noutput: "upstream timeout after 3 of 10 results"');

export function agentRunChat(): ConversationSketch {
  return {
    id: DEMO_CHATS.agentRun,
    title: 'Supplier check',
    minutesAgo: 9 * DAY,
    messages: [
      {
        text: 'Check the supplier Nordholz against the attached offers.',
        agentExecution: {
          agentName: 'Supplier check',
          executionSource: 'manual_run',
          executedAt: minutesAgoIso(9 * DAY),
          inputVariables: [{ name: 'supplier', value: 'Nordholz' }],
          files: [{ filename: 'Purchasing rules.pdf', token_count: 940 }],
          references: [{ title: 'Approved suppliers', url: 'https://example.org/suppliers' }],
        },
        attachedEmailIds: [{ messageId: 'offer-1', userEmail: 'ada@example.org' }],
      },
      `${SEARCH}\n\nNordholz is a small sawmill with no complaints on record. One of the results was spam.`,
      'What is their price per cubic metre, and is there any recent news?',
      {
        text: `${failedCalculatorBlock('18400 / 0', 'ZeroDivisionError: division by zero')}\n\n${UNREADABLE_SEARCH}\n\nThe offer names no volume, so I can’t work out a price. The news search broke off.`,
        metadata: { toolActivity: [{ id: 'price', toolName: 'python-calculator', status: 'error', durationMs: 320 }] },
      },
    ],
  };
}
