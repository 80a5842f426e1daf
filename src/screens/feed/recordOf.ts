import type {NewPost} from './NewPostModal'

/** What a post or an answer is stored with: nothing that its writer left out. */
export const recordOf = ({message, media, link}: Omit<NewPost, 'allowRSVP'>) => ({
  message,
  ...(media && {media}),
  ...(link?.url && {links: [link]}),
})
