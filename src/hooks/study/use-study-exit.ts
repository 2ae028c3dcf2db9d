import { reactive } from 'vue'
import { leaveState, type Progress } from '@/components/players/leave-question'
import { backOrHome, onBackPress } from '@/shell'
import type { Study } from './use-study'

type Leavable = Pick<Study, 'hold' | 'progress' | 'keep' | 'settle'>

interface ExitOptions {
  /** Whether a step back has to be asked about. */
  guards: () => boolean
  pause: () => void
  /** The server has refused to open the next lesson. */
  isNextLocked?: () => boolean
  /** The member then chose to practise on. */
  onContinue?: () => void
  onExit?: () => void
}

/** Asks before a member leaves a study, and does what they answer. `StudyExit` draws it. */
export function useStudyExit(study: Leavable, options: ExitOptions) {
  let isLeaving = false

  const exit = reactive({
    isAsking: false,
    /** As it stood when the question was asked: the buttons keep their meaning under the finger. */
    progress: {} as Progress,

    showStudyModal() {
      study.hold()
      options.pause()
      exit.progress = { ...study.progress(), isNextlock: options.isNextLocked?.() }
      exit.isAsking = true
    },

    answer(button: 'close' | 'confirm') {
      if (!exit.isAsking) return
      exit.isAsking = false
      const actions = {
        locked: { close: exit.leave, confirm: options.onContinue },
        finished: { close: undefined, confirm: exit.leave },
        tooShort: { close: exit.leave, confirm: undefined },
        stash: { close: () => leaveAfter(study.settle), confirm: () => leaveAfter(study.keep) },
      }
      actions[leaveState(exit.progress)][button]?.()
    },

    /** Without a question. */
    leave(): void {
      if (isLeaving) return
      isLeaving = true
      options.onExit?.()
      void backOrHome()
    },
  })

  function leaveAfter(decide: () => void) {
    decide()
    exit.leave()
  }

  onBackPress(() => {
    if (isLeaving || !options.guards()) return false
    exit.showStudyModal()
    return true
  })

  return exit
}

export type ExitQuestion = ReturnType<typeof useStudyExit>
