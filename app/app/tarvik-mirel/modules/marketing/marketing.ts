/*
 * Registers the marketing module with its header and five tabs, and answers the switch that starts
 * or stops a campaign. The tabs' content comes from sibling files through late(), and two more
 * files are brought in the same way just for what they register. The switch checks the record and
 * the right to edit before anything is changed.
 */
import { btn, FN, html, late, pageHead, toast } from '#kit';
import { launch } from '#record-types/marketing/launch.ts';
import { isOver } from '#record-types/today.ts';
import { createButton, forViewers, guard, xGet, xUpdate } from '#records';
import { link, mod, refresh } from '#shell';

const { audiences } = late(() => import('./audiences.ts'));
const { campaigns } = late(() => import('./campaigns.ts'));
const { channels } = late(() => import('./channels.ts'));
const { contentPlan } = late(() => import('./content-plan.ts'));
const { creatives } = late(() => import('./creatives.ts'));
// Nothing is taken from this one by name: it puts newCampaign into A, which buttons here and in
// other tabs run.
late(() => import('./new-campaign.ts'));
late(() => import('./new-segment.ts'));

mod({
  id: 'marketing',
  name: 'Маркетинг',
  icon: 'megaphone',
  perm: 'CRM',
  catalog: ['Продажи и клиенты', 'Кампании, бюджеты, аудитории, контент-план и AI-креативы'],
  source: 'CRM и продажи',
  kw: 'реклама кампании бюджет roas',
  // The report button depends on link('bi') giving something, and the same link then becomes its
  // data.
  head: () =>
    pageHead(
      'Маркетинг',
      'Кампании, каналы и аудитории всех бизнесов. Расходы и выручка сведены по сквозной аналитике',
      html`
        ${link('bi') && btn('Отчёт', { icon: 'chart', data: link('bi') })}
        ${createButton('campaign', 'Новая кампания', { cls: 'pri', title: 'Новая кампания (N)' })}`,
    ),
  tabs: [
    ['campaigns', 'Кампании', forViewers('campaign', campaigns)],
    ['channels', 'Каналы', forViewers('campaign', channels)],
    ['audiences', 'Аудитории', audiences],
    ['calendar', 'Контент-план', contentPlan],
    ['creative', 'AI-креативы', creatives],
  ],
});

FN.campToggle = (on: boolean, { dataset: { id } }) => {
  const campaign = xGet('campaign', id);
  if (!campaign) return;
  // A switch that was flipped in vain goes back.
  if (!guard('campaign', 'edit', campaign)) return refresh();
  // A campaign that is over isn't simply set to run: launch() takes it from here, and the update
  // and message below are skipped. Switching such a campaign off still goes the ordinary way and
  // sets it to "pause".
  if (on && isOver(campaign.end)) {
    launch(campaign);
    return refresh();
  }
  xUpdate('campaign', id, { st: on ? 'run' : 'pause' });
  toast(`Кампания «${campaign.n}» ${on ? 'запущена' : 'остановлена'}`, on ? 'ok' : 'info');
};
