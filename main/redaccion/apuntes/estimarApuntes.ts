import type { EstimacionDeApuntes } from "../../../bridge/contrato/apuntes.ts";
import { textoConMarcas } from "../../../comun/transcripcion/marcas.ts";
import { LARGO_DE_UNA_PETICION } from "../../../comun/material/limites.ts";
import { type Fuente, type FuenteParaConvertir, obtenerFuente } from "../../biblioteca/index.ts";
import {
  avisoDeTope,
  contarCaracteres,
  correAqui,
  costeSegunLoDeAntes,
  estimarCoste,
  estimarPorTamano,
  tokensDe,
} from "../../ia/index.ts";
import { contextoDeAsignatura, enUnaPeticion } from "../contexto.ts";
import { sumar } from "../sumar.ts";
import { obraAMedias } from "./guardarApuntes.ts";
import { empezarObra, type Obra, titulosQueFaltan } from "./obra.ts";
import { largoDeParte, peticionDeApuntes, peticionDelTramo, TOKENS_DE_APUNTES } from "./peticionesDeApuntes.ts";

/** Unos apuntes son, más o menos, la tercera parte del material. */
const costeDeUnaParte = (mandados: number, material: number): number =>
  costeSegunLoDeAntes("transcripcion_a_apuntes", tokensDe(mandados), tokensDe(material / 3), TOKENS_DE_APUNTES);

/** Lo que se mandaría y lo que suele costar; nada si todavía no tiene texto. */
export function estimarApuntes(id: number): EstimacionDeApuntes | null {
  const fuente = obtenerFuente(id);
  if (!fuente?.texto_bruto) return null;
  const { texto } = textoConMarcas(fuente);
  const entera = empezarObra(texto, largoDeParte(fuente));
  const aMedias = obraAMedias(id, texto);
  const centimos = costeDeLoQueFalta(fuente, entera, texto);
  const faltan = aMedias && {
    titulos: titulosQueFaltan(aMedias),
    centimos: costeDeLoQueFalta(fuente, aMedias, texto),
  };
  return {
    caracteres: texto.length,
    usados: texto.length,
    centimos,
    partes: entera.tramos.map(({ titulo, desde, hasta }) => ({ titulo, caracteres: hasta - desde })),
    faltan,
    avisoDeTope: avisoDeTope("transcripcion_a_apuntes", faltan?.centimos ?? centimos),
  };
}

const costeDeLoQueFalta = (fuente: Fuente, obra: Obra, texto: string): number =>
  sumar(
    obra.tramos.map(({ escrita, desde, hasta }, i) =>
      escrita ? 0 : costeDeUnaParte(contarCaracteres(peticionDelTramo(fuente, obra, i, texto)), hasta - desde),
    ),
  );

/** El texto de una fuente no cambia, y partir un libro lleva su tiempo: se hace una vez mientras dura el programa. */
const largosMirados = new Map<string, readonly number[]>();

/** Lo más que pueden costar, con su texto y su asignatura. */
export function cotaDeFuente(fuente: FuenteParaConvertir): number | null {
  const clave = `${fuente.id} ${fuente.creado_en} ${fuente.bytes_de_texto} ${correAqui()}`;
  const largos = largosMirados.get(clave) ?? mirarLargos(fuente.id);
  if (largos === null) return null;
  largosMirados.set(clave, largos);
  const conSuAsignatura = peticionDeApuntes("", contextoDeAsignatura(fuente));
  const fijos = contarCaracteres(conSuAsignatura);
  return sumar(largos.map((largo) => estimarPorTamano({ ...conSuAsignatura, caracteres: fijos + largo })));
}

/** Lo más que puede costar terminar los que se quedaron a medias; nada si no los hay. */
export function cotaDeLoQueFalta(id: number): number | null {
  const fuente = obtenerFuente(id);
  if (!fuente?.texto_bruto) return null;
  const { texto } = textoConMarcas(fuente);
  const obra = obraAMedias(id, texto);
  return obra
    ? sumar(obra.tramos.map(({ escrita }, i) => (escrita ? 0 : estimarCoste(peticionDelTramo(fuente, obra, i, texto)))))
    : null;
}

/** Lo que ocupa cada parte y lo que se dice de ella; nada si todavía no hay texto. */
function mirarLargos(id: number): number[] | null {
  const fuente = obtenerFuente(id);
  if (!fuente?.texto_bruto) return null;
  const { texto } = textoConMarcas(fuente);
  const obra = empezarObra(texto, largoDeParte(fuente));
  const vacia = contarCaracteres(peticionDeApuntes("", contextoDeAsignatura(fuente)));
  return obra.tramos.map((_, i) => contarCaracteres(peticionDelTramo(fuente, obra, i, texto)) - vacia);
}

/** Los largos de las peticiones en que iría una clase de tantos caracteres. */
function largosDeLasPartes(caracteres: number): number[] {
  const partes = Math.max(1, Math.ceil(caracteres / LARGO_DE_UNA_PETICION));
  return Array.from({ length: partes }, (_, i) => enUnaPeticion(caracteres - i * LARGO_DE_UNA_PETICION));
}

export function estimarApuntesPorTamano(caracteres: number): number {
  const fijos = contarCaracteres(peticionDeApuntes(""));
  return sumar(largosDeLasPartes(caracteres).map((largo) => costeDeUnaParte(fijos + largo, largo)));
}

export function cotaDeApuntes(caracteres: number): number {
  const vacia = peticionDeApuntes("");
  const fijos = contarCaracteres(vacia);
  return sumar(largosDeLasPartes(caracteres).map((largo) => estimarPorTamano({ ...vacia, caracteres: fijos + largo })));
}
