type Home = {isEditing?: boolean; hasTutorial?: boolean; hasSearch: boolean; hasBanner: boolean}

/** Selects the element between the bar and the tiles. There is room for only one. */
export function homeStripKind({isEditing, hasTutorial, hasSearch, hasBanner}: Home) {
  if (isEditing) return 'customize'
  if (hasTutorial) return 'tutorial'
  return hasSearch && !hasBanner ? 'search' : null
}
