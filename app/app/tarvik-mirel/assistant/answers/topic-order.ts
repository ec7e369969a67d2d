import { aboutAbsences } from './departments/absences.ts';
import { aboutArrivals, aboutOrdersOnTheWay } from './departments/arrivals.ts';
import { aboutDeals } from './departments/deals.ts';
import { aboutMarketing } from './departments/marketing.ts';
import { aboutPhones } from './departments/posts.ts';
import { aboutProjects } from './departments/projects.ts';
import { aboutReturns } from './departments/returns.ts';
import { aboutStaff } from './departments/staff.ts';
import { aboutAmounts, aboutStock } from './departments/stock.ts';
import { aboutSupport } from './departments/support.ts';
import { aboutTasks } from './departments/tasks.ts';
import { aboutBookkeeping } from './finance/bookkeeping.ts';
import { aboutBudgets } from './finance/budgets.ts';
import { aboutDebts } from './finance/debts.ts';
import { aboutSigning } from './finance/documents.ts';
import { aboutInvoices } from './finance/invoices.ts';
import { aboutMoney } from './finance/money.ts';
import { aboutPayables } from './finance/payables.ts';
import { aboutProfit } from './finance/profit.ts';
import { aboutTaxes } from './finance/taxes.ts';
import { aboutTrading } from './finance/trading.ts';
import { aboutBusinesses, aboutSeveral } from './holding/businesses.ts';
import { aboutDay } from './holding/day.ts';
import { aboutFigures } from './holding/figures.ts';
import { aboutMargin } from './holding/margin.ts';
import { aboutRevenue } from './holding/revenue.ts';
import { aboutRisks } from './holding/risks.ts';
import { aboutAbilities } from './mirel/abilities.ts';
import { aboutAgents } from './mirel/agents.ts';
import { aboutGreeting } from './mirel/greeting.ts';
import { aboutProposals } from './mirel/proposals.ts';
import { aboutSecrets } from './mirel/secrets.ts';
import { aboutContracts } from './office/contracts.ts';
import { aboutEquipment } from './office/equipment.ts';
import { aboutHelp } from './office/help.ts';
import { aboutLearning } from './office/learning.ts';
import { aboutNews } from './office/news.ts';
import { aboutRequests } from './office/requests.ts';
import { aboutMeetings, aboutRooms } from './office/rooms.ts';
import { aboutUpkeep } from './office/upkeep.ts';
import { aboutDeliveries } from './operations/deliveries.ts';
import { aboutFleet } from './operations/fleet.ts';
import { aboutGuard } from './operations/guard.ts';
import { aboutPurchases } from './operations/purchases.ts';
import { aboutStaffing } from './operations/staffing.ts';
import { aboutWarehouse } from './operations/warehouse.ts';
import { aboutApps } from './technology/apps.ts';
import { aboutAutomation } from './technology/automation.ts';
import { aboutIntegrations } from './technology/integrations.ts';
import { aboutSecurity } from './technology/security.ts';
import { aboutServers } from './technology/servers.ts';
import { aboutSettings } from './technology/settings.ts';
import { aboutSites } from './technology/sites.ts';
import { addGeneralTopics } from './topics.ts';

// The first that fits a question answers it. So money and the day, which many questions touch, come late.
addGeneralTopics(
  ...[
    aboutSeveral,
    aboutFigures,
    aboutProposals,
    aboutSecrets,
    aboutAgents,
    aboutNews,
    aboutPurchases,
    aboutRequests,
    aboutHelp,
    aboutReturns,
    aboutSupport,
    aboutTasks,
    aboutProjects,
    aboutBudgets,
    aboutMarketing,
    aboutEquipment,
    aboutIntegrations,
    aboutDeliveries,
    aboutBookkeeping,
    aboutContracts,
    aboutUpkeep,
    aboutWarehouse,
    aboutLearning,
    aboutStaffing,
    aboutRooms,
    aboutMeetings,
    aboutFleet,
    aboutGuard,
    aboutArrivals,
    aboutOrdersOnTheWay,
    aboutStock,
    aboutAbsences,
    aboutStaff,
    aboutBusinesses,
    aboutTrading,
    aboutServers,
    aboutSites,
    aboutSettings,
    aboutSecurity,
    aboutAutomation,
    aboutApps,
    aboutRisks,
    aboutMargin,
    aboutTaxes,
    aboutSigning,
    aboutProfit,
    aboutPayables,
    aboutDebts,
    aboutDeals,
    aboutInvoices,
    aboutMoney,
    aboutRevenue,
    aboutDay,
    aboutAmounts,
    aboutPhones,
    aboutAbilities,
    aboutGreeting,
  ].flat(),
);
