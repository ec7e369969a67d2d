/** Outside companies that several tables name. The clients of the deals stand with the deals. */
export const PARTY = {
  /** Supplies electronics. */
  gadgets: 'Shenzhen Vorael',
  coffee: 'Arvelo Coffee',
  toys: 'Ertegi Toys KZ',
  /** Lets the room of the fourth café. */
  landlord: 'ООО «Невская Плаза»',
  agro: 'Засечный колос',
  /** A shopping centre that rents guards and cleaners. */
  mall: 'ТРЦ «Мальва»',
  /** Builds houses, and orders for its office. */
  builder: 'ООО «СтройВерста»',
};
