import { mideComoUnaFigura, PARTE_DE_UN_LOGOTIPO, VECES_DE_UN_LOGOTIPO } from "../../imagenesPerdidas.ts";
import type { Trozo } from "../trozo.ts";
import type { Dibujado } from "./dibujos.ts";
import { rastroDe } from "./imagenes.ts";
import { partiturasDe } from "./pentagramas.ts";
import { juntar, juntarTrazados, seTocan } from "./torcidos.ts";
import type { Sitio } from "./trazados.ts";

/** Un dibujo hecho de trozos, que se pintan seguidos, es uno. */
function juntarTrozos(imagenes: readonly Sitio[]): readonly Sitio[] {
  const juntas: Sitio[] = [];
  for (const imagen of imagenes) {
    const ultima = juntas.at(-1);
    if (ultima && seTocan(ultima, imagen)) juntas[juntas.length - 1] = juntar(ultima, imagen);
    else juntas.push(imagen);
  }
  return juntas;
}

/** Más letras sueltas no señalan las partes de un dibujo: son una tabla o una fórmula con algún trazo. */
const LETRAS_DE_ROTULOS = 60;

/** Los números y las letras con que alguien señala las partes de una captura no son lo que dice. */
function llevaTextoEncima({ x, y, ancho, alto }: Sitio, trozos: readonly Trozo[]): boolean {
  const encima = trozos.flatMap(({ str, width, transform }) => {
    const [medio, base] = [transform[4]! + width / 2, transform[5]!];
    return medio > x && medio < x + ancho && base > y && base < y + alto ? [str] : [];
  });
  const letras = encima.join(" ").match(/\p{L}/gu) ?? [];
  return letras.length > LETRAS_DE_ROTULOS || encima.some((str) => /\p{L}{3}/u.test(str));
}

/** Las imágenes de una página tan grandes como una captura, un esquema o una foto, y sin letras encima. */
export const imagenesConAlgo = (
  {
    imagenes,
    torcidos,
    rayas,
    letras,
    papel,
    escaneada,
  }: Pick<Dibujado, "imagenes" | "torcidos" | "rayas" | "letras" | "papel" | "escaneada">,
  trozos: readonly Trozo[],
): readonly Sitio[] =>
  escaneada
    ? []
    : [
        ...partiturasDe(rayas, trozos, letras),
        ...[...juntarTrozos(imagenes), ...juntarTrazados(torcidos)].filter(
          (imagen) => mideComoUnaFigura(imagen.ancho, imagen.alto, papel) && !llevaTextoEncima(imagen, trozos),
        ),
      ];

const POCAS_LETRAS = 20;
const LETRAS_DE_UNA_PORTADA = 500;

interface PaginaConImagenes {
  readonly plano: string;
  readonly lineas: readonly { readonly y: number }[];
  readonly dibujado: Pick<Dibujado, "imagenes" | "papel">;
  readonly conAlgo: readonly Sitio[];
}

/** Las de cada página que dicen algo que no está en su texto. Ni la de la portada ni un logotipo son para estudiar. */
export function imagenesSinLeer(paginas: readonly PaginaConImagenes[]): readonly (readonly Sitio[])[] {
  const veces = new Map<string, number>();
  for (const { conAlgo } of paginas) {
    for (const sitio of new Set(conAlgo.map(rastroDe))) veces.set(sitio, (veces.get(sitio) ?? 0) + 1);
  }
  return paginas.map(({ conAlgo, plano, lineas, dibujado }, i) => {
    const esPortada = i === 0 && paginas.length > 1 && plano.length < LETRAS_DE_UNA_PORTADA;
    if (esPortada || plano.length < POCAS_LETRAS) return [];
    const esUnLogotipo = (imagen: Sitio) =>
      imagen.ancho * imagen.alto < PARTE_DE_UN_LOGOTIPO * dibujado.papel &&
      (veces.get(rastroDe(imagen))! >= VECES_DE_UN_LOGOTIPO ||
        (i === 0 && lineas.every(({ y }) => y < imagen.y + imagen.alto)));
    return conAlgo.filter((imagen) => !esUnLogotipo(imagen));
  });
}
