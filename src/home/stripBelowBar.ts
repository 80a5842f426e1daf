type Home = {isEditing?: boolean; showsTutorial?: boolean; hasSearch: boolean; showsBanner: boolean}

/** One thing at a time stands between the bar and the tiles. */
export function stripBelowBar({isEditing, showsTutorial, hasSearch, showsBanner}: Home) {
  if (isEditing) return 'customize'
  if (showsTutorial) return 'tutorial'
  return hasSearch && !showsBanner ? 'search' : null
}
