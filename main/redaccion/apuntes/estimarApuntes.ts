import type { EstimacionDeApuntes } from "../../../bridge/contrato/apuntes.ts";
import { type FuenteParaConvertir, obtenerFuente } from "../../biblioteca/index.ts";
import { contarCaracteres, estimarPorTamano } from "../../ia/index.ts";
import { contextoDeAsignatura, LARGO_DE_PARTE } from "../contexto.ts";
import { costeProbable, sumar, tokensDe } from "../costes.ts";
import { partirMaterial, peticionDeApuntes, peticionesDeApuntes, TOKENS_DE_APUNTES } from "./peticionesDeApuntes.ts";

/** Unos apuntes son la cuarta parte del material. */
const costeDeUnaParte = (mandados: number, material: number): number =>
  costeProbable("transcripcion_a_apuntes", tokensDe(mandados), Math.min(TOKENS_DE_APUNTES, Math.ceil(material / 16)));

/** Lo que se mandaría y lo que suele costar; nada si todavía no tiene texto. */
export function estimarApuntes(id: number): EstimacionDeApuntes | null {
  const fuente = obtenerFuente(id);
  if (!fuente?.texto_bruto) return null;
  const { partes } = partirMaterial(fuente);
  const peticiones = peticionesDeApuntes(fuente, partes);
  const caracteres = sumar(partes.map(({ texto }) => texto.length));
  return {
    caracteres,
    usados: caracteres,
    centimos: sumar(partes.map(({ texto }, i) => costeDeUnaParte(contarCaracteres(peticiones[i]!), texto.length))),
    partes: partes.map(({ titulo, texto }) => ({ titulo, caracteres: texto.length })),
  };
}

/** El texto de una fuente no cambia, y partir un libro lleva su tiempo: se hace una vez mientras dura el programa. */
const largosMirados = new Map<string, readonly number[]>();

/** Lo más que pueden costar, con su texto y su asignatura. */
export function cotaDeFuente(fuente: FuenteParaConvertir): number | null {
  const clave = `${fuente.id} ${fuente.creado_en} ${fuente.bytes_de_texto}`;
  const largos = largosMirados.get(clave) ?? mirarLargos(fuente.id);
  if (largos === null) return null;
  largosMirados.set(clave, largos);
  const conSuAsignatura = peticionDeApuntes("", contextoDeAsignatura(fuente));
  const fijos = contarCaracteres(conSuAsignatura);
  return sumar(largos.map((largo) => estimarPorTamano({ ...conSuAsignatura, caracteres: fijos + largo })));
}

/** Lo que ocupa cada parte y lo que se dice de ella; nada si todavía no hay texto. */
function mirarLargos(id: number): number[] | null {
  const fuente = obtenerFuente(id);
  if (!fuente?.texto_bruto) return null;
  const vacia = contarCaracteres(peticionDeApuntes("", contextoDeAsignatura(fuente)));
  return peticionesDeApuntes(fuente, partirMaterial(fuente).partes).map(
    (peticion) => contarCaracteres(peticion) - vacia,
  );
}

/** Los largos de las peticiones en que iría un material de tantos caracteres. */
function largosDeLasPartes(caracteres: number): number[] {
  const enteras = Math.floor(Math.max(0, caracteres) / LARGO_DE_PARTE);
  const resto = Math.max(0, caracteres) % LARGO_DE_PARTE;
  return [...Array.from({ length: enteras }, () => LARGO_DE_PARTE), ...(resto > 0 || enteras === 0 ? [resto] : [])];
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
