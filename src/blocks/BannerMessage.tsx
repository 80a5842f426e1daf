import {View} from 'react-native'
import type {Banner} from '#/core/records'
import {ErrorBoundary} from '#/ui/ErrorBoundary'
import {BannerStrip, messageInset} from './BannerStrip'
import {bannerTextColor, textBlockOf} from './bannerText'
import {ButtonView} from './button/ButtonView'
import {CloseBannerButton} from './CloseBannerButton'
import {TextView} from './text/TextView'

type Props = Banner & {onPressClose?: () => void}

/**
 * The home screen's banner: a short message to all members, with an optional button. If it can't be rendered, it is
 * left out, so that the home screen still works.
 */
export const BannerMessage = ({onPressClose, ...banner}: Props) => (
  <ErrorBoundary>
    <BannerStrip
      banner={banner}
      message={
        <View style={messageInset}>
          <TextView item={textBlockOf(banner)} />
        </View>
      }
    >
      {banner.showButton && banner.buttonItem ? <ButtonView item={{...banner.buttonItem, flat: true}} /> : null}
      <CloseBannerButton color={bannerTextColor(banner)} onPress={onPressClose} />
    </BannerStrip>
  </ErrorBoundary>
)
