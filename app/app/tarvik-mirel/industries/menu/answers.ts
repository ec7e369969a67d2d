/*
 * Answers questions about the margin or cost of a single dish. The dish is the one whose name
 * `nameIn` finds in the question; where none is found, the topic gives no answer.
 */
import { addTopics } from '#assistant/answers/topics.ts';
import { isTypeHeard } from '#assistant/context/sources.ts';
import { nameIn } from '#assistant/wording/words.ts';
import { fmx, html, money } from '#kit';
import { xRows } from '#records';

// The margin of a dish, where that of the businesses isn't meant.
addTopics({
  words: 'марж себестоим',
  when: () => isTypeHeard('dish'),
  answer(question) {
    const dishes = xRows('dish');
    const name = nameIn(
      question,
      dishes.map(({ n }) => n),
    );
    // If several dishes share the name, the first one counts.
    const dish = dishes.find(({ n }) => n === name);
    return (
      dish && {
        html: html`<p>${dish.n}: маржа <b>${fmx(dish.mg)}%</b>, цена ${money(dish.price, { full: true })}, себестоимость ${money(dish.cost, { full: true })}.</p>`,
        acts: [['Техкарты', 'go:menu.tech']],
      }
    );
  },
});
