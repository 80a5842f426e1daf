type Home = {isEditing?: boolean; hasTutorial?: boolean; hasSearch: boolean; hasBanner: boolean}

/**
 * Selects the element between the bar and the tiles. The app's own banner is drawn separately. It is shown above the
 * tutorial, but instead of the search field.
 */
export function homeStripKind({isEditing, hasTutorial, hasSearch, hasBanner}: Home) {
  if (isEditing) return 'customize'
  if (hasTutorial) return 'tutorial'
  return hasSearch && !hasBanner ? 'search' : null
}
