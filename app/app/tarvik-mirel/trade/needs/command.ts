/*
 * Adds a command that opens the needs tab, left out for users who are denied the trade module.
 */
import { xModDenied } from '#records';
import { cmdItems, command, go } from '#shell';

const ordering = command(
  'Команды',
  'cart',
  'Обеспечение потребностей',
  '1С:УТ',
  () => go('trade', 'needs'),
  'дозаказ потребность закупка',
);

cmdItems.wrap((inner) => () => (xModDenied('trade') ? inner() : [...inner(), ordering]));
