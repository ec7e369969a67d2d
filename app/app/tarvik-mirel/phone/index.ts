import { late, phone } from '#kit';

// The phone is a part of the page of its own, which is read when somebody first looks at it.
const { screens, renderMobile, mRender, mLayout, openScreen, mGoModule, openRecord } = late(
  () => import('./phone.ts'),
  true,
);

phone.now = { screens, renderMobile, mRender, mLayout, openScreen, mGoModule, openRecord };
