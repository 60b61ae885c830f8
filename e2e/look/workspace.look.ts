import { DEMO_AGENTS } from '../../portal/seed/seedAgents.ts';
import { DEMO_NOTES } from '../../portal/seed/seedNotes.ts';
import { expect, test } from '../support/fixtures.ts';
import { screenshot } from './screenshot.ts';

const SCREENS = [
  ['notes', '/knowledgebase', 'Mileage rates'],
  ['note', `/knowledgebase/${DEMO_NOTES.personal}`, 'Travel expenses'],
  ['note-locked', `/knowledgebase/${DEMO_NOTES.encrypted}`, 'Salary review'],
  ['agents', '/agents', 'Proofreader'],
  ['agent', `/agents/${DEMO_AGENTS.news}`, 'Morning news digest'],
  ['team', '/team', 'Mara'],
  ['member', `/team/${DEMO_AGENTS.member}`, 'Close the quarter'],
  ['solutions', '/solutions', 'Contract review'],
  ['solution', '/solutions/meeting-notes', 'Status: Deployed'],
] as const;

test('the workspace screens', async ({ page, app }) => {
  await app.openSignedIn('/chat');
  for (const [name, path, text] of SCREENS) {
    await app.open(path);
    await expect(page.getByText(text).first()).toBeVisible();
    await screenshot(page, `workspace-${name}`);
  }
});

test('the workspace when the portal fails', async ({ page, app, portal, t }) => {
  portal.control.switchOn('notes-500');
  portal.control.switchOn('solutions-500');
  await app.openSignedIn('/knowledgebase');
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'workspace-notes-failed');

  await app.open('/solutions');
  await expect(page.getByText(t('common.mobileSolutionHub.loadFailedTitle'))).toBeVisible();
  await screenshot(page, 'workspace-solutions-failed');

  portal.control.clearFaults();
  await app.open(`/knowledgebase/${DEMO_NOTES.organization}`);
  await page.getByRole('button', { name: t('common.mobileKnowledgebase.editor.save') }).click();
  await expect(page.getByRole('alert')).toBeVisible();
  await screenshot(page, 'workspace-save-refused');
});

test('a saved note, an empty list, and a hub that is on the web only', async ({ page, app, portal, t }) => {
  await app.openSignedIn(`/knowledgebase/${DEMO_NOTES.personal}`);
  await page.getByRole('button', { name: t('common.mobileKnowledgebase.editor.save') }).click();
  await expect(page.getByText(t('common.mobileKnowledgebase.editor.saved'))).toBeVisible();
  await screenshot(page, 'workspace-note-saved');

  portal.control.addFault({ path: '/api/knowledgebase/entries', body: { entries: [] } });
  await app.open('/knowledgebase');
  await expect(page.getByText(t('common.mobileKnowledgebase.empty'))).toBeVisible();
  await screenshot(page, 'workspace-notes-empty');

  portal.control.switchOn('solutions-403');
  await app.open('/solutions');
  await expect(page.getByText(t('common.mobileSolutionHub.webPortalOnly'))).toBeVisible();
  await screenshot(page, 'workspace-solutions-web-only');
});
