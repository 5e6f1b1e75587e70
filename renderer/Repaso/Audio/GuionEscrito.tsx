import { useEffect, useMemo, useRef } from "react";
import type { GuionDeAudio } from "../../../bridge/contrato/audio.ts";
import { partirGuion } from "../../../comun/sonido/vozAlta.ts";
import { AlmacenDelAudioRepaso } from "../../almacenes/index.ts";
import estilos from "./Audio.module.css";
import { ControlesDelAudio } from "./ControlesDelAudio.tsx";
import { GuardarElAudio } from "./GuardarElAudio.tsx";

/** El guion para leerlo, escucharlo o llevárselo. */
export function GuionEscrito({ guion }: { readonly guion: GuionDeAudio }) {
  const estado = AlmacenDelAudioRepaso((audio) => audio.estado);
  const puesto = estado.puesto && estado.tema === guion.tema;
  const partes = useMemo(() => partirGuion(guion.texto), [guion]);
  return (
    <>
      <ControlesDelAudio guion={guion} puesto={puesto} />
      <section aria-label={guion.tema} className={estilos.hoja}>
        <h3>{guion.tema}</h3>
        <TextoDelGuion partes={partes} suena={puesto && !estado.terminado ? estado.tramo : null} />
        <GuardarElAudio guion={guion} partes={partes.length} />
      </section>
    </>
  );
}

interface PropsDelTexto {
  readonly partes: ReturnType<typeof partirGuion>;
  readonly suena: number | null;
}

/** Se puede seguir con la vista lo que se está oyendo. */
function TextoDelGuion({ partes, suena }: PropsDelTexto) {
  const hoja = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const parte = suena === null ? null : hoja.current?.children[suena];
    if (parte instanceof HTMLElement) hoja.current?.scrollTo(0, parte.offsetTop);
  }, [suena]);
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- sin foco, con el teclado no se llegaría al final
    <div ref={hoja} role="group" aria-label="El guion" tabIndex={0} className={estilos.guion}>
      {partes.map(({ desde, texto }, i) => (
        <p key={desde} className={estilos.texto} data-suena={i === suena || undefined}>
          {texto.trim()}
        </p>
      ))}
    </div>
  );
}
