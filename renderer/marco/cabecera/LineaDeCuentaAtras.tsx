import { formatearFechaCorta } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDeNavegacion, usarProximoExamen } from "../../almacenes/index.ts";
import { AlmacenDelAspecto, Icono, PuntoDeColor, unir } from "../../kit/index.ts";
import estilos from "./lineas.module.css";

/** El próximo examen. En el Diario no sale: allí no se viene a estudiar. */
export function LineaDeCuentaAtras() {
  const oculta = AlmacenDelAspecto(({ cuentaAtrasOculta }) => cuentaAtrasOculta);
  const enElDiario = AlmacenDeNavegacion(({ actual }) => actual === "diario");
  const { datos: examen } = usarProximoExamen(!oculta);
  if (oculta || enElDiario || !examen) return null;

  const nombre = examen.asignatura_nombre ?? examen.titulo;
  return (
    <div className={unir(estilos.linea, estilos.cuentaAtras)}>
      <button
        type="button"
        className={estilos.principal}
        title={`${examen.titulo} · ${formatearFechaCorta(examen.dia)}`}
        aria-label={`Examen de ${nombre}: ${examen.cuando}. Abrir el calendario`}
        onClick={() => AlmacenDeNavegacion.getState().ir("calendario", { dia: examen.dia })}
      >
        <PuntoDeColor color={examen.asignatura_color} tam={9} />
        <span className={estilos.nombre}>{nombre}</span> <span className={estilos.dato}>{examen.cuando}</span>
      </button>
      <button
        type="button"
        className={estilos.quitar}
        title="Ocultar. Se vuelve a poner en el Calendario."
        aria-label="Ocultar la cuenta atrás. Se vuelve a poner en el Calendario."
        onClick={() => void AlmacenDelAspecto.getState().ponerCuentaAtrasOculta(true)}
      >
        <Icono nombre="cruz" tam={13} />
      </button>
    </div>
  );
}
