import type {NewPost} from './NewPostModal'

/** A post or a comment as it is stored. `media` and `links` are omitted if there are none. */
export const recordOf = ({message, media, link}: Omit<NewPost, 'allowRSVP'>) => ({
  message,
  ...(media && {media}),
  ...(link?.url && {links: [link]}),
})
