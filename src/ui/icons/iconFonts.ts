/**
 * The icon fonts of `@expo/vector-icons`, in the order of the icon picker. Stored icon ids contain the index of their
 * font in this list, so add new fonts at the end.
 */
export const iconFonts = [
  'AntDesign',
  'Entypo',
  'EvilIcons',
  'Feather',
  'FontAwesome',
  'FontAwesome5',
  'FontAwesome6',
  'Fontisto',
  'Foundation',
  'Ionicons',
  'MaterialCommunityIcons',
  'MaterialIcons',
  'Octicons',
  'SimpleLineIcons',
  'Zocial',
]
