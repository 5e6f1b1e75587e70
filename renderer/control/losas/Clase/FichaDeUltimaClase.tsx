import type { UltimaClase } from "../../../../bridge/contrato/plan.ts";
import { formatearFechaCorta } from "../../../../comun/tiempo/fechas.ts";
import { AlmacenDeBiblioteca, AlmacenDeNavegacion } from "../../../almacenes/index.ts";
import { Boton } from "../../../kit/index.ts";
import estilos from "../losas.module.css";
import { DatosDelMaterial } from "./DatosDelMaterial.tsx";
import { decirLoQueHaSalido } from "./loQueHaSalido.ts";

/** La clase, lo que ya ha salido de ella, y los caminos para seguir. */
export function FichaDeUltimaClase({ clase }: { readonly clase: UltimaClase }) {
  const { fuenteId, titulo, estado, fecha, asignaturaId, asignaturaNombre, temaId, apunteId } = clase;
  const { preguntas, tarjetas, tarjetasHoy, escuchar } = clase;
  const { ir } = AlmacenDeNavegacion.getState();
  const lista = estado === "lista";
  const abrir = (reproducir: boolean) => {
    AlmacenDeBiblioteca.getState().abrirApunte(fuenteId, apunteId, reproducir);
    ir("biblioteca");
  };
  const dia = formatearFechaCorta(fecha);
  return (
    <div className="columna-16">
      <div className="columna-4">
        <p className={estilos.nombre}>{titulo}</p>
        <DatosDelMaterial
          tipo={clase.tipo}
          estado={estado}
          asignatura={asignaturaNombre}
          color={clase.asignaturaColor}
          cuando={clase.fechaEsDeLaClase ? dia : `Entró el ${dia}`}
        />
        {lista && <p className={estilos.nota}>{decirLoQueHaSalido(clase)}</p>}
      </div>
      <div className="fila">
        <Boton tamano="sm" icono="biblioteca" onClick={() => abrir(false)}>
          {apunteId === null ? "Abrir la clase" : "Abrir el apunte"}
        </Boton>
        {escuchar && (
          <Boton tamano="sm" icono="reproducir" onClick={() => abrir(true)}>
            Escucharla
          </Boton>
        )}
        {preguntas > 0 && asignaturaId !== null && (
          <Boton
            tamano="sm"
            icono="examinacion"
            onClick={() => ir("examinacion", { banco: { asignaturaId, texto: "" } })}
          >
            Preguntas de {asignaturaNombre ?? "la asignatura"}
          </Boton>
        )}
        {tarjetasHoy > 0 && (
          <Boton tamano="sm" icono="repaso" onClick={() => ir("repaso", "hoy")}>
            Repasar hoy
          </Boton>
        )}
        {lista && asignaturaId !== null && (
          <Boton tamano="sm" icono="feynman" onClick={() => ir("feynman", { asignaturaId, temaId })}>
            Explicarla
          </Boton>
        )}
      </div>
      {apunteId !== null && preguntas + tarjetas === 0 && (
        <p className={estilos.nota}>
          Las preguntas y las tarjetas se sacan desde el apunte, al final, con su coste delante.
        </p>
      )}
      {preguntas > 0 && asignaturaId !== null && (
        <p className={estilos.nota}>El banco se abre con su asignatura puesta, no sólo con las de esta clase.</p>
      )}
    </div>
  );
}
