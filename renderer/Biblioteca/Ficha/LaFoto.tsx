import { type MouseEvent, useCallback, useLayoutEffect, useRef, useState } from "react";
import { Esqueleto } from "../../kit/index.ts";
import { usarImagen } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./FichaDeFuente.module.css";

interface Props {
  readonly fuente: number;
  readonly titulo: string | null;
}

/** Al pulsarla se acerca por donde se ha pulsado: la letra de unos apuntes no se lee en una foto entera. */
export function LaFoto({ fuente, titulo }: Props) {
  const imagen = usarImagen(useCallback(() => orvela.fuentes.foto(fuente), [fuente]));
  const marco = useRef<HTMLDivElement>(null);
  const [cerca, acercar] = useState<{ readonly x: number; readonly y: number } | null>(null);
  useLayoutEffect(() => {
    const caja = marco.current;
    if (!caja || !cerca) return;
    caja.scrollTo(
      cerca.x * caja.scrollWidth - caja.clientWidth / 2,
      cerca.y * caja.scrollHeight - caja.clientHeight / 2,
    );
  }, [cerca]);

  if (imagen === undefined) return <Esqueleto alto={240} rotulo="Abriendo la foto" />;
  if (imagen === null) return <p className={estilos.sinFoto}>Aquí no se puede ver. Mírala con «Abrir el original».</p>;
  const alPulsar = ({ currentTarget, clientX, clientY, detail }: MouseEvent) => {
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    const conTeclado = detail === 0;
    const sitio = conTeclado ? { x: 0, y: 0 } : { x: (clientX - left) / width, y: (clientY - top) / height };
    acercar(cerca ? null : sitio);
  };
  return (
    <div ref={marco} className={estilos.foto}>
      <button type="button" aria-pressed={cerca !== null} title={cerca ? "Alejarla" : "Acercarla"} onClick={alPulsar}>
        <img src={imagen} alt={titulo || "La foto"} />
      </button>
    </div>
  );
}
