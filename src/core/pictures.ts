import cardboardBoxClosed from '#resources/pictures/cardboardBoxClosed.png'
import cardboardBoxOpen from '#resources/pictures/cardboardBoxOpen.png'
import commercePaymentsSchools from '#resources/pictures/commercePaymentsSchools.png'
import davevarAzarerLogoImage from '#resources/pictures/davevarAzarerLogoImage.png'
import demoOnAppStores from '#resources/pictures/demoOnAppStores.png'
import ridgecombeLogoBadge from '#resources/pictures/ridgecombeLogoBadge.png'
import rirurivI12LogoImage from '#resources/pictures/rirurivI12LogoImage.png'
import shoppingCart from '#resources/pictures/shoppingCart.png'
import vantiloLogoImage from '#resources/pictures/vantiloLogoImage.png'
import vantiloWFLogoImage from '#resources/pictures/vantiloWFLogoImage.png'
import vantiloZarnLogoImage from '#resources/pictures/vantiloZarnLogoImage.png'
import wrenfieldLogoHorizontal from '#resources/pictures/wrenfieldLogoHorizontal.png'

/** The product's own pictures. */
export const pictures = {
  vantiloLogoImage,
  // Logos of the builds for campuses and for schools.
  davevarAzarerLogoImage,
  rirurivI12LogoImage,
  // The logos of Vantilo and Wrenfield, the school service.
  vantiloWFLogoImage,
  // For people who come from Zarn, a website builder.
  vantiloZarnLogoImage,
  wrenfieldLogoHorizontal,
  ridgecombeLogoBadge,
  demoOnAppStores,
  commercePaymentsSchools,
  cardboardBoxOpen,
  cardboardBoxClosed,
  shoppingCart,
}
