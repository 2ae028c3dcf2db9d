import { openApp } from '@/start-up/open-app'

// Never awaited here: the code of the pages waits until this module has run.
void openApp()
