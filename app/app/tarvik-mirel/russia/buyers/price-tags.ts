/*
 * Registers the action `ruTags`, which makes a printable page of tags for the dishes of the
 * category «Магазин» and saves it as HTML. A tag has a second price, per 100 g or per litre, only
 * if the name states a quantity.
 */
import { DISHES, type Dish, sellerOf } from '#data';
import { A, fnum, html, type Markup, raw, rub, toast } from '#kit';
import { saveFile } from '#records';
import style from './price-tags.css?raw';

/** How many grams or millilitres a unit has. */
const UNITS: Record<string, number> = { г: 1, кг: 1000, мл: 1, л: 1000 };
/**
 * The lookahead rejects words that merely begin like a unit, as in «10 листов»; `\b` doesn't know
 * Cyrillic letters.
 */
const QUANTITY = /(\d+(?:[.,]\d+)?)\s*(кг|г|мл|л)(?![а-яё])/;

/** What 100 grams or a litre of it cost, if the name says how much there is. */
function unitPrice({ n, price }: Dish): string | undefined {
  const [, number = '', unit = ''] = QUANTITY.exec(n.toLowerCase()) ?? [];
  // Without a match this is 0 times undefined, so NaN, and the next line covers that as well as a
  // quantity of zero. «1,5 кг» gives 1500.
  const quantity = Number(number.replace(',', '.')) * UNITS[unit];
  if (!quantity) return;
  const [label, size] = unit.endsWith('г') ? ['за 100 г', 100] : ['за 1 л', 1000];
  return `${label}: ${fnum((price / quantity) * size, 2)} ₽`;
}

function tag(dish: Dish): Markup {
  const unit = unitPrice(dish);
  const day = new Date().toLocaleDateString('ru-RU');
  return html`<div><b>${dish.n}</b><strong>${rub(dish.price)}</strong>${unit && html`<small>${unit}</small>`}<small>${sellerOf('cafe').n} · ${day}</small></div>`;
}

A.ruTags = () => {
  const goods = DISHES.filter(({ cat }) => cat === 'Магазин');
  if (!goods.length) return toast('В меню нет товаров из категории «Магазин»', 'warn');
  const page = html`<!doctype html>
<html lang="ru">
<head>
<meta charset="utf-8">
<title>Ценники</title>
<style>${raw(style)}</style>
</head>
<body>${goods.map(tag)}</body>
</html>`;
  return saveFile('Ценники_Tarvik_Cafe_Москва.html', page.text);
};
