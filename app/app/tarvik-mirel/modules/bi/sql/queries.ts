/** The tables that a query can read. */
export const TABLES = ['sales', 'orders', 'order_items', 'customers', 'products', 'warehouses', 'payments', 'tickets'];

/** What the field opens with. */
export const SQL_DEF = `SELECT
  date_trunc('month', created_at) AS month,
  business,
  sum(amount) AS revenue,
  count(*) AS orders
FROM sales
WHERE created_at >= date_trunc('month', now()) - interval '6 month'
  AND created_at < date_trunc('month', now())
GROUP BY month, business
ORDER BY month, revenue DESC;`;

/** What the assistant writes. */
export const SQL_AI = `-- Топ-10 товаров по марже за 30 дней
SELECT
  p.sku,
  p.name,
  sum(i.quantity * (i.price - p.cost)) AS margin
FROM order_items i
JOIN products p ON p.id = i.product_id
WHERE i.created_at >= now() - interval '30 day'
GROUP BY p.sku, p.name
ORDER BY margin DESC
LIMIT 10;`;

/** Saved queries by name. */
export const SAVED: Record<string, string> = {
  'Выручка по месяцам и бизнесам': SQL_DEF,

  'Топ-50 SKU по марже': `SELECT
  p.sku,
  sum(i.quantity * i.price) AS revenue,
  sum(i.quantity * (i.price - p.cost)) AS margin
FROM order_items i
JOIN products p ON p.id = i.product_id
GROUP BY p.sku
ORDER BY margin DESC
LIMIT 50;`,

  'Когорты удержания': `-- Сколько покупателей возвращается, по месяцу первого заказа
WITH first_orders AS (
  SELECT customer_id, date_trunc('month', min(created_at)) AS cohort
  FROM orders
  GROUP BY customer_id
)
SELECT
  f.cohort,
  date_trunc('month', o.created_at) AS month,
  count(DISTINCT o.customer_id) AS customers
FROM orders o
JOIN first_orders f ON f.customer_id = o.customer_id
GROUP BY f.cohort, month
ORDER BY f.cohort, month;`,

  'Возвраты по причинам': `SELECT
  t.reason,
  count(DISTINCT t.id) AS returns,
  sum(p.amount) AS refunded
FROM tickets t
JOIN payments p ON p.ticket_id = t.id
WHERE p.type = 'refund'
GROUP BY t.reason
ORDER BY returns DESC;`,

  'Нагрузка на склады по часам': `SELECT
  w.name AS warehouse,
  extract(hour FROM o.created_at) AS hour,
  count(*) AS orders
FROM orders o
JOIN warehouses w ON w.id = o.warehouse_id
WHERE o.created_at >= now() - interval '7 day'
GROUP BY warehouse, hour
ORDER BY warehouse, hour;`,
};
