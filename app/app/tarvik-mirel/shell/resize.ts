import { $, mobileOn, phone, S } from '#kit';
import { renderApp } from './app.ts';

let resized: ReturnType<typeof setTimeout> | undefined;

/** Once the window has its new size, the page takes the frame that fits it: the desktop shell or the phone. */
addEventListener('resize', () => {
  clearTimeout(resized);
  resized = setTimeout(() => {
    // Tests use parts of the page without its frame.
    if (!$('#app')) return;
    if (S.logged && mobileOn() === !!$('#shell')) renderApp();
    else if (mobileOn()) phone.now?.mLayout();
  }, 140);
});
