import { REQ_HEAD, rqDept } from '#data';
import { html } from '#kit';
import { deskGuess, type Guess } from '#modules/desk/guess.ts';
import { createButton } from '#records';
import { isHeard } from '../../context/sources.ts';
import { finder } from '../../wording/words.ts';
import type { Answer, Topic } from '../topics.ts';

const BROKEN = String.raw`сломал сломан разби завис не\sработа не\sпечата не\sвключа нет\sинтернет`;
const isBroken = finder(BROKEN);

/** What breaks, and whose work that is. */
const FAULTS: [isMeant: (question: string) => boolean, guess: Guess][] = [
  [
    finder('принтер сканер терминал компьютер ноутбук монитор мышь клавиатур интернет вайфай wi-fi почт'),
    { dept: 'IT', cat: 'Поломка' },
  ],
  [finder('лифт окно. двер розетк ламп кран. замок.'), { dept: 'АХО', cat: 'Ремонт' }],
  [finder('стул. стол. кресл шкаф тумб'), { dept: 'АХО', cat: 'Мебель' }],
];

const isRide = /(?<!\p{L})машин[ауы](?!\p{L})/iu;
const isPass = finder('пропуск');

/** What people ask for in words that the departments' own form doesn't know. */
const WISHES: typeof FAULTS = [
  [finder('канцеляр картридж вода. воды. воду.'), { dept: 'АХО', cat: 'Канцтовары и хозтовары' }],
  [finder(String.raw`о\sдоходах`), { dept: 'Бухгалтерия', cat: 'Справка о доходах' }],
  [(question) => isRide.test(question) && isPass(question), { dept: 'Охрана', cat: 'Пропуск на автомобиль' }],
  [(question) => isRide.test(question), { dept: 'Логистика', cat: 'Транспорт на мероприятие' }],
];

/** The department that can help, and with what. */
function helpFor(question: string): Guess | null | undefined {
  const guessBy = (all: typeof FAULTS) => all.find(([isMeant]) => isMeant(question))?.[1];
  return guessBy(isBroken(question) ? FAULTS : WISHES) ?? deskGuess(question) ?? guessBy(FAULTS);
}

const isQuestion = finder('кому к\\sкому куда кто как. где. что.', true);

/** Whom to turn to with what is broken or wanted, if any department is for that. */
export function helpAnswer(question: string): Answer | undefined {
  const guess = isHeard('desk') && helpFor(question);
  if (!guess) return;
  const { dept, cat } = guess;
  // What has been said is the subject already, unless it asks whom to turn to.
  const t = isQuestion(question) ? '' : question;
  return {
    html: html`<p>С этим поможет «${rqDept(dept)[1]}»${REQ_HEAD[dept] && `, отвечает ${REQ_HEAD[dept]}`}. Отправьте заявку «${cat}»:</p>
      ${createButton('req', 'Создать заявку', { cls: 'sm pri', a: 'deskNew', data: { d: dept, c: cat, t } })}`,
    acts: [['Все заявки', 'go:desk']],
  };
}

export const aboutHelp: Topic = {
  words: String.raw`${BROKEN} забыл\sпароль пожалов обратиться поможет провер\S+\sдоговор починить починит капает протек справк нужен. нужна. закажи.`,
  unless: 'товар склад поставщик сервер сайт сценари интеграц грузчик',
  module: 'desk',
  ofOne: true,
  answer: helpAnswer,
};
