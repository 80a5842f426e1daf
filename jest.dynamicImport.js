/** Tells Babel's module plugin that `import()` is its to turn into a require. */
module.exports = () => ({
  pre() {
    this.file.set('@babel/plugin-proposal-dynamic-import', true)
  },
})
