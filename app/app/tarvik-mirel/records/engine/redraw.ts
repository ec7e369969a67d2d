import { $$, mobileOn, open, phone, S } from '#kit';
import { renderView, updSide } from '#shell';

/** The records that changed since the last redraw, by type. */
export type Batch = Map<string, Set<string>>;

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

/** Brings the page up to date, and marks the record that has changed. All that one handler asks for is drawn together. */
export function xRedraw(type?: string, id?: unknown): void {
  if (!batch) {
    batch = new Map();
    // A screen that changes data while it is drawn must not keep the page from answering.
    if (drawing) setTimeout(apply);
    else queueMicrotask(apply);
  }
  if (type === undefined) return;
  const ids = batch.get(type);
  if (ids) ids.add(String(id));
  else batch.set(type, new Set([String(id)]));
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
    for (const el of $$(`[data-x="${type}"][data-id]`))
      if (ids.has(el.dataset.id!))
        el.animate([{ backgroundColor: 'color-mix(in srgb, var(--accent) 14%, var(--surface))', offset: 0 }], 900);
});
