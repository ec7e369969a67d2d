import { addTopics } from '#assistant/answers/topics.ts';
import { underWay } from '../under-way.ts';

// Who asks for returns as such is told of the orders.
addTopics({
  words: 'возврат вернул',
  also: 'клиент покупател проверк',
  unless: 'долг деньг',
  module: 'trade',
  type: 'retc',
  answer: () => underWay('retc', ['refunded', 'rej']),
});
