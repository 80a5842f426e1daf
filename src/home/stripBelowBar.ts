type Home = {isEditing?: boolean; showsTutorial?: boolean; hasSearch: boolean; showsBanner: boolean}

/** Selects the element between the bar and the tiles. There is room for only one. */
export function stripBelowBar({isEditing, showsTutorial, hasSearch, showsBanner}: Home) {
  if (isEditing) return 'customize'
  if (showsTutorial) return 'tutorial'
  return hasSearch && !showsBanner ? 'search' : null
}
