import { useEffect, useState } from "react";
import type { PreguntaDelExamen, ResultadoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { AlmacenDeAvisos } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { usarDialogoDe } from "../../piezas/index.ts";
import { DialogoDeConfirmar } from "../DialogoDeConfirmar.tsx";
import { ReportarPregunta } from "../ReportarPregunta.tsx";
import type { ExamenAbierto } from "./abrirExamen.ts";
import { estaCerrada } from "./examenEnMarcha.ts";
import { ListaDePreguntas } from "./ListaDePreguntas.tsx";
import { PasarDePregunta } from "./PasarDePregunta.tsx";
import { Pregunta } from "./Pregunta.tsx";
import { Reloj } from "./Reloj.tsx";
import estilos from "./SalaDeExamen.module.css";
import { decirLasSinComprobar, explicarEntrega } from "./textosDeEntrega.ts";
import { usarTeclas } from "./usarTeclas.ts";

interface Props extends ExamenAbierto {
  readonly alDejarlo: () => void;
  readonly alCorregir: (resultado: ResultadoDeExamen) => void;
}

/** Contestar: la pregunta, el reloj y la lista de todas. */
export function SalaDeExamen({ examen, almacen, inicio, alDejarlo, alCorregir }: Props) {
  const enMarcha = almacen();
  const { preguntas, actual, posicion, comprobaciones, corrigiendo } = enMarcha;
  const pregunta = preguntas[actual]!;
  const [dialogo, preguntar] = useState<"dejar" | "entregar" | null>(null);
  const reporte = usarDialogoDe<PreguntaDelExamen>();
  usarTeclas(enMarcha, examen.sin_volver);
  const sinComprobar = Object.values(comprobaciones).filter(({ idioma }) => idioma?.pendiente).length;

  const { comprobar } = enMarcha;
  useEffect(() => void comprobar(), [actual, comprobar]);

  const corregir = async () => {
    preguntar(null);
    const resultado = await enMarcha.corregir();
    if (resultado) alCorregir(resultado);
    return Boolean(resultado);
  };
  // Nadie lo ha pedido: sin decirlo, perder de vista la pregunta parecería un fallo.
  const corregirSinTiempo = async () => {
    if (await corregir()) {
      AlmacenDeAvisos.getState().mostrar("Se acabó el tiempo: se ha corregido con lo que llevabas.");
    }
  };
  const dejar = () => {
    preguntar(null);
    enMarcha.enviarSegundos();
    alDejarlo();
  };

  return (
    <div className={`columna-24 ${estilos.pagina}`}>
      <header className={estilos.cabecera}>
        <div className={estilos.rotulo}>
          <h2>{examen.titulo}</h2>
          <p className={estilos.datos}>{resumir(preguntas, actual, examen.sin_volver)}</p>
        </div>
        <div className={estilos.botones}>
          <Reloj
            inicio={inicio}
            limite={examen.tiempo_limite_seg}
            alPasarUnSegundo={enMarcha.pasarUnSegundo}
            alAcabarse={() => void corregirSinTiempo()}
          />
          <Boton variante="fantasma" onClick={() => preguntar("dejar")}>
            Dejarlo para luego
          </Boton>
          <Boton variante="primario" icono="comprobado" cargando={corrigiendo} onClick={() => preguntar("entregar")}>
            Terminar y corregir
          </Boton>
        </div>
      </header>
      <div className={estilos.cuerpo}>
        <Pregunta
          key={pregunta.respuesta_id}
          examen={examen}
          pregunta={pregunta}
          cerrada={estaCerrada(examen, posicion, pregunta)}
          enMarcha={enMarcha}
          pie={
            <>
              <PasarDePregunta examen={examen} enMarcha={enMarcha} alAcabar={() => preguntar("entregar")} />
              <Boton variante="fantasma" tamano="sm" onClick={() => reporte.abrir(pregunta)}>
                Esta pregunta está mal
              </Boton>
            </>
          }
        />
        <ListaDePreguntas
          examen={examen}
          preguntas={preguntas}
          actual={actual}
          posicion={posicion}
          alIr={enMarcha.ir}
        />
      </div>

      <DialogoDeConfirmar
        abierto={dialogo === "dejar"}
        titulo="Dejarlo para luego"
        volver="Seguir con el examen"
        boton="Dejarlo"
        alCerrar={() => preguntar(null)}
        alConfirmar={dejar}
      >
        <p>
          Lo que llevas contestado ya está guardado: se guarda cada vez que marcas una opción, así que puedes volver
          cuando quieras y seguir donde lo dejaste.
          {examen.tiempo_limite_seg !== null &&
            " Pero le pusiste tiempo, y el reloj no se para: sigue corriendo aunque cierres ORVELA."}{" "}
          {decirLasSinComprobar(sinComprobar, "si lo dejas ahora")}
        </p>
      </DialogoDeConfirmar>
      <DialogoDeConfirmar
        abierto={dialogo === "entregar"}
        titulo="Terminar y corregir"
        volver="Seguir"
        boton="Corregir"
        icono="comprobado"
        cargando={corrigiendo}
        alCerrar={() => preguntar(null)}
        alConfirmar={() => void corregir()}
      >
        <p>{explicarEntrega({ examen, preguntas, posicion, sinComprobar })}</p>
      </DialogoDeConfirmar>
      <ReportarPregunta
        abierto={reporte.abierto}
        pregunta={reporte.cosa?.pregunta_id ?? null}
        texto="Se saca del banco y queda apuntada para que la mires después, con lo que escribas aquí. Esta respuesta tuya no se pierde: el examen sigue como está."
        ejemplo="Dos respuestas valen, la correcta no lo es, está mal escrita…"
        exito="Apuntada. No volverá a salir hasta que la revises."
        alCerrar={reporte.cerrar}
      />
    </div>
  );
}

function resumir(preguntas: readonly PreguntaDelExamen[], actual: number, sinVolver: boolean): string {
  const contestadas = preguntas.filter(({ respuesta }) => respuesta).length;
  const paraRevisar = preguntas.filter((una) => una.para_revisar).length;
  return [
    `Pregunta ${actual + 1} de ${preguntas.length}`,
    `${contestadas} ${contestadas === 1 ? "contestada" : "contestadas"}`,
    ...(paraRevisar > 0 ? [`${paraRevisar} para revisar`] : []),
    ...(sinVolver ? ["sin volver atrás"] : []),
  ].join(" · ");
}
