import { computed, reactive, ref, watch } from 'vue'
import { recordOf } from '@/api/answers'
import type { PriceCalculation } from '@/api/records/orders'
import type { Amount } from '@/api/types'
import type { ApiError } from '@/client/errors'
import { toCents } from '@/utils/money'
import { tellRefusal } from '../asking/failures'
import { useLatest } from '../asking/use-latest'

/**
 * The server's price for what is chosen now, asked whenever the question changes. While it is on its way, or when it
 * didn't come, there is none: the price on the button is the price charged. A refusal says why. An empty answer is no
 * price, nor is one without `field`, where that is named: it holds what is to be paid. Where Apple pays, the total is
 * `applePrice`: no order changes that.
 */
export function useQuote<Question>(
  question: () => Question | undefined,
  ask: (question: Question) => Promise<PriceCalculation>,
  field?: 'actual_price' | 'actual_total',
  applePrice: () => Amount | null | undefined = () => undefined,
) {
  const text = computed(() => JSON.stringify(question()))
  const latest = useLatest((asked: Question) =>
    ask(asked).catch((error: ApiError) => {
      const isUntold = error.isValidation || error.isForbidden
      if (isUntold && JSON.stringify(asked) === text.value) tellRefusal(error)
      throw error
    }),
  )
  const askedText = ref<string>()
  async function askAgain() {
    askedText.value = text.value
    if (text.value) await latest.run(question()!)
  }
  watch(text, askAgain, { immediate: true })

  const isOver = computed(() => Boolean(text.value) && text.value === askedText.value && !latest.busy)
  const price = computed(() => {
    const answer = recordOf(latest.value)
    const isPriced = !field || toCents(answer?.[field]) >= 0
    return isOver.value && !latest.failed && isPriced ? answer : undefined
  })
  return reactive({
    price,
    total: computed(() => price.value && (applePrice() ?? (field && price.value[field]))),
    /** The last answer, for details that may stay while the next is on its way. */
    last: computed(() => latest.value),
    failed: computed(() => isOver.value && !price.value),
    askAgain,
  })
}
