/**
 * The map's announcements come up over everything that a program wants to press or look at. In this browser context it
 * is as if the rider had had enough of them for today.
 */
export const keepAnnouncementsAway = (context) =>
  context.addInitScript(() => {
    if (!location.protocol.startsWith('http')) return;
    const today = new Date().toLocaleDateString('zh-TW', { year: 'numeric', month: '2-digit', day: '2-digit' });
    localStorage.setItem(`${location.pathname.replace(/[^/]*$/, '')}:TODAY_NO_SHOW_AGAIN`, today);
  });
