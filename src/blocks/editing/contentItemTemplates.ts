import type {Block, TextBlock} from '#/core/blocks'
import {withThe} from '#/core/withArticle'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'

const heading: TextBlock = {type: 'text_header', text: '', style: {textAlign: 'left'}}
const paragraph: TextBlock = {type: 'text', text: ''}

/**
 * The initial content of new blocks. This is a function, since one of the texts contains the name of the current app.
 */
export function contentItemTemplates() {
  const {image, video, youTube, vimeo} = Glob.get('exampleMedia')
  const nickname = Rex.getConfig()?.names?.nickname ?? ''
  return {
    text: paragraph,
    header: {type: 'text_header', text: ''},
    button_web: {type: 'button_web', title: 'Link', url: ''},
    button_nav: {type: 'button_nav', title: '', portal: ''},
    button_chat: {type: 'button_chat', title: 'Message Me', recipient: ''},
    button_app_switcher: {type: 'button_app_switcher', title: 'App Switcher', appID: 'Testing'},
    button_sms: {
      type: 'button_sms',
      title: 'Tell a Friend',
      recipient: '',
      content: `Want to learn more? Check out ${withThe(nickname)} mobile app!`,
    },
    button_email: {type: 'button_email', title: 'Email Us', email: ''},
    button_call: {type: 'button_call', title: 'Call Us', number: ''},
    image: {type: 'image', image},
    video: {type: 'video', video},
    video_youtube: {type: 'video', video: youTube},
    video_vimeo: {type: 'video', video: vimeo},
    commerce_product: {type: 'commerce_product', productID: ''},
    horizontal_line: {type: 'horizontal_line'},
    blank_space: {type: 'blank_space'},
    link_list: {
      type: 'link_list',
      rows: [
        {title: 'Facebook', url: 'https://www.facebook.com'},
        {title: 'Instagram', url: 'https://www.instagram.com'},
        {title: 'YouTube', url: 'https://www.youtube.com'},
      ],
    },
    expandable_list: {type: 'expandable_list', content: [{header: [heading], body: [paragraph]}]},
    // A new data feed. The blocks between its start and its end are repeated for each row of the spreadsheet.
    data_source_start: {
      type: 'data_source',
      isStart: true,
      isRepeating: true,
      googleSheetID: Glob.get('exampleGoogleSheetID'),
      googleSheetName: 'Directory',
    },
    data_source_example_text: {type: 'text', text: '{{First Name}}'},
    data_source_end: {type: 'data_source', isStart: false},
    html: {type: 'html', code: '<p style="color:orchid">vantilo is magical ✨</p>'},
    button_share_app: {type: 'button_share_app', title: 'Share This App'},
    button_pdf: {type: 'button_pdf', title: 'View PDF', url: ''},
    form_question: {type: 'form_question', inputType: 'text', question: '', answer: ''},
  } satisfies Record<string, Block>
}
