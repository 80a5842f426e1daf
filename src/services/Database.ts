import * as families from '#/data/families'

/** Every read, write and cloud call, under one name. Those that no screen calls at present belong to it, too. */
export const Database = {...families}
