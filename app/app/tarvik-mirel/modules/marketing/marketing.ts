import { btn, FN, html, pageHead, toast } from '#kit';
import { createButton, forViewers, guard, xGet, xUpdate } from '#records';
import { link, mod, refresh } from '#shell';
import { audiences } from './audiences.ts';
import { campaigns } from './campaigns.ts';
import { channels } from './channels.ts';
import { contentPlan } from './content-plan.ts';
import { creatives } from './creatives.ts';
import './new-campaign.ts';
import './new-segment.ts';

mod({
  id: 'marketing',
  name: 'Маркетинг',
  icon: 'megaphone',
  kw: 'реклама кампании бюджет roas',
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
  xUpdate('campaign', id, { st: on ? 'run' : 'pause' });
  toast(`Кампания «${campaign.n}» ${on ? 'запущена' : 'остановлена'}`, on ? 'ok' : 'info');
};
