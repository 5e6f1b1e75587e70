import type { Matriz } from "../giro.ts";
import type { TrozoConLetra } from "../trozo.ts";
import type { Elevado } from "./elevados.ts";
import { deSuLetra, type Perdido } from "./malLeidos.ts";
import type { Pluma } from "./pluma.ts";
import { largoDe } from "./signosEnBlanco.ts";

/** Los trozos de una página, con los exponentes y los subíndices aparte: «10» y «38», y no «1038». */
export function separarElevados<T extends TrozoConLetra>(
  trozos: readonly T[],
  elevados: readonly Elevado[],
): readonly T[] {
  if (elevados.length === 0) return trozos;
  const asentar = alturasDe(trozos);
  let [escritas, visto] = [0, 0];
  return trozos.flatMap((trozo) => {
    const partes: T[] = [];
    let resto = trozo;
    let hechas = escritas;
    escritas += largoDe(trozo.str);
    for (; visto < elevados.length && elevados[visto]!.escritas < escritas; visto++) {
      const { escritas: delante, hueco, ...elevado } = elevados[visto]!;
      const [suyo] = new RegExp(`^(?:\\s*\\S){${Math.max(delante - hechas, 0)}}(?=.)`, "u").exec(resto.str) ?? [];
      if (!suyo || !estaEn(elevado, resto)) continue;
      const [x, str] = [elevado.transform[4]!, resto.str.slice(suyo.length)];
      const ocupa = x - resto.transform[4]!;
      partes.push({ ...resto, str: suyo, width: ocupa - (/^\s/.test(str) ? hueco : 0) });
      resto = {
        ...resto,
        ...elevado,
        transform: asentar(elevado.transform),
        str: str.trimStart(),
        width: resto.width - ocupa,
      };
      hechas = delante;
    }
    return [...partes, resto];
  });
}

/** Lo que vuelve al renglón está justo a su altura, aunque la pluma, que hace otra cuenta, lo ponga una milésima más abajo. */
function alturasDe(trozos: readonly TrozoConLetra[]): (sitio: readonly number[]) => readonly number[] {
  const centesimas = (sitio: readonly number[]) => Math.round(100 * sitio[5]!);
  const alturas = new Map(trozos.map(({ transform }) => [centesimas(transform), transform[5]!]));
  return (sitio) => {
    const cerca = centesimas(sitio);
    const suya = alturas.get(cerca) ?? alturas.get(cerca - 1) ?? alturas.get(cerca + 1);
    return suya === undefined ? sitio : sitio.with(5, suya);
  };
}

/** Si el lector no ha contado alguna letra, el sitio es el de otro trozo. */
function estaEn({ transform, fontName }: Pick<Elevado, "transform" | "fontName">, trozo: TrozoConLetra): boolean {
  const [, , , tam, x, y] = trozo.transform as Matriz;
  const [, , , suTam, suX, suY] = transform as Matriz;
  // Lo que niega un signo no ocupa nada, y es de otra letra.
  const desde = fontName === trozo.fontName ? x : x - 0.1;
  return Math.abs(suY - y) < Math.max(tam, suTam) && suX > desde && suX < x + trozo.width;
}

/** Los trozos de una página, con las cifras que llegan por otro signo: en «osf», «1984» puede llegar como «3;:6». */
export function ponerCifras<T extends TrozoConLetra>(trozos: readonly T[], cifras: Pluma["cifras"]): readonly T[] {
  if (cifras.size === 0) return trozos;
  let escritas = 0;
  return trozos.map((trozo) => ({
    ...trozo,
    str: trozo.str.replace(/\S/gu, (signo) => {
      const [otro, cifra] = cifras.get(escritas) ?? [];
      escritas += largoDe(signo);
      return cifra && otro === signo ? cifra : signo;
    }),
  }));
}

