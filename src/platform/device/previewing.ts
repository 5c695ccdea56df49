import { ref } from 'vue'

/** How many previews of pictures are open. A new one opens before the old one has ended. */
export const previews = ref(0)
