/*
 * Holds the checks for company, tax and account numbers and for contact details against tables of
 * accepted and refused texts. The messages about accounts and the generated numbers then go
 * through the same checks, so a check and its generator have to change together.
 */
import { expect, test } from 'vitest';
import { binOk, emailOk, ibanOk, kppOk, mkBin, mkIban, ogrnOk, rsErr, urlOk } from '#records';

test('identifiers of companies and people, and ways to contact them', () => {
  // Several refused texts differ from an accepted one in the last digit alone, as 7707083894 does
  // from 7707083893. A check of length and characters would let them pass.
  const cases: [check: (text: string) => boolean, right: string[], wrong: string[]][] = [
    [binOk, ['7707083893', '77 0708-3893', '500100732259'], ['7707083894', '500100732258', '770708389', '']],
    [ogrnOk, ['1027700132195', '304500116000157'], ['1027700132196', '304500116000158', '10277001321']],
    [kppOk, ['773601001', '7736AB001'], ['77360100', '773601001 1', '7736ab001']],
    [
      ibanOk,
      ['40702 810 4 3800 0123456', 'KZ86 125K ZT50 0410 0100'],
      ['KZ86 125K ZT50 0410 0101', '4070281043800012345'],
    ],
    [emailOk, [' i@tarvik.ru ', 'a.b@c.d.ru'], ['i@tarvik', 'i@tarvik.r', 'i m@tarvik.ru', 'i@@tarvik.ru']],
    [urlOk, ['tarvik.ru', 'HTTPS://дом.рф:8080/a?b', 'a-b.c.ru/'], ['tarvik', 'ftp://tarvik.ru', 'tarvik.ru/а б']],
  ];
  for (const [check, right, wrong] of cases) {
    for (const text of right) expect(check(text), text).toBe(true);
    for (const text of wrong) expect(check(text), text).toBe(false);
  }
});

test('what is wrong with an account is said in the order in which a person can mend it', () => {
  const cases: [account: string, bik: string, says: string][] = [
    ['', '', ''],
    ['40702 810 4 3800 0123456', '', ''],
    ['KZ86 125K ZT50 0410 0100', '', ''],
    ['KZ86 125K ZT50 0410 0101', '', 'IBAN не сходится'],
    ['40702-810-х', '', 'только цифры'],
    ['40702 810 4', '', '20 цифр, сейчас 9'],
    ['30101 810 4 0000 0000225', '', 'начинается с 30101'],
    ['40702 810 4 3800 0123456', '044525225', 'не сходится с БИК 044525225'],
  ];
  // Every string contains the empty one, so a case without a message needs the exact comparison.
  for (const [account, bik, says] of cases)
    if (says) expect(rsErr(account, bik)).toContain(says);
    else expect(rsErr(account, bik)).toBe('');
});

test('invented numbers pass the checks of real ones, and are the same every time', () => {
  for (let seed = 0; seed < 200; seed++) {
    expect(binOk(mkBin(seed)) && binOk(mkBin(seed, 12)), `ИНН ${seed}`).toBe(true);
    expect(rsErr(mkIban(seed), '044525225')).toBe('');
  }
  // The same seed is used in separate calls, so a generator that drew on the clock or on chance
  // would fail here.
  expect([mkBin(5), mkIban(5)]).toEqual([mkBin(5), mkIban(5)]);
});
