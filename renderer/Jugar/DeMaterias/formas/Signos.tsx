import { type FormEvent, useState } from "react";
import { TextoEnLinea } from "../../../piezas/lectura/index.ts";
import estilos from "../DeMaterias.module.css";
import type { Preguntando } from "../forma.ts";
import { BotonComprobar } from "../../enJuego/BotonComprobar.tsx";
import { ElegirUno } from "./ElegirUno.tsx";
import { Contexto, Enunciado } from "../../enJuego/Enunciado.tsx";

export function Signos({ pregunta, correccion, enviando, responder }: Preguntando<"signos">) {
  const { situacion, enunciado, organismos, opciones } = pregunta;
  const [signos, ponerSignos] = useState<readonly (number | null)[]>([null, null]);
  const dichos = signos.filter((signo) => signo !== null);
  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    void responder({ signos: dichos });
  };
  return (
    <>
      <Contexto texto={situacion} />
      <Enunciado texto={enunciado} />
      <form className={estilos.escribir} onSubmit={comprobar} data-foco="contestar">
        {organismos.map((organismo, i) => (
          <ElegirUno
            key={organismo}
            etiqueta={
              <>
                Para <TextoEnLinea texto={organismo} />
              </>
            }
            opciones={opciones}
            elegida={signos[i] ?? null}
            buena={correccion?.buenas?.[i] ?? null}
            alElegir={(signo) => ponerSignos(signos.with(i, signo))}
          />
        ))}
        <BotonComprobar hecha={correccion !== null} enviando={enviando} disabled={dichos.length < 2} />
      </form>
    </>
  );
}
