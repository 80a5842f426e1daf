/** Phones send people here to buy credits, but that isn't built yet (docs/hosting.md). */
export const MoreCredits = () => null
