import { $, mobileOn, phone, S } from '#kit';
import { showFrame } from './app.ts';

let resized: ReturnType<typeof setTimeout> | undefined;

/** Once the window has its new size, the page takes the frame that fits it: the desktop shell or the phone. */
addEventListener('resize', () => {
  clearTimeout(resized);
  resized = setTimeout(() => {
    // Tests use parts of the page without its frame.
    const app = $('#app');
    if (!app) return;
    if (S.logged && mobileOn() !== app.hidden) showFrame();
    else if (mobileOn()) phone.now?.mLayout();
  }, 140);
});
