const PIEZAS = /<(\/?)(mc:(?:AlternateContent|Choice|Fallback)|w:drawing|w:txbxContent)\b([^>]*?)(\/?)>/g;

/** El marcador es para que el código de antes de una figura no siga en el de después. */
const [ABRE, CIERRA] = ['<w:bookmarkStart w:name="figura"/><w:pict>', "</w:pict>"];

interface Abierta {
  /** Está en la alternativa elegida. */
  readonly vale: boolean;
  /** Y no es de un dibujo, que fuera de sus cuadros de texto no lleva nada que leer. */
  readonly seLee: boolean;
  elegida?: boolean;
}

/**
 * Un cuadro de texto viene dos veces: como lo guarda Word ahora, que el conversor se salta, y como lo guardaba antes, que hay
 * programas que no lo escriben o lo dejan en una imagen. Se lee el de ahora, y de lo que no sea un dibujo, la otra forma.
 */
export function leerCuadros(xml: string): string {
  const abiertas: Abierta[] = [{ vale: true, seLee: true }];
  let [leido, visto] = ["", 0];
  for (const { 0: etiqueta, 1: cierra, 2: nombre, 3: atributos, 4: vacia, index } of xml.matchAll(PIEZAS)) {
    if (abiertas.at(-1)!.seLee) leido += xml.slice(visto, index);
    visto = index + etiqueta.length;
    if (vacia) continue;
    if (cierra && abiertas.length > 1) abiertas.pop();
    const fuera = abiertas.at(-1)!;
    if (fuera.vale && nombre === "w:drawing") leido += cierra ? CIERRA : ABRE;
    else if (fuera.vale && nombre === "w:txbxContent") leido += etiqueta;
    if (!cierra) abiertas.push(abrir(nombre!, atributos!, fuera));
  }
  return leido + xml.slice(visto);
}

function abrir(nombre: string, atributos: string, fuera: Abierta): Abierta {
  const { vale, seLee } = fuera;
  if (nombre === "w:drawing") return { vale, seLee: false };
  if (nombre === "w:txbxContent") return { vale, seLee: vale };
  if (nombre === "mc:AlternateContent") return { vale, seLee };
  const esLaBuena = nombre === "mc:Choice" ? /Requires="[^"]*\bwp[sgc]\b/.test(atributos) : !fuera.elegida;
  fuera.elegida ||= esLaBuena;
  return { vale: vale && esLaBuena, seLee: seLee && esLaBuena };
}
