import { A, confirmBox, fmx, html } from '#kit';
import { can, xEnterAll } from '#records';
import { expiredStock } from './stock.ts';

/** Writes off all that has expired. */
A.phWoff = () => {
  const batches = expiredStock().filter((r) => can('batch', 'edit', r));
  if (!batches.length) return;
  confirmBox({
    title: 'Списать просроченные партии?',
    text: html`${batches.map(({ n, ser, q }) => html`${n}, серия ${ser}: ${fmx(q)} уп.<br>`)}<br>Будет создан акт списания, коды выведены из оборота с причиной «уничтожение».`,
    ok: 'Списать',
    danger: true,
    onOk: () =>
      xEnterAll(
        'batch',
        'q',
        batches.map(({ id }) => [id, { q: 0 }]),
        () => 'Акт списания создан, коды выведены из оборота',
      ),
  });
};
