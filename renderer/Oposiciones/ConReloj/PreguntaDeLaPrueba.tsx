import { useEffect, useId } from "react";
import type { PruebaDeOposicion } from "../../../bridge/contrato/oposiciones.ts";
import { type LenguaDeOposicion, lenguaDelTexto, letrasDeOpcion } from "../../../comun/oposiciones/paquete.ts";
import { Boton, Insignia, Losa } from "../../kit/index.ts";
import { usarTeclasDeRespuesta } from "../../piezas/respuestas/index.ts";
import estilos from "../Oposiciones.module.css";
import { TextoDelCaso } from "../piezas/Caso.tsx";
import { Opciones } from "../piezas/Opciones.tsx";
import { Texto } from "../piezas/Texto.tsx";
import type { PruebaEnMarcha } from "./pruebaEnMarcha.ts";

interface Props {
  readonly prueba: PruebaDeOposicion;
  readonly enMarcha: PruebaEnMarcha;
  readonly lengua: LenguaDeOposicion;
  readonly aLaVista: boolean;
}

const SOLO_EN = { es: "Esta pregunta sólo está en castellano.", ca: "Esta pregunta sólo está en catalán." } as const;

const enfocar = (id: string) => document.getElementById(id)?.focus({ preventScroll: true });

export function PreguntaDeLaPrueba({ prueba, enMarcha, lengua, aLaVista }: Props) {
  const { preguntas, escenarios } = prueba;
  const { i, elegidas, marcadas, preguntando, seAcabo, elegir, ir, marcar, preguntar } = enMarcha;
  const { ref, n, enunciado, opciones, parte, escenario, anulada, reserva } = preguntas[i]!;
  const id = useId();
  const elegida = elegidas[ref] ?? null;
  const marcada = marcadas.has(ref);
  const esLaUltima = i === preguntas.length - 1;
  const caso = escenario === null ? null : escenarios[escenario]!;
  const enOtra = lenguaDelTexto(enunciado, lengua);

  useEffect(() => enfocar(`${id}-pasar`), [id]);
  // Con otra pestaña delante o una pregunta abierta, la tecla es para eso: cambiaría una respuesta sin que se viera.
  const seOye = aLaVista && preguntando === null && !seAcabo;
  usarTeclasDeRespuesta(seOye ? opciones.length : 0, (sitio) => {
    elegir(letrasDeOpcion[sitio]!);
    enfocar(`${id}-pasar`); // con el teclado se contesta con una letra y se sigue con Intro
  });

  return (
    <>
      {caso && (
        <Losa titulo={caso.titulo ? <Texto de={caso.titulo} lengua={lengua} /> : "El caso"}>
          <TextoDelCaso caso={caso} lengua={lengua} />
        </Losa>
      )}
      <Losa>
        <div className="columna-16">
          <div className={estilos.fila}>
            <p className={estilos.nota}>
              {parte}
              {n !== null && ` · pregunta ${n}`}
            </p>
            {reserva && <Insignia>De reserva: no cuenta</Insignia>}
            {anulada && <Insignia>Anulada: no cuenta</Insignia>}
            {marcada && <Insignia tono="aviso">Para revisar</Insignia>}
          </div>
          {enOtra !== lengua && <p className={estilos.nota}>{SOLO_EN[enOtra]}</p>}
          <p id={id} className={estilos.enunciado}>
            <Texto de={enunciado} lengua={lengua} />
          </p>
          <Opciones
            key={ref}
            pregunta={id}
            opciones={opciones}
            lengua={lengua}
            elegida={elegida}
            cerrada={seAcabo}
            alElegir={elegir}
          />
          <p className={estilos.nota}>
            Con el teclado: las teclas 1-{opciones.length} o a-{letrasDeOpcion[opciones.length - 1]} eligen; las flechas
            se mueven entre las opciones.
          </p>
          <div className={estilos.fila}>
            <Boton icono="izquierda" disabled={i === 0} onClick={() => ir(i - 1)}>
              Anterior
            </Boton>
            <Boton
              id={`${id}-pasar`}
              variante={elegida ? "primario" : "secundario"}
              onClick={() => (esLaUltima ? preguntar("entregar") : ir(i + 1))}
            >
              {esLaUltima ? "Entregar" : elegida ? "Siguiente" : "Saltar"}
            </Boton>
            <Boton tamano="sm" variante="fantasma" onClick={marcar}>
              {marcada ? "Quitar la marca" : "Marcar para revisar"}
            </Boton>
            {elegida && (
              <Boton tamano="sm" variante="fantasma" disabled={seAcabo} onClick={() => elegir(null)}>
                Dejarla en blanco
              </Boton>
            )}
          </div>
        </div>
      </Losa>
    </>
  );
}
