interface Address {
  full_address?: string | null
  address?: string | null
}

/** Compared as plain text, whatever signs it holds. */
export const withoutEnding = (text: string, ending: string) =>
  ending && text.endsWith(ending) ? text.slice(0, -ending.length) : text

/** A saved address as a form shows it: `full_address` is the region alone. */
export function splitAddress<Saved extends Address>(saved: Saved): Saved {
  if (!saved.address || !saved.full_address) return { ...saved }
  return { ...saved, full_address: withoutEnding(saved.full_address, ` ${saved.address}`) }
}

/** A form's address as it is saved: `full_address` is the region, a blank and the detail. */
export const joinAddress = <Form extends Address>(form: Form): Form => ({
  ...form,
  full_address: `${form.full_address ?? ''} ${form.address ?? ''}`,
})
