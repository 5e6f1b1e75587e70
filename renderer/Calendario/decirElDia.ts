const escribirCon = (partes: Intl.DateTimeFormatOptions) => {
  const formato = new Intl.DateTimeFormat("es", { ...partes, timeZone: "UTC" });
  return (dia: string) => formato.format(new Date(dia));
};

/** «lunes, 30 de marzo». */
export const diaSinAno = escribirCon({ weekday: "long", day: "numeric", month: "long" });
/** «lunes, 30 mar». */
export const diaCorto = escribirCon({ weekday: "long", day: "numeric", month: "short" });
