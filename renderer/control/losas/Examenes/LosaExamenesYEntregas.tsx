import { contarDiasEntre, formatearFechaCorta, formatearMarcaDeTiempo } from "../../../../comun/tiempo/fechas.ts";
import { AlmacenDeHoy, irAAsignatura } from "../../../almacenes/index.ts";
import { EstadoDeCarga, Insignia, Losa, PuntoDeColor, usarCarga } from "../../../kit/index.ts";
import { IrASeccion } from "../../../piezas/index.ts";
import estilos from "../losas.module.css";
import { describirNotaProbable } from "./notaProbable.ts";
import { type ExamenOEntrega, traerExamenesYEntregas } from "./traerExamenes.ts";

/** Lo que viene en el calendario, con la nota probable de cada examen. */
export function LosaExamenesYEntregas() {
  const carga = usarCarga(traerExamenesYEntregas);
  return (
    <Losa
      nivel={3}
      titulo="Exámenes y entregas"
      ayuda="Los próximos exámenes y entregas del calendario de este curso, con los días que faltan. Debajo de cada examen va la nota probable de su asignatura, entre cuánto y cuánto y de dónde sale, o que todavía no hay base. Si ORVELA ha hecho sola la previsión de «Lo que va a caer», también lo dice."
      accion={<IrASeccion cual="calendario">Calendario</IrASeccion>}
    >
      <EstadoDeCarga carga={carga}>
        {({ lista, mas, hayMasSinMirar }) =>
          lista.length === 0 ? (
            <p className={estilos.nota}>
              {hayMasSinMirar
                ? "Entre los próximos cincuenta eventos del calendario no hay ningún examen ni entrega."
                : "No hay exámenes ni entregas apuntados en el calendario."}
            </p>
          ) : (
            <div className="columna-16">
              <ul className="columna-16">
                {lista.map((cual) => (
                  <LoQueViene key={cual.evento.id} {...cual} />
                ))}
              </ul>
              {mas > 0 && (
                <p className={estilos.nota}>{mas === 1 ? "Hay uno más" : `Hay ${mas} más`} en el calendario.</p>
              )}
            </div>
          )
        }
      </EstadoDeCarga>
    </Losa>
  );
}

function LoQueViene({ evento, dia, nota, previstoEl }: ExamenOEntrega) {
  const hoy = AlmacenDeHoy((reloj) => reloj.hoy);
  const { titulo, tipo, asignatura_id, asignatura_nombre, asignatura_color } = evento;
  return (
    <li className="columna-4">
      <p className={estilos.fila}>
        {asignatura_color && <PuntoDeColor color={asignatura_color} tam={9} />}
        <span className={estilos.titulo}>{titulo}</span>
        {asignatura_nombre && !titulo.includes(asignatura_nombre) && (
          <span className={estilos.nota}>{asignatura_nombre}</span>
        )}
        <Insignia tono="aviso">{tipo === "examen" ? "Examen" : "Entrega"}</Insignia>
      </p>
      <p>
        {formatearFechaCorta(dia)} · {decirCuantoFalta(contarDiasEntre(hoy, dia))}
      </p>
      {tipo === "examen" && <p className={estilos.nota}>{describirNotaProbable(nota)}</p>}
      {previstoEl !== null && asignatura_id !== null && (
        <p className={estilos.nota}>
          «Lo que va a caer» se hizo sola el {formatearMarcaDeTiempo(previstoEl)}, en su pestaña de la asignatura.{" "}
          <button
            type="button"
            className="enlace"
            aria-label={`Ver lo que va a caer en ${titulo}`}
            onClick={() => irAAsignatura(asignatura_id, "caer")}
          >
            Ver lo que va a caer
          </button>
        </p>
      )}
    </li>
  );
}

function decirCuantoFalta(dias: number): string {
  if (dias < 0) return "en curso";
  if (dias === 0) return "hoy";
  return dias === 1 ? "mañana" : `faltan ${dias} días`;
}
