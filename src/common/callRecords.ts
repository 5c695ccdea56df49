import { type Shaped, shape } from './api/shape'

/** The other person of a call. */
export const CallPartner = shape({
  id: 'id?',
  nickname: 'text',
  headimg: 'text',
  /** 0 a user, else a listener or counsellor, who has tags. */
  identity_id: 'count',
  label_list: [{ topiclabel: 'text' }],
  label: [{ topiclabel: 'text' }],
  order_id: 'value',
})
export type CallPartner = Shaped<typeof CallPartner>

/** A call as the service gives it to one of its sides. Without a token there is none. */
export const CallRoom = shape({
  token: 'text',
  /** Names the call in every later request. */
  channelName: 'text',
  /** One's own id in the room. */
  myUid: 'value',
  /** 1 a video call. */
  type: 'count',
  callUser: CallPartner,
  /** Seconds, as those of the order. */
  order_duration: 'count',
  order_data: {
    /** 2: time runs down to the end of the order. */
    order_type: 'count',
    order_duration: 'count',
    original_order_duration: 'count',
  },
  /** Where the sound of the call is relayed to. */
  url: 'text',
})
export type CallRoom = Shaped<typeof CallRoom>

/** What a call page is opened with. */
export type CallRecord = Partial<CallRoom> & {
  userinfo?: CallPartner
  /** A call that came in: the person is heard only once they have answered, whatever the page's address says. */
  isIncoming?: boolean
}
