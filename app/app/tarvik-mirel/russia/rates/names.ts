// What questions about norms name: the word that the norms have for it, and those that people use.

export const RUSSIAN = {
  ндс: 'ндс.',
  ндфл: 'ндфл. подоходн',
  взнос: String.raw`взнос травматизм (?:пенсионн|социальн)\S*\sотчислен предельн\S*\sбаз`,
  мрот: String.raw`мрот. миним\S*\s(?:зарплат|оклад) минималк`,
};

export const KAZAKH = {
  ипн: 'ипн.',
  опв: 'опвр?.',
  осмс: 'осмс. восмс. оосмс.',
  кпн: 'кпн.',
  мрп: 'мрп.',
  мзп: 'мзп.',
};

/** These only narrow a question about taxes: by themselves they ask for something else. */
export const NARROWING = {
  прибыл: 'прибыл',
  'малый бизнес': String.raw`мсп мал\S+\sбизнес`,
};

export const wordsFor = (names: Record<string, string>): string => Object.values(names).join(' ');
