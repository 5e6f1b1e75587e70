/**
 * Los puntos de una lista. Los de la zona privada son los de las fuentes de símbolos, con las que los dibujan Word y PowerPoint;
 * LibreOffice los numera más abajo, donde también puede haber letras.
 */
export const PUNTOS = String.raw`(?:[•▪◦‣●○\u20dd■□☐☑☒➢►▶▸◮❖⋄✓✔✗✘✅❌\uf000-\uf0ff]|[\ue000-\uefff](?= ))`;

export const PUNTO = new RegExp(`^(?:${PUNTOS}|[–-] )`);

/** El que va suelto, sin lo que dice. */
export const ES_UN_PUNTO = new RegExp(`^\\s*${PUNTOS}\\s*$`);
