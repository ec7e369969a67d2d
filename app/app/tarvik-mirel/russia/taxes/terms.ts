/*
 * Draws the panel of coming deadlines in the order `ruCal` returns them; nothing is sorted here,
 * so the cut to `SHOWN` rows relies on that order.
 */
import { type Markup, panel, pill } from '#kit';
import { deadline } from '#trade/state/deadline.ts';
import { ruCal, type Term } from './calendar.ts';
import { isSent } from './notices.ts';

/** So many of the next deadlines are shown. */
const SHOWN = 16;

/**
 * Being sent outranks the kind: a sent «ЕНП» term shows «Отправлено» instead.
 */
const state = (term: Term): Markup =>
  isSent(term) ? pill('Отправлено', 'ok') : pill(term.kind, term.kind === 'ЕНП' ? 'acc' : 'info');

export const terms = (): Markup =>
  panel(
    'Календарь ЕНС и отчётности',
    ruCal()
      .slice(0, SHOWN)
      .map((term) => deadline(term.d, term.t, term.who, state(term))),
    {
      cls: 'reporting',
      sub: 'Сроки, выпавшие на выходные и праздники, перенесены на рабочий день',
      flush: true,
    },
  );
