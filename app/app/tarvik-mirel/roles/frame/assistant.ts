/*
 * Fits the assistant to the active persona, in its welcome and in its suggestions. Without a
 * persona both fall back to the functions they wrap.
 */
import { ME } from '#data';
import { firstName, html, S } from '#kit';
import { PER, xModDenied } from '#records';
import { COP_SUGG, copWelcome, greeting, msgHTML, suggested } from '#shell';
import { homeOf } from '../switching/home.ts';

copWelcome.wrap((inner) => () => {
  const active = PER();
  if (!active) return inner();
  return msgHTML({
    html: html`<p>${greeting()}, ${firstName(ME.name)}. Я Mirel, помощник роли «${active.n}». Вижу ${active.sees} — только то, к чему у вас есть доступ.</p>
      <p>Спросите что угодно или поручите задачу.</p>`,
  });
});

suggested.wrap((inner) => () => {
  const active = PER();
  if (!active?.sugg.length) return inner();
  // General suggestions are tried only away from the persona's home page, on a route that has some
  // and isn't denied, and not for external personas. If none come back, the persona's own are
  // used.
  const isElsewhere = !active.ext && S.route !== homeOf(active)[0] && COP_SUGG[S.route] && !xModDenied(S.route);
  const here = isElsewhere ? inner() : [];
  return here.length ? here : active.sugg;
});
