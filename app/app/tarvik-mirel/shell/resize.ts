import { $, mobileOn, phone, S } from '#kit';
import { showFrame } from './app.ts';

/** The page takes the frame that fits the window at once: the desktop shell or the phone. */
addEventListener('resize', () => {
  // Tests use parts of the page without its frame.
  const app = $('#app');
  if (!app) return;
  if (S.logged && mobileOn() !== app.hidden) showFrame();
  else if (mobileOn()) phone.now?.mLayout();
});
