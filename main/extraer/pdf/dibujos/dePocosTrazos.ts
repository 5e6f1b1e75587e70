import type { Dibujado } from "./dibujos.ts";
import { deCuatroRayas } from "./esquemasDeRayas.ts";
import { cabeEn, completar, juntar, seTocan } from "./torcidos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA, type Sitio, sitioDeRaya } from "./trazados.ts";

type DeTrazos = Pick<Dibujado, "torcidos" | "rayas" | "inclinadas" | "cajas" | "tenidos">;

interface Escrito extends Sitio {
  readonly texto: string;
}

/** Una tabla, que puede no serlo. */
interface Cuadros extends Raya {
  readonly celdas: readonly Raya[];
}

/** Lo que puede faltar entre dos trazos del mismo dibujo: un recuadro deja tres puntos alrededor de lo que lleva. */
const HOLGURA = 3.5;

/**
 * Los dibujos de tan pocos trazos que no lo parecen, pero con una forma que no tiene nada escrito: ni una tabla, ni un recuadro, ni
 * un subrayado.
 */
export function dibujosDePocosTrazos(
  pintado: DeTrazos,
  escritos: readonly Escrito[],
  rejas: readonly Cuadros[],
): readonly Sitio[] {
  const { torcidos, rayas, cajas, inclinadas, tenidos } = pintado;
  if (Math.max(torcidos.length, rayas.length, cajas.length) > RAYAS_DE_UNA_PAGINA) return [];
  const partes = [...rayas.map(sitioDeRaya), ...cajas.map(sitioDeRaya), ...torcidos];
  const aspas = aspasDe(torcidos, inclinadas);
  const vacias = [
    ...escalasDe(rayas),
    ...mallasDe(rayas),
    ...cuadrosDe(rejas, [...tenidos.map(sitioDeRaya), ...cajas.map(sitioDeRaya), ...torcidos]),
    ...aspas,
    ...recipientesDe(torcidos, rayas),
    ...curvasSolas(torcidos, partes, escritos),
    ...muestrasDe(torcidos, [...torcidos, ...rayas.map(sitioDeRaya)], escritos),
    ...hojasDe([...cajas, ...deCuatroRayas(rayas)], escritos),
  ].filter((semilla) => !escritos.some((escrito) => seTocan(escrito, semilla, -1)));
  // La imagen que falta puede llevar su nombre en medio; una palabra tachada no llena ningún recuadro.
  const conNombre = aspas.filter((aspa) => cajas.some((caja) => esElMismo(sitioDeRaya(caja), aspa)));
  const semillas = [...vacias, ...conNombre, ...recuadrosConPie(cajas, escritos), ...barrasMedidas(pintado)];
  return completar(semillas, partes, HOLGURA);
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

const RAYAS_DE_UNA_MALLA = 12;
/** Entre las rayas de una tabla cabe al menos una letra. */
const PASO_DE_MALLA = 8;

/** Un papel milimetrado: muchas rayas iguales en las dos direcciones, y tan juntas que entre ellas no se puede escribir. */
function mallasDe(rayas: readonly Raya[]): readonly Sitio[] {
  const tumbar = ({ x, fin, abajo, arriba }: Raya): Raya => ({ x: abajo, fin: arriba, abajo: x, arriba: fin });
  const seguidasDe = (todas: readonly Raya[]) =>
    [
      ...Map.groupBy(
        todas.filter(({ x, fin, abajo, arriba }) => fin - x > PASO_DE_MALLA && arriba - abajo < 1),
        ({ x, fin }) => `${Math.round(x)} ${Math.round(fin)}`,
      ).values(),
    ]
      .filter((iguales) => {
        const alturas = [...new Set(iguales.map(({ abajo }) => abajo))].toSorted((una, otra) => una - otra);
        return (
          alturas.length >= RAYAS_DE_UNA_MALLA &&
          alturas.slice(1).every((altura, i) => altura - alturas[i]! < PASO_DE_MALLA)
        );
      })
      .map((iguales) => iguales.map(sitioDeRaya).reduce(juntar));
  const [tumbadas, dePie] = [seguidasDe(rayas), seguidasDe(rayas.map(tumbar))];
  const cruzadas = dePie.map(({ x, y, ancho, alto }) => ({ x: y, y: x, ancho: alto, alto: ancho }));
  return tumbadas.filter((una) => cruzadas.some((otra) => esElMismo(una, otra, PASO_DE_MALLA)));
}

/** Tres de los cuatro cuadros de un rectángulo, pintados o rodeados, son una fracción: en una tabla, alguna celda dice algo. */
const cuadrosDe = (rejas: readonly Cuadros[], pintado: readonly Sitio[]): readonly Sitio[] =>
  rejas
    .filter(({ celdas }) => {
      const marcados = celdas.filter(({ x, fin, abajo, arriba }) => {
        const medio = { x: (x + fin) / 2, y: (abajo + arriba) / 2, ancho: 0, alto: 0 };
        return pintado.some((uno) => seTocan(medio, uno, 0));
      });
      return marcados.length > 0 && marcados.length < celdas.length;
    })
    .map(sitioDeRaya);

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

const esElMismo = (uno: Sitio, otro: Sitio, holgura = 1): boolean =>
  (["x", "y", "ancho", "alto"] as const).every((lado) => estaCerca(uno[lado], otro[lado], holgura));

const sinRepetir = (sitios: readonly Sitio[]): readonly Sitio[] =>
  sitios.filter((uno, i) => sitios.findIndex((otro) => esElMismo(uno, otro)) === i);

const hayTextoEnSuFila = (fila: Sitio, escritos: readonly Sitio[]): boolean =>
  escritos.some(({ y, alto }) => y + alto / 2 > fila.y && y + alto / 2 < fila.y + fila.alto);

/** En cuál de las dos está un trozo de un aspa; en medio, en las dos. */
function diagonalDe(trozo: Sitio, { x, y, ancho, alto }: Sitio): "sube" | "baja" | "las dos" | undefined {
  const [deLado, deAlto] = [(trozo.x + trozo.ancho / 2 - x) / ancho, (trozo.y + trozo.alto / 2 - y) / alto];
  const [sube, baja] = [estaCerca(deLado, deAlto, 0.05), estaCerca(deLado, 1 - deAlto, 0.05)];
  return sube && baja ? "las dos" : sube ? "sube" : baja ? "baja" : undefined;
}

const PARED = 40;
/** Con más, son las barras de un código o un rayado. */
const PAREDES_DE_UNA_PAGINA = 100;
const ANCHO = [12, 200] as const;

/** Un tubo de ensayo o un vaso: dos paredes iguales y un fondo, derecho o redondo, y abierto por arriba, como no lo está ninguna celda. */
function recipientesDe(torcidos: readonly Sitio[], rayas: readonly Raya[]): readonly Sitio[] {
  const paredes = rayas.filter(({ x, fin, abajo, arriba }) => fin - x < 1 && arriba - abajo > PARED);
  if (paredes.length > PAREDES_DE_UNA_PAGINA) return [];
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

const CURVA = 60;

/**
 * Una viga deformada, encima de la que no lo está: unas rayas con alguna curva larga y nada escrito, en medio del texto. Lo que
 * adorna una página se sale de él, y la curva de un recuadro redondo lo ocupa entero.
 */
function curvasSolas(
  torcidos: readonly Sitio[],
  partes: readonly Sitio[],
  escritos: readonly Escrito[],
): readonly Sitio[] {
  const largas = torcidos.filter(({ ancho, alto }) => Math.max(ancho, alto) > CURVA);
  if (largas.length === 0 || escritos.length === 0) return [];
  const texto = escritos.reduce<Sitio>(juntar, escritos[0]!);
  return completar(largas, partes, 1).filter((entera) => {
    const suyas = partes.filter((parte) => cabeEn(parte, entera));
    return (
      Math.min(entera.ancho, entera.alto) > CURVA &&
      cabeEn(entera, texto) &&
      sinRepetir(suyas).length >= TRAZOS &&
      largas.some((curva) => cabeEn(curva, entera) && !esElMismo(curva, entera, CURVA / 4))
    );
  });
}

const TRAZOS = 3;

const MUESTRAS = 3;
/** Los iconos con que alguien da su dirección, o una licencia, son menores. */
const LADO_DE_MUESTRA = 28;

/** Unas flechas torcidas, o unos símbolos, en fila y sin nada escrito: cada uno es pequeño, y juntos enseñan cómo es cada opción. */
function muestrasDe(
  torcidos: readonly Sitio[],
  trazos: readonly Sitio[],
  escritos: readonly Escrito[],
): readonly Sitio[] {
  if (escritos.length === 0) return [];
  const texto = escritos.reduce<Sitio>(juntar, escritos[0]!);
  const muestras = completar(torcidos, trazos, HOLGURA).filter(
    (una) =>
      Math.min(una.ancho, una.alto) > LADO_DE_MUESTRA &&
      cabeEn(una, texto) &&
      torcidos.filter((trazo) => cabeEn(trazo, una)).length > 1,
  );
  const filas = Map.groupBy(muestras, ({ y, alto }) => Math.round((y + alto / 2) / LADO_DE_MUESTRA));
  return [...filas.values()].flatMap((fila) => {
    const entera = fila.reduce(juntar);
    return fila.length >= MUESTRAS && !hayTextoEnSuFila(entera, escritos) ? [entera] : [];
  });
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
    return distintas.length >= HOJAS && vanSueltas && !hayTextoEnSuFila(entera, escritos) ? [entera] : [];
  });
}

