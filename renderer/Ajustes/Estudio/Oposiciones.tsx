import { rangoDelTopeDeModulo } from "../../../comun/memoria.ts";
import { fechaEnGuiones } from "../../../comun/tiempo/fechas.ts";
import {
  AlmacenDeAvisos,
  AlmacenDeNavegacion,
  AlmacenDeOposiciones,
  hayOposicionActiva,
  nombreDeLaOposicion,
} from "../../almacenes/index.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { BotonQuePregunta, TopeDeTarjetas } from "../../piezas/index.ts";
import { Alerta } from "../Alerta.tsx";
import comunes from "../losas.module.css";
import estilos from "./Estudio.module.css";
import { ElegirOposicion } from "./ElegirOposicion.tsx";
import { lineaDelPaquete } from "./frasesDeOposiciones.ts";
import { ParteDeModulo } from "./ParteDeModulo.tsx";
import { usarModulo } from "./usarModulo.ts";
import { VerDetalles } from "./VerDetalles.tsx";

const LO_QUE_HACE =
  "Si preparas una oposición y te han dado su fichero, añádelo aquí una vez: tendrás su temario, sus tests y su glosario, y lo que falles irá a tu repaso. Si sólo tienes el programa, da de alta un curso en Estudios y pégalo en su temario.";

async function quitarla(clave: string): Promise<void> {
  const quitada = await AlmacenDeOposiciones.getState().quitar(clave);
  if (quitada) AlmacenDeAvisos.getState().mostrar("Oposición quitada. Tus tarjetas y tus tests siguen guardados.");
}

export function Oposiciones() {
  const { estado, fallo } = usarModulo(AlmacenDeOposiciones);
  const { interruptor, atar, tope } = AlmacenDeOposiciones.getState();
  const hayAlguna = estado !== null && estado.oposiciones.length > 0;
  return (
    <Losa ancla="ajuste-oposiciones" titulo="Oposiciones" ayudaDe="ajustes-oposiciones">
      {fallo && <p>No se ha podido leer qué oposiciones tienes. Prueba a cerrar y abrir Ajustes.</p>}
      {estado && (
        <div className="columna-24">
          {!hayAlguna && <p className={comunes.nota}>{LO_QUE_HACE}</p>}
          {estado.oposiciones.map(({ clave, nombre, activa, trae, aviso, detalles, ...atadura }) => (
            <ParteDeModulo
              key={clave}
              nombre={nombre.es}
              pie={
                trae
                  ? `${lineaDelPaquete(trae)}. Al día del ${fechaEnGuiones(trae.actualizado)}.${activa ? "" : " Apagada: no sale en la barra lateral ni en el repaso."}`
                  : "Su fichero no se puede leer."
              }
              activa={activa}
              disabled={!trae && !activa}
              alCambiar={(encendida) => interruptor(clave, encendida)}
              modulo={estado}
              atadura={trae && atadura}
              alAtar={(asignatura) => atar(clave, asignatura)}
            >
              {aviso && <Alerta>{aviso}</Alerta>}
              <VerDetalles detalles={detalles} />
              <BotonQuePregunta
                pregunta={`¿Quitar ${nombre.es}? No se borra lo que has estudiado: tus tarjetas y tus tests se quedan guardados y vuelven si la añades otra vez.`}
                si="Sí, quitarla"
                alConfirmar={() => void quitarla(clave)}
              >
                Quitar
              </BotonQuePregunta>
            </ParteDeModulo>
          ))}
          <ElegirOposicion esLaPrimera={!hayAlguna} />
          {hayAlguna && (
            <TopeDeTarjetas
              etiqueta="Tarjetas de oposición en el repaso, como mucho al día"
              tope={estado.tope}
              rango={rangoDelTopeDeModulo}
              guardar={tope}
            >
              Aparte del tope de las asignaturas. De 0 a 100; a cero no sale ninguna y no se borra nada.
            </TopeDeTarjetas>
          )}
          {hayOposicionActiva(estado) && (
            <div>
              <Boton
                variante="fantasma"
                className={estilos.largo}
                onClick={() => AlmacenDeNavegacion.getState().ir("oposiciones")}
              >
                Ir a {nombreDeLaOposicion(estado)}
              </Boton>
            </div>
          )}
        </div>
      )}
    </Losa>
  );
}
