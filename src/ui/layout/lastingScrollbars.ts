/** A device's scrollbars lie over the content, and fade away. */
export const hasLastingScrollbars: boolean = false;
