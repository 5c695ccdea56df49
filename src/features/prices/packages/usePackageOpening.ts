import { reactive } from 'vue'
import { hasSucceeded } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { openService, type PackageService } from './packageServices'

interface OpeningCard {
  title: string
  msg: string
  /** About the deposit. */
  notice: string
  terms: string
  note: string
  switches: { name: string; type: string }[]
  /** What is opened, by the switches that are on. */
  services: Record<string, PackageService | undefined>
}

const cards: Record<string, OpeningCard | undefined> = {
  taocan: {
    title: '套餐服务',
    msg: '选择开通套餐',
    notice: '为避免套餐售出后您无法按约服务，开通通话，文字套餐需各缴纳50元保证金（关闭套餐服务保证金可退回）',
    terms: '《倾听师套餐服务条款》',
    note: '添加成长套餐需开通并开启通话套餐服务，开启通话套餐则默认开启220分钟、380分钟、760分钟语音套餐',
    switches: [
      { name: '通话套餐', type: 'th' },
      { name: '普通文字套餐', type: 'wz' },
    ],
    services: { th: 'THTC', wz: 'WZTC', thwz: 'ALLTC' },
  },
  mingli: {
    title: '命理服务',
    msg: '选择开通命理服务',
    notice: '为避免套餐售出后您无法按约服务，开通命理服务需各缴纳50元保证金(关闭命理服务保证金可退回)',
    terms: '《倾听师命理服务条款》',
    note: '开启命理服务则默认开启婚姻感情、事业咨询、财运咨询服务；开通成功后，可修改名称、简介、价格、服务时长;',
    switches: [{ name: '命理服务', type: 'thwz' }],
    services: { thwz: 'MLFW' },
  },
}

/** A listener's first step towards packages: what opening means, and what to open. */
export function usePackageOpening() {
  const { type = '' } = usePage<'pages/module_utterance/package_open'>().query
  const leaveLater = useLeaveLater()
  const card = Object.hasOwn(cards, type) ? cards[type] : undefined
  const switches = reactive((card?.switches ?? []).map((one) => ({ ...one, isOn: false })))

  const [submit, isBusy] = useOneAtATime(async () => {
    const wanted = switches.filter(({ isOn }) => isOn).map((one) => one.type)
    const service = card?.services[wanted.join('')]
    if (!service) return showToast('请开启套餐')
    const reply = await openService(service)
    if (reply !== undefined && hasSucceeded(reply)) await leaveLater(leavePage, 0)
  })

  return { card, switches, submit, isBusy }
}
