/** AltGr se anuncia como Ctrl y Alt a la vez en algunos sistemas, y con él se escriben @, #, €, [, ], { y }. */
export const esDeComando = (suceso: KeyboardEvent): boolean =>
  (suceso.ctrlKey || suceso.metaKey) && !suceso.altKey && !suceso.getModifierState("AltGraph");
