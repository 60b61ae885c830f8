/** Where a list can't be pulled, its screen offers a refresh button. */
export const canPullToRefresh: boolean = true;
