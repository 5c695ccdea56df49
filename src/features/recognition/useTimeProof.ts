import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { TimeRanges } from '@/common/tools/times'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { toStatus } from '@/features/payment/orderStatus'
import { usePoster } from '@/features/posters/usePoster'
import { saveToAlbum } from '@/platform/device/pictures'
import { showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'
import { drawProof, Proof, TITLE } from './proof'
import { FeeOrder, useFee } from './useFee'

export const ProofOffer = shape({
  is_order: 'number',
  /** On the button. */
  tip: 'text?',
  /** A picture of a sample. */
  template: 'text?',
  product: { price: 'value' },
  /** `is_order` is the order's number here. */
  order_data: { is_order: 'text?', teacher: Proof },
})

const BOUGHT = 2
const SAVED = 3
const Download = { Failed: 1, Saved: 2 } as const

/** A proof is bought, drawn on the phone and saved there. Whatever goes wrong on the way can be tried again for free. */
export function useTimeProof() {
  const offer = shallowRef<Shaped<typeof ProofOffer>>({})
  const date = ref('')
  onShow(() => {
    date.value = TimeRanges(Date.now())
  })

  const fee = useFee({
    name: 'time proof',
    price: () => offer.value.product?.price,
    createOrder: () => api.GETPROOFCREATE({}, FeeOrder),
    async read() {
      const reply = await api.GETPROOFGETCONFIG({}, ProofOffer)
      if (reply?.data) offer.value = reply.data
      return reply?.data
    },
    async readStatus() {
      const reply = await api.GETPROOFGETCONFIG({}, ProofOffer)
      return toStatus(reply, ({ is_order }) => is_order === BOUGHT || is_order === SAVED)
    },
    goOn: () => download(),
  })

  const proof = computed(() => offer.value.order_data?.teacher ?? {})
  const { make } = usePoster({
    note: '时长证明绘制中',
    failure: '时长证明绘制失败，请稍后重试',
    draw: () => drawProof(proof.value, date.value),
  })

  const [download, isDrawing] = useOneAtATime(async () => {
    if (!proof.value.id_number) return showToast('身份证号不能为空，请完善后重新下载')
    if (!proof.value.name) return showToast('名字不能为空，请完善后重新下载')
    const address = await make()
    if (!address) return
    const file = await fetch(address).catch(() => undefined)
    const isSaved = file?.ok && (await saveToPhone(await file.blob()))
    // A file that came and could not be saved is tried again.
    if (!file || (file.ok && !isSaved)) return showToast('操作失败')
    const order_id = offer.value.order_data?.is_order ?? ''
    const reply = await api.GETPROOFUPDATE({ order_id, is_download: isSaved ? Download.Saved : Download.Failed })
    if (reply === false) return
    await fee.load()
    showToast(isSaved ? '证明保存成功' : '操作失败')
  })

  async function saveToPhone(content: Blob) {
    const address = URL.createObjectURL(content)
    try {
      return await saveToAlbum(address, `${TITLE}.jpg`)
    } finally {
      URL.revokeObjectURL(address)
    }
  }

  return reactive({
    ...{ fee, offer, proof, date, isDrawing },
    isSaved: computed(() => offer.value.is_order === SAVED),
    act() {
      if (offer.value.is_order === SAVED) showToast(offer.value.tip ?? '')
      else if (offer.value.is_order === BOUGHT) return download()
      else fee.isShown = true
    },
  })
}
