/*
 * Shows the user's own profile and sign-in settings. Profile fields are saved together by the
 * page's save button, while the switches take effect at once. The second factor belongs to the
 * user's record, Face ID to the store.
 */
import { ME } from '#data';
import { av, btn, FN, field, html, inp, type Markup, open, panel, says, setting, store, sw, toast } from '#kit';
import { xUpdate } from '#records';
import { pictureField } from './pictures.ts';

/**
 * Used within aboutMe and exported, so the photo field can also stand elsewhere.
 */
export const photoField = (): Markup => pictureField(av(ME.name, 72), 'photoSet', 'Загрузить фото');

/** Who the user is. */
export const aboutMe = open(
  (): Markup => html`<div class="stack" data-save="saveProfile">
  ${photoField()}
  <div class="cards">
    ${field('Имя и фамилия', inp('name', '', ME.name))}
    ${field('Должность', inp('role', '', ME.role))}
    ${field('Почта', inp('email', '', ME.email, 'email'))}
    ${field('Телефон', inp('phone', '', ME.ph, 'tel'))}
  </div>
  <div>${btn('Сохранить', { cls: 'pri', a: 'xPageSave' })}</div>
</div>`,
);

/**
 * Face ID counts as on until something else has been stored, because true is the fallback.
 */
const signIn = (): Markup[] => [
  setting('Двухфакторная защита', '', sw(!!ME.tfa, 'sw', { fn: 'ownTfa' }, 'Двухфакторная защита')),
  setting('Вход по Face ID', '', sw(store.get('faceId', true), 'sw', { fn: 'faceId' }, 'Вход по Face ID')),
  setting(
    'Пароль',
    'Изменён 40 дней назад',
    btn('Сменить', { data: says('Ссылка для смены пароля отправлена на почту', 'info') }),
  ),
];

export const profile = (): Markup => html`<div class="grid">
  ${panel('Профиль', aboutMe(), { cls: 'c8' })}
  ${panel('Вход и защита', signIn(), { cls: 'c4 short' })}
</div>`;

/** Turns the user's second factor on or off. */
export const setOwnTfa = open((tfa: boolean): void => {
  // The change goes through xUpdate and touches tfa alone, on the record of the present user.
  xUpdate('user', ME.id, { tfa });
});

FN.ownTfa = (tfa: boolean) => {
  setOwnTfa(tfa);
  if (tfa) toast('2FA включена');
  else toast('2FA выключена — так небезопасно', 'warn');
};

FN.faceId = (on: boolean) => store.set('faceId', on);
