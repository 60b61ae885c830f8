import { describe, expect, it } from 'vitest';
import { completeUserControls } from './completeUserControls';
import { DEFAULT_USER_CONTROLS } from './userControls';

describe('completeUserControls', () => {
  it.each([undefined, null, 'all', {}])('opens every gate for %j', (given) => {
    expect(completeUserControls(given)).toEqual(DEFAULT_USER_CONTROLS);
  });

  it('hands on a complete record itself', () => {
    const complete = { ...structuredClone(DEFAULT_USER_CONTROLS), workerModel: { visible: false, editable: false } };
    expect(completeUserControls(complete)).toBe(complete);
  });

  it('fills missing groups, gates and fields and keeps what the policy closed', () => {
    const controls = completeUserControls({
      account: { selfDeletion: { visible: false } },
      support: null,
      orvane: { languages: { editable: false, value: [] }, regions: { value: null } },
    });
    expect(controls.account.selfDeletion).toEqual({ enabled: true, visible: false, editable: true });
    expect(controls.account.dataExport.visible).toBe(true);
    expect(controls.support.bugReports.enabled).toBe(true);
    expect(controls.orvane.languages).toEqual({ visible: true, editable: false, value: [] });
    expect(controls.orvane.regions.value).toEqual(['GLOBAL', 'US', 'DE']);
  });
});
