import type { PagePath } from '@/common/routes'

/** On these pages the person is in a call: nothing may lead them away. */
export const callPages: PagePath[] = [
  'pages/module_utterance/videoCall5',
  'pages/module_utterance/videoCall',
  'pages/module_utterance/roomTx',
  'pages/module_utterance/call',
  'pages/module_utterance/callh5',
  'pages/module_utterance/roomQn',
]
