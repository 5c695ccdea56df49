import { done, refuse, type Subject } from '../engine/subject'
import { categories, type Track } from './tracks'

declare module '../engine/world' {
  interface World {
    /** Plays of each sleep sound since the world began. */
    plays: Record<number, number>
  }
}

/** Sounds to fall asleep to; anybody can listen. */
export const sleep: Subject = {
  paths: {
    'index/AudioLink/getAudiOne': () => done({ Classification: categories.map(({ id, name }) => ({ id, name })) }),
    'index/AudioLink/getPageList': ({ fields, world }) => {
      const tracks = categories.find(({ id }) => id === Number(fields.cid))?.tracks ?? []
      const length = Number(fields.show) || 10
      const start = Number(fields.page) * length
      return done({
        list: tracks
          .slice(start, start + length)
          .map((track) => ({ ...track, img: cover(track), reading: plays(track) })),
        count: tracks.length,
      })
      function plays({ id, reading }: Track) {
        return reading + (world.plays[id] ?? 0)
      }
    },
    'index/AudioLink/getAudioDetail': ({ fields }) => {
      const track = find(fields.id)
      if (!track) return refuse('音频已下架')
      const { title, author, id } = track
      return done({ title, author, picture: cover(track), link: `/uploads/audio/${id}.mp3` })
    },
    'index/AudioLink/updateReading': ({ fields, world }) => {
      const track = find(fields.id)
      if (track) world.plays[track.id] = (world.plays[track.id] ?? 0) + 1
      return done()
    },
  },
  tables: () => ({ plays: {} }),
}

const find = (id: unknown) => categories.flatMap(({ tracks }) => tracks).find((track) => track.id === Number(id))
const cover = ({ id }: Track) => `/uploads/audio/${id}.png`
