import { $$, mobileOn, open, phone, S } from '#kit';
import { renderView, updSide } from '#shell';

/** The types that changed since the last redraw, and which of their records; null stands for any of them. */
export type Batch = Map<string, Set<string> | null>;

let batch: Batch | null = null;
let drawing = false;

function apply(): void {
  const changed = batch!;
  batch = null;
  drawing = true;
  try {
    xApply(changed);
  } finally {
    drawing = false;
  }
}

/** Reports a change of a type, or of one record of it. All that one handler changes is redrawn together. */
export function xChanged(type: string, id?: unknown): void {
  if (!batch) {
    batch = new Map();
    // A screen that changes data while it is drawn must not keep the page from answering.
    if (drawing) setTimeout(apply);
    else queueMicrotask(apply);
  }
  const ids = batch.has(type) ? batch.get(type) : new Set<string>();
  if (id === undefined) batch.set(type, null);
  else if (ids) batch.set(type, ids.add(String(id)));
}

/** Brings the page up to date with changed data. */
export const xApply = open((changed: Batch): void => {
  if (!S.logged) return;
  if (mobileOn()) {
    phone.now?.mRender();
    return;
  }
  renderView(true);
  updSide();
  for (const [type, ids] of changed)
    for (const el of ids ? $$(`[data-x="${type}"][data-id]`) : [])
      if (ids?.has(el.dataset.id!))
        el.animate([{ backgroundColor: 'color-mix(in srgb, var(--accent) 14%, var(--surface))', offset: 0 }], 900);
});
