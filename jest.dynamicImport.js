/** Makes Babel's CommonJS plugin convert `import()` to `require`. */
module.exports = () => ({
  pre() {
    this.file.set('@babel/plugin-proposal-dynamic-import', true)
  },
})
