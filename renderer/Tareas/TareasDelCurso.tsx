import { useEffect, useState } from "react";
import type { CuentasDeTareas } from "../../bridge/contrato/tareas.ts";
import { AlmacenDeAvisos, AlmacenDeHoy, AlmacenDelCurso } from "../almacenes/index.ts";
import { Boton, CampoDeSeleccion, Cifra, Esqueleto, Losa } from "../kit/index.ts";
import { NoSeHaLeido } from "../piezas/index.ts";
import { Propuestas } from "../piezas/tareas/index.ts";
import { EnSuTurno, usarTurnos } from "../piezas/turnos/index.ts";
import { filtrosDeTareas } from "./filtrosDeTareas.ts";
import { ListaPorGrupos } from "./ListaPorGrupos.tsx";
import { crearListaDeTareas } from "./listaDeTareas.ts";
import { NuevaTarea } from "./NuevaTarea.tsx";
import estilos from "./Tareas.module.css";

const SIN_ASIGNATURA = "sin";
const EN_ORDEN = ["propuestas", "lista"];

export function TareasDelCurso() {
  const [almacen] = useState(crearListaDeTareas);
  const lista = almacen();
  const hoy = AlmacenDeHoy((dia) => dia.hoy);
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  /** Vacía, todas. */
  const [asignatura, ponerAsignatura] = useState("");
  const [agrupadas, agrupar] = useState(false);
  const [vuelta, ponerVuelta] = useState(0);
  useEffect(() => void almacen.getState().recargar(), [almacen, hoy]);

  const deLaLista = Number(asignatura) || null;
  const esDeLaAsignatura = (suya: number | null) =>
    asignatura === "" || suya === (asignatura === SIN_ASIGNATURA ? null : deLaLista);
  const algoHaCambiado = () => {
    ponerVuelta((antes) => antes + 1);
    return lista.recargar();
  };
  /** Las que se apuntan aquí no llevan fecha. */
  const alApuntar = async (suya: number | null) => {
    const seVe = (lista.filtro === "pendientes" || lista.filtro === "todas") && esDeLaAsignatura(suya);
    if (!seVe) AlmacenDeAvisos.getState().mostrar("Apuntada, aunque con estos filtros no sale.");
    await algoHaCambiado();
  };

  const { seVen, alLlegar } = usarTurnos(EN_ORDEN);

  const leyendo = lista.cuentas === null && lista.fallo === null;
  if (leyendo) return <Esqueleto alto={124} radio={20} rotulo="Leyendo tus tareas" />;
  return (
    <div className="columna-24">
      <h2 className="solo-lector">Tareas</h2>
      {lista.cuentas && <Cuentas {...lista.cuentas} />}
      <NuevaTarea asignaturas={asignaturas} deLaLista={deLaLista} alApuntar={alApuntar} />
      <EnSuTurno id="propuestas" alLlegar={alLlegar}>
        <Propuestas
          asignaturaId={deLaLista}
          titulo="De tus exámenes, entregas y avisos"
          vuelta={vuelta}
          alCambiar={lista.recargar}
        />
      </EnSuTurno>
      {seVen > 1 && (
        <>
          <div className={estilos.filtros}>
            <div role="group" aria-label="Cuáles se ven" className={estilos.plazos}>
              {filtrosDeTareas.map(({ valor, titulo }) => (
                <Boton
                  key={valor}
                  tamano="sm"
                  activo={lista.filtro === valor}
                  onClick={() => void almacen.getState().filtrar(valor)}
                >
                  {titulo}
                </Boton>
              ))}
            </div>
            <CampoDeSeleccion
              etiqueta="Asignatura"
              etiquetaOculta
              opciones={[
                { valor: "", titulo: "Todas las asignaturas" },
                ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
                { valor: SIN_ASIGNATURA, titulo: "Sin asignatura" },
              ]}
              value={asignatura}
              onChange={({ target }) => ponerAsignatura(target.value)}
            />
            <Boton tamano="sm" activo={agrupadas} onClick={() => agrupar(!agrupadas)}>
              Agrupar por asignatura
            </Boton>
          </div>
          {lista.fallo !== null && <NoSeHaLeido fallo={lista.fallo} alReintentar={lista.recargar} />}
          {(lista.tareas !== null || lista.fallo === null) && (
            <Losa>
              <ListaPorGrupos
                lista={lista}
                tareas={lista.tareas?.filter(({ asignatura_id }) => esDeLaAsignatura(asignatura_id)) ?? null}
                asignaturas={asignaturas}
                agrupadas={agrupadas}
                alCambiar={algoHaCambiado}
              />
            </Losa>
          )}
        </>
      )}
    </div>
  );
}

const Cuentas = ({ pendientes, hoy, vencidas, hechasHoy }: CuentasDeTareas) => (
  <Losa>
    <div className={estilos.cifras}>
      <Cifra rotulo="Pendientes" valor={pendientes} />
      <Cifra rotulo="Para hoy" valor={hoy} pie="incluye lo atrasado" />
      <Cifra rotulo="Se te pasaron" valor={vencidas} pie={vencidas === 0 ? "ninguna" : "mira éstas primero"} />
      <Cifra rotulo="Hechas hoy" valor={hechasHoy} />
    </div>
  </Losa>
);
