import pulse from '#resources/animations/pulse.json'
import {Lottie} from './Lottie'

/** The dot that pulses on what is new. */
export const Pulse = () => <Lottie source={pulse} autoPlay loop />
