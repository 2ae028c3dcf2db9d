export interface LabelGroup {
  name: string
  values: { id: number; name: string; pay_type?: number }[]
}
