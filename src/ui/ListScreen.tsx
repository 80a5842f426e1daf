import {type ListProps, LongList} from './LongList'
import {type FrameProps, ScreenFrame} from './ScreenFrame'

/** The frame of a screen with a long list as its body. */
export const ListScreen = <Row,>(props: FrameProps & ListProps<Row>) => (
  <ScreenFrame {...props}>
    <LongList {...props} />
  </ScreenFrame>
)
