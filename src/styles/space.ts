/** Between a page's content and the window's sides. */
export const SIDE_MARGIN = 20;
