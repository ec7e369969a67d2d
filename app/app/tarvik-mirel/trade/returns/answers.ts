import { addTopics } from '#assistant/answers/topics.ts';
import { RETC_ST } from '#data';
import { xRows } from '#records';
import { underWay } from '../papers.ts';

// Who asks for returns as such is told of the orders.
addTopics({
  words: 'возврат вернул',
  also: 'клиент покупател',
  unless: 'долг деньг',
  module: 'trade',
  type: 'retc',
  answer: () =>
    underWay(
      'retc',
      xRows('retc').filter(({ st }) => st !== 'refunded' && st !== 'rej'),
      RETC_ST,
    ),
});
