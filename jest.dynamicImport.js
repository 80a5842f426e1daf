/** Converts `import()` to `require`, since Jest can't load code on demand. */
module.exports = () => ({
  pre() {
    // Babel's CommonJS plugin does the conversion, but only if this key is set.
    this.file.set('@babel/plugin-proposal-dynamic-import', true)
  },
})
