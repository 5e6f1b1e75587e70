/** Seis puntos, en las medidas de Word: con menos no cabe una letra. */
const ANCHO_DE_UNA_LETRA = 120;

const PIEZAS = /<w:(tbl|tr|tc|gridCol|gridBefore|gridSpan)\b(?:[^>]* w:(?:w|val)="(\d+))?[^>]*>|<\/w:tbl>/g;
const UNIDAS = /<w:gridSpan\b[^>]*>|<w:gridBefore\b.*?<\/w:trPr>/gs;

/** Lo que ocupa una celda en su fila, o lo que la fila deja libre delante de la primera. */
interface Hueco {
  /** Las columnas de su tabla en las que no cabe nada. */
  readonly estrechas: boolean[];
  readonly desde: number;
  ancho: number;
}

const seVen = ({ estrechas, desde, ancho }: Hueco): number =>
  ancho - estrechas.slice(desde, desde + ancho).filter(Boolean).length;

/**
 * Dos bordes que casi coinciden dejan entre ellos una columna en la que no cabe nada, y las celdas de al lado dicen que
 * ocupan dos. Aquí ocupan las que se ven, y la fila que empieza más a la derecha lleva delante una celda vacía.
 */
export function ajustarRejilla(xml: string): string {
  if (!/<w:gridCol\b[^>]* w:w="\d{1,3}"|<w:gridBefore\b/.test(xml)) return xml;
  /** El último hueco de cada tabla abierta. */
  const ultimos: Hueco[] = [];
  const celdas: Hueco[] = [];
  const unidos = new Map<number, Hueco>();
  for (const { 1: pieza, 2: valor = 1, index } of xml.matchAll(PIEZAS)) {
    const ultimo = ultimos.at(-1);
    if (pieza === "tbl") ultimos.push({ estrechas: [], desde: 0, ancho: 0 });
    else if (!pieza || !ultimo) ultimos.pop();
    else if (pieza === "gridCol") ultimo.estrechas.push(Number(valor) < ANCHO_DE_UNA_LETRA);
    else if (pieza === "tr") ultimos.splice(-1, 1, { ...ultimo, desde: 0, ancho: 0 });
    else if (pieza === "tc") {
      const celda = { ...ultimo, desde: ultimo.desde + ultimo.ancho, ancho: 1 };
      ultimos.splice(-1, 1, celda);
      celdas.push(celda);
    } else {
      ultimo.ancho = Number(valor);
      unidos.set(index, ultimo);
    }
  }
  // Hay programas que no apuntan bien lo que mide cada columna: la que tiene una celda para ella sola se ve.
  for (const celda of celdas) {
    if (seVen(celda) === 0) celda.estrechas.fill(false, celda.desde, celda.desde + celda.ancho);
  }
  return xml.replace(UNIDAS, (escrito, donde: number) => {
    const hueco = unidos.get(donde);
    if (!hueco) return escrito;
    const union = `<w:gridSpan w:val="${seVen(hueco)}"/>`;
    if (escrito.startsWith("<w:gridSpan")) return union;
    return seVen(hueco) ? `${escrito}<w:tc><w:tcPr>${union}</w:tcPr><w:p/></w:tc>` : escrito;
  });
}
