interface PropsDeAnillo {
  readonly fraccion: number;
  readonly tam?: number;
  readonly grosor?: number;
}

export function AnilloDeProgreso({ fraccion, tam = 64, grosor = 5 }: PropsDeAnillo) {
  const radio = 32 - grosor / 2 - 3;
  const vuelta = 2 * Math.PI * radio;
  const arco = Number.isFinite(fraccion) ? Math.min(Math.max(fraccion, 0), 1) * vuelta : 0;
  const comunes = { cx: 32, cy: 32, r: radio, fill: "none", strokeWidth: grosor };
  return (
    <svg width={tam} height={tam} viewBox="0 0 64 64" aria-hidden="true" focusable="false">
      <circle {...comunes} stroke="var(--borde-control)" strokeOpacity={0.4} />
      {/* Con arco 0, los extremos redondos pintarían un punto suelto. */}
      {arco > 0 && (
        <circle
          {...comunes}
          stroke="var(--accion)"
          strokeLinecap="round"
          strokeDasharray={`${arco} ${vuelta}`}
          transform="rotate(-90 32 32)"
        />
      )}
    </svg>
  );
}