/** Los trozos de una página, sin los espacios que el lector pone detrás de una letra inclinada: «V alor», «P V». */
export function pegarInclinadas<T extends TrozoConLetra>(
  trozos: readonly T[],
  pegadas: Pluma["pegadas"],
): readonly T[] {
  if (pegadas.size === 0) return trozos;
  let escritas = 0;
  return trozos.map((trozo, cual) => {
    const str = trozo.str.replace(/ |\S/gu, (signo, i) => {
      escritas += largoDe(signo);
      // Las cuentas no siempre cuadran con las del lector, y otro espacio juntaría dos palabras.
      const tilde = signo === " " && i > 0 ? pegadas.get(escritas) : undefined;
      // La de una mayúscula está más alta, y viene en otro trozo.
      const sigue = trozo.str.slice(i + 1) || (trozos[cual + 1]?.str ?? "");
      return tilde !== undefined && sigue.startsWith(tilde) ? "" : signo;
    });
    return str === trozo.str ? trozo : { ...trozo, str };
  });
}

/** Los trozos de una página, con cada signo que llega por otro. */
export function distinguirIguales<T extends Pick<Perdido, "str" | "fontName">>(
  trozos: readonly T[],
  iguales: ReadonlyMap<string, string>,
): readonly T[] {
  if (iguales.size === 0) return trozos;
  const quedan = new Map([...iguales].map(([otro, signos]) => [otro, signos[Symbol.iterator]()]));
  return trozos.map((trozo) => {
    const distinguir = (signo: string) => {
      const otro = deSuLetra(trozo.fontName, signo);
      return quedan.get(otro)?.next().value ?? iguales.get(otro)?.at(-1);
    };
    // En el sitio de «fi» también puede haber un signo, y un icono llega por su nombre: «Python».
    const str = trozo.str.replace(
      /\S+/g,
      (palabra) =>
        distinguir(palabra) ??
        palabra.replace(
          /f(?:f[il]|[fil])|\S/g,
          (signo) => distinguir(signo) ?? signo.replace(/\S/g, (suelto) => distinguir(suelto) ?? suelto),
        ),
    );
    return str === trozo.str ? trozo : { ...trozo, str };
  });
}

/** Los trozos de una página, con las letras unidas que eran huecos: «speci ed» es una palabra. */
export function ponerUnidas<T extends TrozoConLetra>(trozos: readonly T[], unidas: readonly Perdido[]): readonly T[] {
  if (unidas.length === 0) return trozos;
  const tamanos = new Map(trozos.map(({ fontName, transform }) => [fontName, transform[3]!]));
  let [escritas, puestas] = [0, 0];
  const suelta = (trozo: T): T => {
    const { escritas: _, ...unida } = unidas[puestas++]!;
    const tam = tamanos.get(unida.fontName) ?? trozo.transform[3]!;
    return { ...trozo, ...unida, transform: unida.transform.with(3, tam) };
  };
  const todos = trozos.flatMap((trozo) => {
    const delante: T[] = [];
    let { str } = trozo;
    const hechas = escritas;
    escritas += largoDe(str);
    while (unidas[puestas] && unidas[puestas]!.escritas < escritas) {
      const suyas = unidas[puestas]!.escritas - hechas;
      if (suyas <= 0) delante.push(suelta(trozo));
      else {
        const hasta = suyas + largoDe(str) - largoDe(trozo.str);
        str = str.replace(new RegExp(`^((?:\\s*\\S){${hasta}}) ?`, "u"), `$1${unidas[puestas++]!.str}`);
      }
    }
    return [...delante, str === trozo.str ? trozo : { ...trozo, str }];
  });
  while (trozos.length > 0 && puestas < unidas.length) todos.push(suelta(trozos.at(-1)!));
  return todos;
}

/** Los trozos de una página, con los signos perdidos entre ellos. */
export function ponerPerdidos<T extends Omit<Perdido, "escritas">>(
  trozos: readonly T[],
  perdidos: readonly Perdido[],
): readonly T[] {
  if (perdidos.length === 0) return trozos;
  let [escritas, puestos] = [0, 0];
  const todos: T[] = [];
  for (const trozo of trozos) {
    escritas += largoDe(trozo.str);
    // El que cae en medio de un trozo, o delante de él, no es de los de después.
    for (; trozo.str.trim() && perdidos[puestos] && perdidos[puestos]!.escritas < escritas; puestos++) {
      const { escritas: _, ...perdido } = perdidos[puestos]!;
      todos.push({ ...trozo, ...perdido });
    }
    todos.push(trozo);
  }
  return todos;
}
