import {platform} from '../../builds/settings.ts'
import {accordion, heading, horizontalLine, list, type Screen, screenButton, text} from '../api/screens.ts'
import {uidOf} from './people.ts'

const left = {style: {textAlign: 'left'}}
const small = {small: true, align: 'left'}
const asLink = {isLinkStyle: true}

/** A guide for new families. It contains every type of block, except for questions and products. */
export const familyGuide: Screen = {
  txtName: 'Family Guide',
  icon: 'book',
  portalType: 'dynamic',
  content: {
    content: [
      heading('Welcome, {{member.firstName || friend}}!'),
      text('Fifteen minutes with a cup of tea, and you know how we do things here.', {style: {textAlign: 'center'}}),
      {type: 'video', video: 'stored:apps/MapleHollowSchool/uploads/fair.mp4', loop: true},
      text('Last year’s Harvest Fair, in five seconds.', {fontSizeMultiplier: 0.8, style: {color: '#666666'}}),
      horizontalLine,
      heading('What to bring', left),
      list('Rain boots, they live under the bench', 'A water bottle', 'A hat with a name in it'),
      {type: 'image', image: 'stored:apps/MapleHollowSchool/logo.png', small: true},
      {type: 'button_pdf', title: 'The guide on paper', url: 'stored:apps/MapleHollowSchool/uploads/guide.pdf'},
      heading('What people ask', left),
      accordion([
        ['When do the doors open?', 'At 8:00. Lessons begin at 8:30, and somebody is at the gate until then.'],
        ['What if my child is ill?', 'Tell us in the app before 8:30. Two days without a fever, and back you come.'],
        ['Can the dog come too?', 'To the gate always, to the garden on Fridays, to the kitchen never.'],
      ]),
      screenButton('Report an absence', 'absence', {outline: true}),
      horizontalLine,
      heading('The week at a glance', left),
      {
        type: 'html',
        code: '<p style="color:#24523f; margin-left:12px"><b>Monday</b> boots and forest<br><b>Tuesday</b> swimming, <i>Oak class</i><br><b>Wednesday</b> library<br><b>Thursday</b> robots and choir<br><b>Friday</b> soup, then home</p>',
      },
      heading('Good pages', left),
      {
        type: 'link_list',
        rows: [
          {title: 'How we teach', url: 'example.org'},
          {title: 'Holidays in our county', url: 'https://example.org/holidays'},
        ],
      },
      {type: 'blank_space'},
      heading('Who is who', left),
      // A data feed: the blocks up to the next `data_source` are repeated for each row of the sheet.
      {
        type: 'data_source',
        isStart: true,
        googleSheetID: platform.exampleGoogleSheetID,
        googleSheetName: 'Directory',
        filters: {Role: true},
      },
      text('{{First Name}} {{Last Name}}, {{Role}}', {style: {fontWeight: 'bold'}}),
      {type: 'button_call', title: 'Call {{First Name}}', number: '{{Phone}}', outline: true, ...small},
      {type: 'data_source'},
      horizontalLine,
      heading('Still wondering?', left),
      text(
        'Theo answers at {{p:555-0140}} and {{e:office@example.org}}, and most of it stands on {{w:https://example.org}}.',
      ),
      {type: 'button_chat', title: 'Ask Theo', recipient: uidOf('theo'), ...small},
      {
        type: 'button_sms',
        title: 'Text the office',
        recipient: '555-0140',
        content: 'Hello, this is {{member.firstName}}. ',
        ...small,
      },
      {type: 'button_email', title: 'Write to the office', email: 'office@example.org', ...small},
      {type: 'button_web', title: 'Our website', url: 'https://example.org', ...asLink},
      {type: 'button_app_switcher', title: 'Fernwood Village, next door', appID: 'FernwoodVillage', ...asLink},
      {type: 'button_share_app', title: 'Invite the grandparents', ...asLink},
    ],
  },
}
