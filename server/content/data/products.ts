/** New in the mall: picture, price in yuan, and what is paid with a membership card. */
export const productRows: [picture: string, price: string, card?: string][] = [
  ['mat', '328.00', '268.00'],
  ['block', '89.00'],
  ['bottle', '129.00', '99.00'],
  ['cushion', '168.50', '138.00'],
]
