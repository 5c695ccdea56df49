/*
 * Keeps the recordings with which listeners introduce themselves: listing, adding, choosing and
 * deleting them. Two places belong together: `voices` of a person holds the recordings, and
 * `listener.voice` names the present one by its `src`, not by its id. So whatever removes a
 * recording has to look after `listener.voice` too. `addVoice` is the one way in, for uploads and
 * for the cast, and it checks nothing itself.
 */
import { nextId } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface Person {
    /** Recordings with which a listener introduces themselves, the latest first. The card has the one of `listener.voice`. */
    voices?: Voice[]
  }
}

interface Voice {
  id: number
  src: string
  seconds: number
  at: number
}

const SHORTEST_S = 15
const LONGEST_S = 60
const FIRST_ID = 901
/** A sound that nobody has recorded is a tone. */
const TONE_S = 3

export const voices: Subject = {
  paths: {
    'teacher/Voice/getInfo': signedIn(({ me }) => {
      const own = me.voices ?? []
      // Names are counted from the end: of three recordings the latest is number 3. They shift
      // when one is deleted, while the ids stay.
      return done({
        list: own.map(({ id, src, seconds, at }, place) => ({
          ...{ id, src, img: me.headimg, name: `声音签名${own.length - place}` },
          ...{ time: writeTime(at), vtime: seconds },
        })),
        voice_id: own.find(({ src }) => src === me.listener?.voice)?.id ?? 0,
      })
    }),
    'teacher/Voice/addVoice': signedIn(({ fields, isKept, me, world }) => {
      const src = String(fields.src ?? '')
      // The app sends milliseconds: 15000 becomes 15.
      const seconds = Number(fields.time) / 1000
      if (!me.listener) return refuse('成为倾听师后才能录制声音签名')
      if (!isKept(src)) return refuse('声音没有上传成功，请重新上传')
      // Both limits are allowed. Put as a negation, it also refuses a time that is not a number.
      if (!(seconds >= SHORTEST_S && seconds <= LONGEST_S)) return refuse('声音签名时间不能小于15秒或大于60秒哦')
      addVoice(world, me, { src, seconds })
      // Only the first recording becomes the present one by itself; later ones have to be chosen
      // with `switchVoice`.
      me.listener.voice ||= src
      return done({}, '上传成功')
    }),
    'teacher/Voice/switchVoice': signedIn(({ fields, me }) => {
      // Searched among one's own only, so nobody can take the voice of somebody else.
      const voice = me.voices?.find(({ src }) => src === fields.src)
      if (!voice || !me.listener) return refuse('声音签名不存在或已删除')
      me.listener.voice = voice.src
      return done({}, '设置成功')
    }),
    'teacher/Voice/batch_delete': signedIn(({ fields, me }) => {
      // Several ids come as one text, like `901,903`, and are therefore compared as text.
      const ids = String(fields.id ?? '').split(',')
      me.voices = me.voices?.filter(({ id }) => !ids.includes(String(id)))
      // When the present one is gone, none takes its place until the listener chooses or records
      // another.
      if (me.listener && !me.voices?.some(({ src }) => src === me.listener?.voice)) me.listener.voice = ''
      return done({}, '删除成功')
    }),
  },
  cast(world) {
    for (const person of Object.values(world.people)) {
      const src = person.listener?.voice
      if (src) addVoice(world, person, { src, seconds: TONE_S }, 40)
    }
    // Older before newer, since `addVoice` puts each one in front: 40, 16 and 3 days ago end up
    // with the latest first.
    addVoice(world, world.people[27], { src: '/uploads/voice/27-morning.mp3', seconds: TONE_S }, 16)
    addVoice(world, world.people[27], { src: '/uploads/voice/27-night.mp3', seconds: TONE_S }, 3)
  },
}

function addVoice(world: World, person: Person, made: Pick<Voice, 'src' | 'seconds'>, daysAgo = 0) {
  // Ids are unique among all people, not just within one person's list.
  const all = Object.values(world.people).flatMap(({ voices = [] }) => voices)
  const id = nextId(
    all.map((voice) => voice.id),
    FIRST_ID,
  )
  person.voices = [{ id, ...made, at: nowInSeconds() - daysAgo * DAY_S }, ...(person.voices ?? [])]
}

/** How long somebody's present voice lasts. */
export const voiceSeconds = ({ listener, voices = [] }: Person) =>
  voices.find(({ src }) => src === listener?.voice)?.seconds ?? 0