const PARTES_DE_UNA_BARRA = 3;
/** Lo más que mide la punta de una flecha, y lo que separa la que mide una parte de ella. */
const [PUNTA, HASTA_SU_MEDIDA] = [8, 15];

/** Una barra partida en trozos, cada uno con una flecha encima o debajo que dice lo que mide: sin ella parecería una fila de una tabla. */
function barrasMedidas({ torcidos, rayas, cajas }: DeTrazos): readonly Sitio[] {
  const puntas = torcidos.filter(({ ancho, alto }) => Math.max(ancho, alto) < PUNTA);
  if (puntas.length < PARTES_DE_UNA_BARRA) return [];
  const tienePunta = (x: number, y: number) => puntas.some((punta) => seTocan({ x, y, ancho: 0, alto: 0 }, punta, 3));
  const medidas = rayas.filter(
    ({ x, fin, abajo, arriba }) => arriba - abajo < 1 && tienePunta(x, abajo) && tienePunta(fin, abajo),
  );
  const filas = Map.groupBy(cajas, ({ abajo, arriba }) => `${Math.round(abajo)} ${Math.round(arriba)}`);
  return [...filas.values()].flatMap((fila) => {
    const suyas = fila.flatMap((parte) => {
      const medida = medidas.find(
        ({ x, fin, abajo }) =>
          estaCerca(x, parte.x, 4) &&
          estaCerca(fin, parte.fin, 4) &&
          Math.min(Math.abs(abajo - parte.arriba), Math.abs(parte.abajo - abajo)) < HASTA_SU_MEDIDA,
      );
      return medida ? [juntar(sitioDeRaya(parte), sitioDeRaya(medida))] : [];
    });
    return suyas.length >= PARTES_DE_UNA_BARRA && suyas.length === fila.length ? [suyas.reduce(juntar)] : [];
  });
}

