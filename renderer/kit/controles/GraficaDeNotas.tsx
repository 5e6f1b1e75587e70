import estilos from "./GraficaDeNotas.module.css";

interface PropsDeGraficaDeNotas {
  readonly notas: readonly { readonly examen_id: number; readonly nota: number }[];
}

const ANCHO = 600;
const ALTO = 120;
const MARGEN = 8;

const aLoAlto = (nota: number) => MARGEN + (1 - nota / 10) * (ALTO - 2 * MARGEN);

/** Las notas sobre 10, de la más antigua a la última. Acompaña a un texto que ya dice lo que importa. */
export function GraficaDeNotas({ notas }: PropsDeGraficaDeNotas) {
  const puntos = notas.map(({ examen_id, nota }, i) => ({
    clave: examen_id,
    x: notas.length === 1 ? ANCHO / 2 : MARGEN + (i * (ANCHO - 2 * MARGEN)) / (notas.length - 1),
    y: aLoAlto(nota),
  }));
  return (
    <svg className={estilos.grafica} viewBox={`0 0 ${ANCHO} ${ALTO}`} aria-hidden="true">
      <line className={estilos.cinco} x1={0} x2={ANCHO} y1={aLoAlto(5)} y2={aLoAlto(5)} />
      <polyline className={estilos.raya} points={puntos.map(({ x, y }) => `${x},${y}`).join(" ")} />
      {puntos.map(({ clave, x, y }) => (
        <circle key={clave} className={estilos.punto} cx={x} cy={y} r={4} />
      ))}
    </svg>
  );
}
