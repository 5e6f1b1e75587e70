import { buscarCuentas, esSignoQueCuenta } from "./cuentasDelTemario.ts";
import type { Renglon } from "./lineaDeTemario.ts";

type Nivel = 0 | 1;

/**
 * Un temario tiene dos niveles, y cada signo suele decir el suyo: «Tema 1» y «1.» son temas; «1.1», «a)» y «•»,
 * subtemas. Lo que va delante del primer tema no tiene de quién colgar, así que también es un tema.
 */
export function nivelesDelTemario(renglones: readonly Renglon[]): Nivel[] {
  const contados = temasContados(renglones);
  const cifrasDentro = lasCifrasVanDentro(renglones, contados.size > 0);
  const niveles = renglones.map(({ signo, sangria }, i): Nivel => {
    if (signo === "Tema" || signo === "Bloque" || contados.has(i)) return 0;
    if (signo === "1") return cifrasDentro(sangria) ? 1 : 0;
    return signo === null && sangria < 2 ? 0 : 1;
  });
  const primerTema = niveles.indexOf(0);
  const [abre] = renglones;
  return renglones.map(({ signo, sangria }, i) => {
    const vaDelante = primerTema === -1 || i < primerTema;
    return vaDelante && signo === abre!.signo && sangria <= abre!.sangria ? 0 : niveles[i]!;
  });
}

/**
 * «I. … II. …» o «A. … B. …» cuentan los temas cuando son la primera marca del texto y no vuelven a empezar. Unas
 * letras debajo de una línea sin marca son sus subtemas, salvo que ellas también lleven algo dentro.
 */
function temasContados(renglones: readonly Renglon[]): ReadonlySet<number> {
  const primero = renglones.findIndex(({ signo }) => signo !== null);
  const signo = renglones[primero]?.signo;
  if (!esSignoQueCuenta(signo)) return new Set();
  const suyos = renglones.map((uno) => (uno.signo === signo ? uno.numero : undefined));
  const [temas, otraVez] = buscarCuentas(suyos, signo);
  if (temas?.[0] !== primero || otraVez) return new Set();
  const conAlgoDentro = renglones.slice(primero, temas.at(-1)).some((uno) => uno.signo !== null && uno.signo !== signo);
  return new Set(primero === 0 || signo === "I" || conAlgoDentro ? temas : []);
}

/**
 * «1.» es un subtema si vuelve a empezar en cada tema, si los temas se cuentan de otra forma o si está más adentro que
 * la primera marca. Dentro de un bloque, en cambio, el que tiene su «1.1» es un tema.
 */
function lasCifrasVanDentro(renglones: readonly Renglon[], hayTemasContados: boolean): (sangria: number) => boolean {
  const unos = renglones.flatMap(({ signo, numero }, i) => (signo === "1" && numero === "1" ? [i] : []));
  const empiezaEnCada = (cual: string) => unos.length > 1 && unos.every((i) => renglones[i - 1]?.signo === cual);
  if (empiezaEnCada("Tema")) return () => true;
  if (renglones.some(({ signo }, i) => signo === "1.1" && renglones[i - 1]?.signo === "1")) return () => false;
  if (hayTemasContados || empiezaEnCada("Bloque")) return () => true;
  const margen = renglones.find(({ signo }) => signo !== null)?.sangria ?? 0;
  return (sangria) => sangria >= margen + 2;
}