const PIE_DE_FIGURA =
  /^(?:fig(?:ur[ea])?|ilustraci[óo]n|esquema|abb(?:ildung)?)\.? ?\d+(?:[.-]\d+)*(?:[.:]| [–—-]|$)/iu;
const RECUADROS = 3;
const ENTRE_RECUADROS = 35;

/** Unos recuadros sueltos con un nombre, sin flechas entre ellos, parecerían una tabla; pero su pie dice que son una figura. */
function recuadrosConPie(cajas: readonly Raya[], escritos: readonly Escrito[]): readonly Sitio[] {
  const sueltos = sinRepetir(cajas.map(sitioDeRaya)).filter((una, _, todos) =>
    todos.every((otra) => otra === una || !seTocan(una, otra, 1)),
  );
  if (sueltos.length < RECUADROS) return [];
  return escritos
    .filter(({ texto }) => PIE_DE_FIGURA.test(texto))
    .flatMap((pie) => {
      const encima = sueltos.filter(({ y }) => y > pie.y + pie.alto);
      const cerca = encima.filter(({ y }) => y < pie.y + pie.alto + ENTRE_RECUADROS);
      return completar(cerca, encima, ENTRE_RECUADROS).filter((entera) => {
        const suyos = encima.filter((uno) => cabeEn(uno, entera));
        // Tampoco a un lado: la letra de cada respuesta puede ir en el suyo.
        const aSuAltura = escritos.filter(({ y, alto }) => y < entera.y + entera.alto && y + alto > entera.y);
        return (
          suyos.length >= RECUADROS && aSuAltura.every((escrito) => suyos.some((uno) => cabeEn(escrito, uno, HOLGURA)))
        );
      });
    });
}
