import type { Dibujado } from "./dibujos.ts";
import { deCuatroRayas } from "./esquemasDeRayas.ts";
import { cabeEn, completar, juntar, seTocan } from "./torcidos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, type Sitio, sitioDeRaya } from "./trazados.ts";

type DeTrazos = Pick<Dibujado, "torcidos" | "rayas" | "inclinadas" | "cajas">;

/** Lo que puede faltar entre dos trazos del mismo dibujo: un recuadro deja tres puntos alrededor de lo que lleva. */
const HOLGURA = 3.5;

/**
 * Los dibujos de tan pocos trazos que no lo parecen, pero con una forma que no tiene nada escrito: ni una tabla, ni un recuadro, ni
 * un subrayado.
 */
export function dibujosDePocosTrazos(pintado: DeTrazos, escritos: readonly Sitio[]): readonly Sitio[] {
  const { torcidos, rayas, cajas, inclinadas } = pintado;
  if (Math.max(torcidos.length, rayas.length, cajas.length) > RAYAS_DE_UNA_PAGINA) return [];
  const aspas = aspasDe(torcidos, inclinadas);
  const vacias = [
    ...escalasDe(rayas),
    ...aspas,
    ...recipientesDe(torcidos, rayas),
    ...hojasDe([...cajas, ...deCuatroRayas(rayas)], escritos),
  ].filter((semilla) => !escritos.some((escrito) => seTocan(escrito, semilla, -1)));
  // La imagen que falta puede llevar su nombre en medio; una palabra tachada no llena ningún recuadro.
  const conNombre = aspas.filter((aspa) => cajas.some((caja) => esElMismo(sitioDeRaya(caja), aspa)));
  const semillas = [...vacias, ...conNombre];
  return completar(semillas, [...rayas.map(sitioDeRaya), ...cajas.map(sitioDeRaya), ...torcidos], HOLGURA);
}

const estaCerca = (uno: number, otro: number, holgura = 1): boolean => Math.abs(uno - otro) < holgura;

const TRAMOS = 4;
const ALTO_DE_ESCALA = 20;

/** La escala de un mapa, o una señal que sube y baja: cada tramo empieza donde acaba el anterior, a la otra altura. */
function escalasDe(rayas: readonly Raya[]): readonly Sitio[] {
  const tumbadas = rayas
    .filter(({ x, fin, abajo, arriba }) => fin - x > 5 && arriba - abajo < 1)
    .toSorted((una, otra) => una.x - otra.x);
  const vistas = new Set<Raya>();
  return tumbadas.flatMap((primera) => {
    if (vistas.has(primera)) return [];
    const tramos = [primera];
    for (;;) {
      const [ultimo, deAntes] = [tramos.at(-1)!, tramos.at(-2)];
      const sigue = tumbadas.find(
        (otra) =>
          estaCerca(otra.x, ultimo.fin) &&
          (deAntes
            ? estaCerca(otra.abajo, deAntes.abajo)
            : estaCerca(otra.abajo, ultimo.abajo, ALTO_DE_ESCALA) && !estaCerca(otra.abajo, ultimo.abajo, 2)),
      );
      if (!sigue) break;
      tramos.push(sigue);
    }
    for (const tramo of tramos) vistas.add(tramo);
    const entera = tramos.map(sitioDeRaya).reduce(juntar);
    // Los bordes de las celdas de una tabla están a las dos alturas.
    const solos = tumbadas.every(
      (otra) =>
        tramos.includes(otra) ||
        otra.fin < entera.x + 1 ||
        otra.x > entera.x + entera.ancho - 1 ||
        !estaCerca(otra.abajo, entera.y + entera.alto / 2, entera.alto / 2 + 1),
    );
    return tramos.length >= TRAMOS && solos ? [entera] : [];
  });
}

const LADO = 20;
/** Una puede pintarse a trozos, con los de una letra de LaTeX que sólo tiene rayas. */
const TROZOS_DE_ASPA = 5;

/** Dos diagonales de esquina a esquina, como las que ocupan el sitio de una imagen o tachan una página vacía. */
function aspasDe(torcidos: readonly Sitio[], inclinadas: readonly Raya[]): readonly Sitio[] {
  const largas = inclinadas.filter(({ x, fin, abajo, arriba }) => Math.min(fin - x, arriba - abajo) > LADO);
  const cruzadas = largas.filter(
    (una) => una.baja && largas.some((otra) => !otra.baja && esElMismo(sitioDeRaya(una), sitioDeRaya(otra))),
  );
  const trozos = torcidos.filter(({ ancho, alto }) => estaCerca(ancho, alto, 0.1) && ancho < LADO);
  const aTrozos = completar(trozos, trozos, 0.5).filter((entera) => {
    const suyos = trozos.filter((trozo) => cabeEn(trozo, entera));
    const diagonales = suyos.map((trozo) => diagonalDe(trozo, entera));
    const [sube, baja] = ["sube", "baja"].map((cual) => diagonales.filter((una) => una === cual).length);
    return (
      suyos.length >= TROZOS_DE_ASPA &&
      Math.min(entera.ancho, entera.alto) > LADO &&
      !diagonales.includes(undefined) &&
      Math.min(sube!, baja!) > 1
    );
  });
  return [...cruzadas.map(sitioDeRaya), ...aTrozos];
}

