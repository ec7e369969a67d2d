/*
 * Registers the phone screen for the exchange with 1C. Each render reads the open errors once and
 * uses them for the tone of the state row, the counter and the error rows, then adds the first
 * packages of the log. Starting an exchange (ocRun) and fixing an error (ocFix) are offered only
 * to a user who may change 'onec'; the rest of the screen doesn't depend on that right.
 */
import { type ExchangeError, type ExchangePackage, OC_BASES, OC_LOG } from '#data';
import { ago, btn, empty, fnum, html, type Markup } from '#kit';
import { mayChange } from '#records';
import { openErrors } from '#trade/exchange/errors.ts';
import { isExchanging } from '#trade/exchange/run.ts';
import { often } from '#trade/exchange/schedules.ts';
import { mBtn, mNav, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** How many packages are shown. */
const SHOWN = 6;

function state(errors: readonly ExchangeError[]): Markup {
  // Only the first base is described. The log must not be empty: entry 0 is read as the latest
  // package.
  const [base] = OC_BASES;
  const about = [
    `Обмен ${often(base).replace('минут', 'мин')}`,
    `последний ${ago(OC_LOG[0].at)}`,
    base.lock && `дата запрета ${base.lock}`,
  ];
  return mRow({
    icon: 'refresh',
    tone: errors.length ? 'warn' : 'ok',
    title: base.n,
    sub: about.filter(Boolean).join(' · '),
  });
}

const error = ({ id, t, d }: ExchangeError): Markup =>
  mRow({ icon: 'alert', tone: 'warn', title: t, sub: d, use: mayChange('onec') ? { a: 'ocFix', id } : undefined });

const sent = ({ id, at, out, in: got, err, dur }: ExchangePackage): Markup =>
  mRow({
    icon: err ? 'alert' : 'check',
    tone: err ? 'warn' : 'ok',
    title: `${id} · ↑${out} ↓${got}`,
    sub: `${ago(at)} · ${fnum(dur, 1)} с`,
  });

MS.m_onec = {
  title: 'Обмен с 1С',
  desc: 'Состояние обмена с 1С:Бухгалтерией: когда был последний пакет, сколько документов ушло и какие ошибки нужно разобрать.',
  hints: ['Запустить обмен', 'Ошибки обмена', 'Последние пакеты'],
  mod: 'onec',
  render() {
    const errors = openErrors();
    return html`${mNav('Обмен с 1С')}${mSec(null, state(errors))}
      ${mSec(`Ошибки · ${errors.length}`, errors.length ? errors.map(error) : empty('okc', 'Ошибок нет'))}
      ${mSec('Пакеты', OC_LOG.slice(0, SHOWN).map(sent))}`;
  },
  // While an exchange runs, a disabled button takes the place of the one that starts it.
  foot: () =>
    mayChange('onec') &&
    (isExchanging()
      ? btn('Идёт обмен…', { cls: 'pri wide', disabled: true })
      : mBtn('Запустить обмен', { a: 'ocRun' }, 'pri', 'refresh')),
};
