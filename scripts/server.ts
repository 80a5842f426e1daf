// Entry point of `npm run server`.
import '../server/main.ts'
