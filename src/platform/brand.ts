import type {ComponentType} from 'react'
import type {ImageRequireSource, TextStyle} from 'react-native'
import campusLogo from '#resources/pictures/davevarAzarerLogoImage.png'
import k12Logo from '#resources/pictures/rirurivI12LogoImage.png'
import vantiloLogo from '#resources/pictures/vantiloLogoImage.png'
import {DrawnArrow} from './DrawnArrow'

type Brand = {
  logo: ImageRequireSource
  logoHeight: number
  tagline: string
  taglineStyle: TextStyle
  BelowTagline?: ComponentType
  joinText?: string
  textBelowJoin?: string
}

/**
 * Builds that show the platform's own brand on the welcome screen. All others show the logo and title of their edition.
 */
const brands: Record<string, Brand> = {
  vantilo: {
    logo: vantiloLogo,
    logoHeight: 80,
    tagline: 'mobile-first, member-centered',
    taglineStyle: {fontSize: 16, fontWeight: 'bold'},
  },
  davevarazarer: {
    logo: campusLogo,
    logoHeight: 120,
    tagline: 'An actually-useful campus app, built & maintained by your fellow students.',
    taglineStyle: {fontSize: 16, fontWeight: 'bold', marginTop: 20},
    joinText: 'Find my campus',
    textBelowJoin: 'Join 5,000+ students (and counting)',
  },
  rirurivi12: {
    logo: k12Logo,
    logoHeight: 100,
    tagline: "All your school's information.\nAll in Vantilo.",
    taglineStyle: {fontSize: 18, textAlign: 'center', marginTop: 20, marginBottom: 5},
    BelowTagline: DrawnArrow,
    joinText: 'Find my school',
  },
}

export const platformBrandOf = (slug: string) => brands[slug]
