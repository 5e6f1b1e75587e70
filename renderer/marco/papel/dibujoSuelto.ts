declare global {
  interface Window {
    /** La llama el núcleo en la hoja de un mapa, cuando ya está lista, para guardarlo como dibujo. */
    dibujoDelMapa?: () => string | null;
  }
}

/** La hoja de un mapa lo ofrece así al núcleo; el mapa va dentro de «papel-mapa». */
export function ofrecerDibujoDelMapa(): void {
  window.dibujoDelMapa = () => {
    const mapa = document.querySelector<SVGSVGElement>(".papel-mapa [role=region] svg");
    return mapa && sacarDibujoSuelto(mapa);
  };
}

const SVG = "http://www.w3.org/2000/svg";

/** Lo que un dibujo toma de las hojas de estilo de la página, que fuera de ella no están. */
const COLORES = ["fill", "stroke", "color", "background-color"];
const MEDIDAS_Y_LETRA = ["stroke-width", "opacity", "font-family", "font-size", "font-weight", "font-style"];

/**
 * Un mapa ya dibujado, como SVG que se vale solo. El HTML que un SVG lleva dentro sólo lo pintan los navegadores: para
 * que otros programas enseñen las letras, cada línea se vuelve texto del propio dibujo en el sitio en que se ve.
 */
function sacarDibujoSuelto(mapa: SVGSVGElement): string {
  const copia = mapa.cloneNode(true) as SVGSVGElement;
  const originales = [mapa, ...mapa.querySelectorAll<SVGElement>("*")];
  const copias = [copia, ...copia.querySelectorAll<SVGElement>("*")];
  for (const [i, original] of originales.entries()) copiarEstilo(original, copias[i]!);
  for (const [i, original] of originales.entries()) {
    if (original instanceof SVGForeignObjectElement) copias[i]!.replaceWith(pasarATexto(original));
  }
  for (const guion of copia.querySelectorAll("script")) guion.remove();

  const { width, height } = mapa.getBoundingClientRect();
  const [ancho, alto] = [width, height].map((lado) => Math.max(1, Math.round(lado)));
  copia.setAttribute("width", String(ancho));
  copia.setAttribute("height", String(alto));
  if (!copia.hasAttribute("viewBox")) copia.setAttribute("viewBox", `0 0 ${ancho} ${alto}`);
  return new XMLSerializer().serializeToString(copia);
}

function copiarEstilo(original: Element, copia: SVGElement): void {
  const estilo = getComputedStyle(original);
  for (const propiedad of MEDIDAS_Y_LETRA) copia.style.setProperty(propiedad, estilo.getPropertyValue(propiedad));
  for (const propiedad of COLORES) copia.style.setProperty(propiedad, aRgb(estilo.getPropertyValue(propiedad)));
}

const yaPasados = new Map<string, string>();

/** Un color mezclado llega como «color(srgb …)», que fuera de un navegador casi nadie entiende. */
function aRgb(color: string): string {
  if (!/^(?:color|ok|lab|lch|hwb)/.test(color)) return color;
  let rgb = yaPasados.get(color);
  if (rgb === undefined) {
    const lienzo = document.createElement("canvas").getContext("2d")!;
    lienzo.fillStyle = color;
    lienzo.fillRect(0, 0, 1, 1);
    const [rojo, verde, azul, opacidad] = lienzo.getImageData(0, 0, 1, 1).data;
    rgb = `rgba(${rojo}, ${verde}, ${azul}, ${opacidad! / 255})`;
    yaPasados.set(color, rgb);
  }
  return rgb;
}

function pasarATexto(incrustado: SVGForeignObjectElement): SVGGElement {
  const grupo = document.createElementNS(SVG, "g");
  const dibujo = incrustado.parentElement as unknown as SVGGraphicsElement;
  const desdeLaPantalla = dibujo.getScreenCTM()?.inverse();
  const textos = document.createTreeWalker(incrustado, NodeFilter.SHOW_TEXT);
  while (textos.nextNode()) {
    const nodo = textos.currentNode as Text;
    const estilo = getComputedStyle(nodo.parentElement!);
    for (const { texto, x, y } of lineasDe(nodo, estilo)) {
      const lugar = new DOMPoint(x, y).matrixTransform(desdeLaPantalla);
      const linea = document.createElementNS(SVG, "text");
      linea.setAttribute("x", lugar.x.toFixed(2));
      linea.setAttribute("y", lugar.y.toFixed(2));
      linea.textContent = texto;
      copiarEstilo(nodo.parentElement!, linea);
      linea.style.setProperty("fill", aRgb(estilo.color));
      grupo.append(linea);
    }
  }
  grupo.append(...trazosDeLasFormulas(incrustado, desdeLaPantalla));
  return grupo;
}

/** Sin la raya de una fracción o el signo de una raíz, una fórmula diría otra cosa. */
function trazosDeLasFormulas(incrustado: Element, desdeLaPantalla: DOMMatrix | undefined): SVGElement[] {
  const poner = (trazo: SVGElement, { left, top, right, bottom }: DOMRect) => {
    const desde = new DOMPoint(left, top).matrixTransform(desdeLaPantalla);
    const hasta = new DOMPoint(right, bottom).matrixTransform(desdeLaPantalla);
    const medidas = { x: desde.x, y: desde.y, width: hasta.x - desde.x, height: hasta.y - desde.y };
    for (const [cual, valor] of Object.entries(medidas)) trazo.setAttribute(cual, valor.toFixed(2));
    return trazo;
  };
  const rayas = [...incrustado.querySelectorAll(".katex [class$=-line]")].map((raya) => {
    const trazo = document.createElementNS(SVG, "rect");
    trazo.style.setProperty("fill", aRgb(getComputedStyle(raya).color));
    return poner(trazo, raya.getBoundingClientRect());
  });
  // El signo es larguísimo, y lo recorta su hueco.
  const signos = [...incrustado.querySelectorAll<SVGSVGElement>(".katex svg")].map((signo) => {
    const trazo = signo.cloneNode(true) as SVGSVGElement;
    trazo.style.setProperty("fill", aRgb(getComputedStyle(signo).color));
    return poner(trazo, signo.parentElement!.getBoundingClientRect());
  });
  return [...rayas, ...signos];
}

interface Linea {
  texto: string;
  /** Dónde empieza su línea de base, en la pantalla. */
  readonly x: number;
  readonly y: number;
}

/** Las líneas en que la página ha partido un texto, palabra a palabra. */
function lineasDe(nodo: Text, estilo: CSSStyleDeclaration): Linea[] {
  const lineas: Linea[] = [];
  const subida = parteSobreLaBase(estilo);
  const trozo = document.createRange();
  for (const { 0: palabra, index } of nodo.data.matchAll(/\S+/g)) {
    trozo.setStart(nodo, index);
    trozo.setEnd(nodo, index + palabra.length);
    const { left, top, height } = trozo.getBoundingClientRect();
    const y = top + height * subida;
    const ultima = lineas.at(-1);
    if (ultima && Math.abs(ultima.y - y) < height / 2) ultima.texto += ` ${palabra}`;
    else lineas.push({ texto: palabra, x: left, y });
  }
  return lineas;
}

function parteSobreLaBase({ font }: CSSStyleDeclaration): number {
  const medidor = document.createElement("canvas").getContext("2d")!;
  medidor.font = font;
  const { fontBoundingBoxAscent: sube, fontBoundingBoxDescent: baja } = medidor.measureText("x");
  return sube / (sube + baja);
}
