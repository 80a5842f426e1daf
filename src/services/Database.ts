import * as operations from '#/data/operations'

/** All reads and writes of the database and all API calls, including those that no screen uses at present. */
export const Database = {...operations}