const esElMismo = (uno: Sitio, otro: Sitio): boolean =>
  (["x", "y", "ancho", "alto"] as const).every((lado) => estaCerca(uno[lado], otro[lado]));

/** En cuál de las dos está un trozo de un aspa; en medio, en las dos. */
function diagonalDe(trozo: Sitio, { x, y, ancho, alto }: Sitio): "sube" | "baja" | "las dos" | undefined {
  const [deLado, deAlto] = [(trozo.x + trozo.ancho / 2 - x) / ancho, (trozo.y + trozo.alto / 2 - y) / alto];
  const [sube, baja] = [estaCerca(deLado, deAlto, 0.05), estaCerca(deLado, 1 - deAlto, 0.05)];
  return sube && baja ? "las dos" : sube ? "sube" : baja ? "baja" : undefined;
}

const PARED = 40;
const ANCHO = [12, 200] as const;

/** Un tubo de ensayo o un vaso: dos paredes iguales y un fondo, derecho o redondo, y abierto por arriba, como no lo está ninguna celda. */
function recipientesDe(torcidos: readonly Sitio[], rayas: readonly Raya[]): readonly Sitio[] {
  const paredes = rayas.filter(({ x, fin, abajo, arriba }) => fin - x < 1 && arriba - abajo > PARED);
  const vaDeLadoALado = ({ x, fin }: Pick<Raya, "x" | "fin">, una: Raya, otra: Raya) =>
    x < una.x + 2 && fin > otra.x - 2;
  return paredes.flatMap((una) =>
    paredes
      .filter(
        (otra) =>
          otra.x - una.x > ANCHO[0] &&
          otra.x - una.x < ANCHO[1] &&
          estaCerca(una.abajo, otra.abajo) &&
          estaCerca(una.arriba, otra.arriba),
      )
      .flatMap((otra) => {
        const cruzan = rayas.filter((raya) => raya.arriba - raya.abajo < 1 && vaDeLadoALado(raya, una, otra));
        const curvas = torcidos.filter(
          ({ x, y, ancho, alto }) =>
            estaCerca(x, una.x, 2) && estaCerca(x + ancho, otra.x, 2) && y < una.abajo && y + alto > una.abajo - 2,
        );
        const fondo = [
          ...curvas,
          ...cruzan
            .filter(({ x, fin, abajo }) => estaCerca(abajo, una.abajo) && estaCerca(fin - x, otra.x - una.x, 3))
            .map(sitioDeRaya),
        ];
        const tieneTapa = cruzan.some(({ abajo }) => estaCerca(abajo, una.arriba, 2));
        const sigue = rayas.some(
          (raya) => raya !== una && estaCerca(raya.x, una.x) && estaCerca(raya.abajo, una.arriba, 2),
        );
        return fondo.length === 0 || tieneTapa || sigue
          ? []
          : [[...fondo, sitioDeRaya(una), sitioDeRaya(otra)].reduce(juntar)];
      }),
  );
}

const HOJAS = 3;

/** Unas hojas una al lado de otra, como se van a imprimir: recuadros iguales y vacíos, sin nada escrito en su fila. */
function hojasDe(cajas: readonly Raya[], escritos: readonly Sitio[]): readonly Sitio[] {
  const vacias = cajas
    .map(sitioDeRaya)
    .filter(({ ancho, alto }) => Math.min(ancho, alto) > LADO)
    .toSorted((una, otra) => una.x - otra.x);
  const filas = Map.groupBy(vacias, ({ y, ancho, alto }) => [y, ancho, alto].map(Math.round).join(" "));
  return [...filas.values()].flatMap((fila) => {
    const distintas = fila.filter((una, i) => i === 0 || !esElMismo(una, fila[i - 1]!));
    const entera = distintas.reduce(juntar);
    const huecos = distintas.slice(1).map((una, i) => una.x - distintas[i]!.x - distintas[i]!.ancho);
    const vanSueltas = huecos.some((hueco) => hueco > 1) && huecos.every((hueco) => hueco > -1 && hueco < entera.alto);
    const conTexto = escritos.some(({ y, alto }) => y + alto / 2 > entera.y && y + alto / 2 < entera.y + entera.alto);
    return distintas.length >= HOJAS && vanSueltas && !conTexto ? [entera] : [];
  });
}
