export const SIN_CURSO_EN_TELEGRAM = "No tienes ningún curso abierto en ORVELA.";
export const BOTON_CON_APP_BLOQUEADA = "ORVELA está bloqueada en tu ordenador. Pon el PIN allí.";
export const BLOQUEADA_EN_TELEGRAM = "ORVELA está bloqueada en tu ordenador. Pon el PIN allí y vuelve a escribirme.";
export const GUARDADO_Y_BLOQUEADA = `Guardado, no se pierde. ${BLOQUEADA_EN_TELEGRAM}`;
