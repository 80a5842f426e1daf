import {type ListProps, LongList} from './LongList'
import {type FrameProps, ScreenFrame} from './ScreenFrame'

/** The frame of a screen whose body is a long list. */
export const ListScreen = <Row,>(props: FrameProps & ListProps<Row>) => (
  <ScreenFrame {...props}>
    <LongList {...props} />
  </ScreenFrame>
)
