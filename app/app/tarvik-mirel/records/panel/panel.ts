/*
 * Opens the record panel and keeps it up to date. Opening checks the type, the record and the
 * right to view it, then hands the panel's state to show(), which draws it for the first time.
 * Each later drawing reads the record anew from that state, so it also notices when the record is
 * gone or may no longer be seen, and closes the panel.
 */
import { closeDrawer, drawCharts, html, mobileOn, openDrawer, patch, phone, toast } from '#kit';
import { ENT, gw } from '../descriptor/registry.ts';
import { guard } from '../engine/allow.ts';
import { idOf, xGet, xTitle } from '../engine/lookup.ts';
import { xOpen } from '../engine/open-record.ts';
import { xRecent } from '../engine/recent.ts';
import { xApply } from '../engine/redraw.ts';
import { can } from '../engine/rights.ts';
import { stopEditing } from './activity/comment.ts';
import { footHTML } from './foot.ts';
import { headHTML } from './head.ts';
import { goToRow, mark, neighbours } from './navigation.ts';
import { type Shown, show, shown } from './shown.ts';
import { tabStrip, tabsOf } from './tabs.ts';

xOpen.wrap(() => (type, id, { tab = 'ov' } = {}) => {
  const d = ENT[type];
  if (!d || d.inner) return;
  const r = xGet(type, id);
  if (!r) return toast(`${d.one} не ${gw(d, 'найден', 'найдена', 'найдено')}: возможно, запись удалена`, 'warn');
  if (!guard(type, 'view', r)) return;
  const key = idOf(type, r);
  xRecent(type, key);
  if (mobileOn()) return phone.now?.openRecord(type, key, tab);
  stopEditing();
  // An open panel keeps its drawer, and only its content changes.
  const drawer = shown()?.drawer ?? openDrawer({ title: xTitle(type, r), wide: true });
  show({ t: type, id: key, tab, af: 'all', drawer, draw });
});

function draw(this: Shown): void {
  const { t: type, id, drawer } = this;
  const r = xGet(type, id);
  if (!r || !can(type, 'view', r)) {
    // Only a deletion leads to the neighbour's row, not a lost right to view.
    if (!r && this.heir) goToRow(this, this.heir);
    closeDrawer();
    return;
  }
  const tabs = tabsOf(this, r);
  // The chosen tab may be missing here, as 'rel' is without related records. The first one is
  // shown instead, while `this.tab` keeps the choice for the next record.
  const tab = tabs.find((one) => one.id === this.tab) ?? tabs[0];
  const way = neighbours(this);
  // Chosen while the record still has a place in the list; after its deletion there would be none
  // to count from.
  this.heir = way.after ?? way.before;
  drawer.ariaLabel = xTitle(type, r);
  patch(
    drawer,
    html`${headHTML(this, r, way)}${tabStrip(tabs, tab.id, way.place)}<div class="body screen" role="tabpanel" id="record-pane" aria-label="${tab.l}" data-id="${type}:${id}:${tab.id}">${tab.pane()}</div>${footHTML(type, r)}`,
  );
  drawCharts(drawer);
  mark(this);
}

xApply.wrap((inner) => (changed) => {
  inner(changed);
  shown()?.draw();
});
