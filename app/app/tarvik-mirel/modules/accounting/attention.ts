/*
 * Builds the panel of work that waits in accounting. Four helpers each look at one source
 * (statement lines, advance reports, tax forms, journal drafts) and return either a line linking
 * to the matching tab or a falsy value. The panel keeps the lines in that order and drops the
 * falsy values, so a helper with nothing to tell needs no special case.
 */
import { count, dDiff, empty, fmtD, html, inFull, item, type Markup, panel, type Tone, tile } from '#kit';
import { isToSend } from '#record-types/accounting/tax-report.ts';
import { xRows } from '#records';
import { link } from '#shell';
import { suggestedMatches, toMatch } from './statement.ts';

/** A line that leads to the tab where the work waits. */
const line = (tab: string, icon: string, tone: Tone, what: string, about: string): Markup =>
  item(html`${tile(icon, tone)}<div><b>${what}</b><small>${about}</small></div>`, link('accounting', tab));

function bank(): Markup | false {
  const open = toMatch();
  const what = count(
    open,
    'операция выписки не разнесена',
    'операции выписки не разнесены',
    'операций выписки не разнесены',
  );
  // Open lines include those without any suggestion, so this can be zero while there is still work
  // to do; the second text covers that case.
  const about = suggestedMatches()
    ? `Mirel предлагает сопоставления для ${suggestedMatches()}`
    : 'Документы не найдены';
  return open > 0 && line('bank', 'bank', 'warn', what, about);
}

function reports(): Markup | false {
  const open = xRows('advrep').filter(({ st }) => st === 'check');
  if (!open.length) return false;
  // Only the first report is named, with its own overspend; the others show up in the count alone.
  const [{ who, diff }] = open;
  const what = count(open.length, 'авансовый отчёт', 'авансовых отчёта', 'авансовых отчётов');
  // With a diff of zero or less this is false, which the `|| ''` below turns into empty text.
  const over = diff > 0 && `, перерасход ${inFull(diff)}`;
  return line('advance', 'receipt', 'warn', `${what} на проверке`, `${who}${over || ''}`);
}

/** The form that has to be sent next. */
function taxes(): Markup | undefined {
  // A form whose day difference is null counts as 999 days away, so it can't push a nearer
  // deadline off the first place.
  const days = ({ due }: { due: string }) => dDiff(due) ?? 999;
  // filter makes a new array, so sorting it leaves the order of the records themselves alone. With
  // no form to send, next is undefined and the line is left out.
  const [next] = xRows('taxrep')
    .filter(isToSend)
    .sort((a, b) => days(a) - days(b));
  return next && line('taxes', 'file', 'acc', `Ближайший срок: ${next.form}`, `до ${fmtD(next.due)}`);
}

function drafts(): Markup | false {
  const open = xRows('jentry').filter(({ st }) => st === 'draft');
  const what = count(open.length, 'черновик проводки', 'черновика проводок', 'черновиков проводок');
  // Without the document, which follows the name.
  return open.length > 0 && line('journal', 'listol', 'mute', what, `${open[0].desc.split(' по ')[0]} ждёт проведения`);
}

/** What waits for the accountants. */
export function attention(): Markup {
  const lines = [bank(), reports(), taxes(), drafts()].filter(Boolean);
  return panel('Требует внимания', lines.length ? lines : empty('check2', 'Всё сделано'), { cls: 'c6', flush: true });
}
