function takesRoom(): boolean {
  const probe = document.body.appendChild(document.createElement('div'));
  probe.style.overflowX = 'scroll';
  const { offsetHeight } = probe;
  probe.remove();
  return offsetHeight > 0;
}

/** Where somebody uses a mouse, most systems keep scrollbars in sight, beside the content. */
export const hasLastingScrollbars = takesRoom();
