import type { GastoDeIa } from "../../../bridge/contrato/ia.ts";
import type { Conversacion } from "../../../bridge/contrato/orvela.ts";
import { escribirDecimal } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { EstadoDeCarga, Losa, usarCarga } from "../../kit/index.ts";
import { IrASeccion } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./losas.module.css";

const traerLoDelAsistente = async () => {
  const [conversaciones, gasto] = await Promise.all([
    orvela.orvela.conversaciones(),
    orvela.ia.gasto().catch(() => null),
  ]);
  return { ultima: conversaciones[0] ?? null, gasto };
};

/** Lo último que se habló con Orvela y lo que cuesta preguntarle. */
export function LosaDelAsistente() {
  const carga = usarCarga(traerLoDelAsistente);
  const esLocal = AlmacenDelProveedorDeIA((proveedor) => proveedor.esLocal);
  return (
    <Losa
      nivel={3}
      titulo="Orvela"
      pie="Desde aquí no se pregunta: se pregunta en su sección, que es donde se ve qué hace y qué propone."
      ayuda="Tu última conversación con Orvela y lo que llevas gastado este mes en preguntarle. Aquí no se pregunta porque cuesta dinero, y la respuesta necesita la pantalla entera para enseñar qué ha hecho y qué te propone."
      accion={<IrASeccion cual="orvela">Ir a Orvela</IrASeccion>}
    >
      <EstadoDeCarga carga={carga} alto={72}>
        {({ ultima, gasto }) => (
          <div className="columna-16">
            {ultima ? (
              <UltimaConversacion {...ultima} />
            ) : (
              <p>
                Todavía no le has preguntado nada. Busca en tu material cuando le preguntas por un tema, y puede
                proponerte un examen, una tarjeta o algo en el calendario.
              </p>
            )}
            <p className={estilos.nota}>{decirLoQueCuesta(gasto, esLocal)}</p>
          </div>
        )}
      </EstadoDeCarga>
    </Losa>
  );
}

const UltimaConversacion = ({ titulo, cuantos, ultimo }: Conversacion) => (
  <div className="columna-4">
    <p className={estilos.nota}>Lo último que hablasteis</p>
    <p className={estilos.nombre}>{titulo ?? "Sin título"}</p>
    <p className={estilos.nota}>
      {contar(cuantos, "mensaje", "mensajes")}
      {ultimo && ` · ${formatearMarcaDeTiempo(ultimo)}`}
    </p>
  </div>
);

function decirLoQueCuesta(gasto: GastoDeIa | null, esLocal: boolean): string {
  if (esLocal) return "El modelo corre en tu ordenador: preguntarle no cuesta dinero.";
  if (gasto === null) {
    return "Preguntarle cuesta dinero. Lo que llevas gastado no se ha podido leer ahora mismo; está en Ajustes → Inteligencia.";
  }
  const suyo = gasto.porFuncion.find(({ funcion }) => funcion === "tutor_chat");
  if (!suyo?.llamadas) {
    return "Preguntarle cuesta dinero, salvo con la capa gratuita de Google. Este mes todavía no le has preguntado nada.";
  }
  const llamadas = contar(suyo.llamadas, "llamada al modelo", "llamadas al modelo");
  return `Preguntarle cuesta dinero: este mes llevas ${escribirDecimal(suyo.centimos / 100, 2)} € en ${llamadas}. Una pregunta puede dar varias vueltas si Orvela consulta tu material.`;
}
