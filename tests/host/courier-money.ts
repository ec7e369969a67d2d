import type { App } from './app.ts';

/** The amount in the first line or figure that says this, in roubles. */
export const amount = async ({ text }: App, selector: string, part = ''): Promise<number> =>
  Number(/(\d[\d ]*) ₽/.exec(await text(selector, part))?.[1].replaceAll(' ', '') ?? 0);

/** What the couriers hold and have handed in, what the cash desk holds, and what has gone to its account. */
export async function money(app: App): Promise<number[]> {
  await app.section('Доставка');
  await app.tab('Наличные курьеров');
  const held = await amount(app, '.kpi', 'Наличные у курьеров');
  const handedIn = await amount(app, '.kpi', 'Сдано в кассу сегодня');
  await app.section('Бухгалтерия');
  await app.tab('Касса');
  const inDesk = await amount(app, '.kpi', 'Остаток в кассе');
  await app.tab('План счетов');
  return [held, handedIn, inDesk, await amount(app, 'tbody tr:has-text("Касса") .num')];
}
