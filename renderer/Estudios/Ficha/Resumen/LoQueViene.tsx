import type { ProximaFecha, SituacionDeAsignatura } from "../../../../bridge/contrato/asignaturas.ts";
import { describirVencimiento, diaDeUnaFecha, formatearFechaCorta } from "../../../../comun/tiempo/fechas.ts";
import { diasDeTareasVencidas, diasHastaLoProximo } from "../../../../comun/tiempo/horizontes.ts";
import { AlmacenDeHoy, AlmacenDeNavegacion } from "../../../almacenes/index.ts";
import { Boton, Esqueleto, Insignia, Losa } from "../../../kit/index.ts";
import estilos from "./Resumen.module.css";
import type { PropsDelResumen } from "./propsDelResumen.ts";

const AYUDA = `Los exámenes y entregas de esta asignatura en el calendario, y sus tareas pendientes con fecha, de aquí a ${diasHastaLoProximo} días. Los exámenes y las entregas tienen el sitio antes que las tareas. Las tareas vencidas salen también si vencieron hace ${diasDeTareasVencidas} días o menos; las más viejas siguen en la pestaña Tareas.`;

export const LoQueViene = ({ resumen, fallo, soloLectura, alPestana }: PropsDelResumen) => (
  <Losa titulo="Lo que viene" nivel={3} ayuda={AYUDA} className={estilos.losa}>
    {resumen ? <Fechas {...resumen} /> : fallo === null && <Esqueleto alto={96} rotulo="Mirando lo que viene" />}
    {!soloLectura && resumen?.proximos && (
      <div className="fila">
        <Boton
          variante="fantasma"
          tamano="sm"
          icono="calendario"
          aRas="principio"
          onClick={() => AlmacenDeNavegacion.getState().ir("calendario")}
        >
          Calendario
        </Boton>
        <Boton variante="fantasma" tamano="sm" icono="tareas" onClick={() => alPestana("tareas")}>
          Sus tareas
        </Boton>
      </div>
    )}
  </Losa>
);

function Fechas({ proximos, masProximos }: SituacionDeAsignatura) {
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  if (proximos === null) return <p>Es de un curso cerrado: ya no viene nada.</p>;
  if (proximos.length === 0) {
    return (
      <p>Nada apuntado en los próximos {diasHastaLoProximo} días: ni exámenes, ni entregas, ni tareas con fecha.</p>
    );
  }
  return (
    <>
      <ul className={estilos.lista}>
        {proximos.map((fecha) => (
          <Fecha key={`${fecha.que}:${fecha.id}`} fecha={fecha} hoy={hoy} />
        ))}
      </ul>
      {masProximos > 0 && (
        <p className="nota">{masProximos === 1 ? "Y una cosa más." : `Y ${masProximos} cosas más.`}</p>
      )}
    </>
  );
}

function Fecha({ fecha: { que, titulo, cuando }, hoy }: { readonly fecha: ProximaFecha; readonly hoy: string }) {
  const dia = diaDeUnaFecha(cuando);
  // Un examen de varios días que ya ha empezado es hoy, no ha vencido.
  const cuenta = que !== "tarea" && dia < hoy ? hoy : dia;
  return (
    <li>
      {que === "examen" ? (
        <Insignia tono="aviso">Examen</Insignia>
      ) : (
        <Insignia>{que === "entrega" ? "Entrega" : "Tarea"}</Insignia>
      )}
      <span className={estilos.titulo}>{titulo}</span>
      <time dateTime={dia} title={formatearFechaCorta(dia)} className={estilos.dato}>
        {describirVencimiento(cuenta, hoy)}
      </time>
    </li>
  );
}
