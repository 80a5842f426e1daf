import pulse from '#resources/animations/pulse.json'
import {Lottie} from './Lottie'

/** The pulsing dot that marks something new. */
export const Pulse = () => <Lottie source={pulse} autoPlay loop />
