import { $, A, confirmBox, html, mobileOn, toast } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { guard } from '../../engine/allow.ts';
import { xGet, xTitle } from '../../engine/lookup.ts';
import { xDelete } from '../../engine/operations/delete.ts';

/** Whether the type keeps a record from being deleted. */
export function isKept(type: string, r: Row): boolean {
  const { noDelete = false } = ENT[type]!;
  return typeof noDelete === 'function' ? noDelete(r) : noDelete;
}

export const keptMsg = (type: string): string => ENT[type]!.noDeleteMsg ?? 'Эту запись нельзя удалить';

/** Where deleted records wait. The phone has no settings for that. */
export const trashPlace = (): string => `${mobileOn() ? 'Ещё' : 'Настройки'} → Корзина`;

/** Deletes records whose deletion was confirmed, but for those that the type has come to keep meanwhile. */
export function deleteConfirmed(type: string, ids: readonly string[]): void {
  const isKeptNow = (id: string) => {
    const r = xGet(type, id);
    return !!r && isKept(type, r);
  };
  if (ids.some(isKeptNow)) toast(keptMsg(type), 'warn');
  xDelete(
    type,
    ids.filter((id) => !isKeptNow(id)),
  );
}

/**
 * Asks before records are deleted; `usual` says what that means, unless the type has something graver to say. Then the
 * person also types the id, or how many records there are.
 */
export function askDelete(type: string, ids: readonly string[], what: string, usual: string, onOk: () => void): void {
  const { hardDelete, deleteNote } = ENT[type]!;
  const many = ids.length > 1;
  const key = many ? ids.length : ids[0];
  const note = deleteNote?.(ids.map((id) => xGet(type, id)).filter((r) => r !== null));
  confirmBox({
    title: `Удалить ${what}?`,
    text: hardDelete
      ? html`${hardDelete}${many && ' Так будет с каждой записью.'} Введите <b>${key}</b>, чтобы подтвердить.
          <input class="inp" style="margin-top:12px" aria-label="Подтверждение" autocomplete="off" data-in="xDelKey" data-key="${key}">`
      : html`${usual}${note && ` ${note}`}`,
    ok: 'Удалить',
    danger: true,
    onOk,
  });
  const input = $('[data-in=xDelKey]');
  if (input) A.xDelKey?.(input);
  input?.focus();
}

/** Deletes a record after a question. */
export function xAskDelete(type: string, id: string): void {
  const d = ENT[type];
  const r = xGet(type, id);
  if (!d || !r || !guard(type, 'delete', r)) return;
  if (isKept(type, r)) {
    toast(keptMsg(type), 'warn');
    return;
  }
  const usual = `«${xTitle(type, r)}» переместится в корзину. Восстановить можно в течение 30 дней: ${trashPlace()} или кнопкой «Отменить» сразу после удаления.`;
  askDelete(type, [id], d.acc, usual, () => deleteConfirmed(type, [id]));
}

/** Lets the button delete only once the right thing is typed. */
A.xDelKey = (input: HTMLInputElement) => {
  const button = $<HTMLButtonElement>('[data-a=confirmOk]', input.closest('[role=dialog]') ?? document);
  if (button) button.disabled = input.value.trim() !== input.dataset.key;
};
