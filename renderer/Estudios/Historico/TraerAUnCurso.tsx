import { useCallback } from "react";
import type { PreviaDelTraspaso as Previa } from "../../../bridge/contrato/traspaso.ts";
import { AlmacenDelCurso, nombrarCurso, usarFormulario, usarPeticion } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, CampoDeTexto, Dialogo, Esqueleto, usarLectura } from "../../kit/index.ts";
import { Casilla } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import formularios from "../../piezas/formularios.module.css";
import { contarLoPorVenir } from "../loPorVenir.ts";
import { asignaturasElegidas, empezarTraspaso, prepararTraspaso, UNO_NUEVO } from "./peticionDeTraspaso.ts";
import { PreviaDelTraspaso } from "./PreviaDelTraspaso.tsx";
import estilos from "./TraerAUnCurso.module.css";
import { usarPrevia } from "./usarPrevia.ts";

export interface CursoConNombre {
  readonly id: number;
  readonly nombre: string;
}

interface Props {
  readonly abierto: boolean;
  readonly origen: CursoConNombre | null;
  readonly alCerrar: () => void;
  readonly alTraer: () => unknown;
}

const contarLoQueLlega = ({ asignaturas, ajustesDelCurso, tarjetas, porVenir }: Previa): number =>
  asignaturas.length + ajustesDelCurso.length + tarjetas + contarLoPorVenir(porVenir).length;

export function TraerAUnCurso({ abierto, origen, alCerrar, alTraer }: Props) {
  const estudios = AlmacenDelCurso((curso) => curso.estudios);
  const activo = AlmacenDelCurso((curso) => curso.activo?.id ?? null);
  const abiertos = estudios.filter(({ cerrado_en }) => cerrado_en === null);
  const id = origen?.id ?? 0;

  const leerAsignaturas = useCallback(() => orvela.asignaturas.listar(id, true), [id]);
  const { datos: asignaturas, fallo } = usarLectura(abierto ? leerAsignaturas : null);
  const [elegido, cambiar, campo] = usarFormulario(`traspaso:${id}`, abierto, () => empezarTraspaso(abiertos, activo));
  const elegidas = asignaturasElegidas(elegido, asignaturas ?? []);

  const peticion = prepararTraspaso(id, elegido, asignaturas ?? []);
  const { previa, fallo: falloDeLaPrevia } = usarPrevia(abierto && asignaturas ? peticion : null);
  const error = fallo ?? falloDeLaPrevia;
  const hayAlgoQueTraer = previa !== null && contarLoQueLlega(previa) > 0;

  const [trayendo, pedir] = usarPeticion();
  const traer = async () => {
    if (!peticion || !previa) return;
    const hecho = await pedir(
      () => orvela.estudios.traspasar(peticion),
      `Hecho. Lo que has elegido ya está en ${previa.destino.nombre}.`,
    );
    if (!hecho) return;
    alCerrar();
    await alTraer();
  };

  return (
    <Dialogo
      abierto={abierto}
      titulo={`Traer de ${origen?.nombre}`}
      ayudaDe="estudios-traer"
      descripcion="Elige qué sigue en el curso nuevo. Lo que ya has estudiado no cambia: se queda en el Histórico como está."
      ancho="lg"
      alCerrar={alCerrar}
      pie={
        <>
          <Boton variante="fantasma" onClick={alCerrar}>
            Ahora no
          </Boton>
          <Boton
            variante="primario"
            cargando={trayendo}
            disabled={error !== null || !hayAlgoQueTraer}
            onClick={() => void traer()}
          >
            Traerlo
          </Boton>
        </>
      }
    >
      <div className={formularios.formulario}>
        <CampoDeSeleccion
          etiqueta="¿A qué curso?"
          ayuda={
            elegido.destino !== UNO_NUEVO &&
            elegido.destino !== String(activo) &&
            "No es el curso activo: lo que traigas saldrá en el repaso cuando lo actives."
          }
          opciones={[
            ...abiertos.map((curso) => ({
              valor: String(curso.id),
              titulo: `${nombrarCurso(curso, abiertos)}${curso.id === activo ? " (el activo)" : ""}`,
            })),
            { valor: UNO_NUEVO, titulo: "Uno nuevo" },
          ]}
          {...campo("destino")}
        />
        {elegido.destino === UNO_NUEVO && (
          <div className={formularios.pareja}>
            <CampoDeTexto etiqueta="Nombre del curso nuevo" maxLength={140} {...campo("nombre")} />
            <CampoDeTexto
              etiqueta="Curso académico"
              placeholder="2026-2027"
              maxLength={20}
              {...campo("cursoAcademico")}
            />
          </div>
        )}

        <div className={estilos.columnas}>
          <div className="columna-20">
            <fieldset className={estilos.grupo}>
              <legend>Asignaturas, con su temario</legend>
              {asignaturas === null ? (
                <Esqueleto alto={96} rotulo="Leyendo las asignaturas" />
              ) : asignaturas.length === 0 ? (
                <p>Ese curso no tiene asignaturas.</p>
              ) : (
                asignaturas.map(({ id: asignatura, nombre, color }) => (
                  <Casilla
                    key={asignatura}
                    color={color}
                    puesta={elegidas.includes(asignatura)}
                    alCambiar={(puesta) =>
                      cambiar({
                        asignaturas: puesta
                          ? [...elegidas, asignatura]
                          : elegidas.filter((otra) => otra !== asignatura),
                      })
                    }
                  >
                    {nombre}
                  </Casilla>
                ))
              )}
            </fieldset>
            <fieldset className={estilos.grupo}>
              <legend>Con ellas</legend>
              <Casilla puesta={elegido.profesores} alCambiar={(profesores) => cambiar({ profesores })}>
                Su profesor. El cuaderno del profesor es el mismo: no se copia.
              </Casilla>
              <Casilla puesta={elegido.tarjetas} alCambiar={(tarjetas) => cambiar({ tarjetas })}>
                Sus tarjetas, con lo que ya recuerdas de cada una: vuelven cuando les toca, no desde cero. También las
                que escribiste tú y las de lo que fallaste en los exámenes.
              </Casilla>
              {elegido.tarjetas && (
                <div className={estilos.dentro}>
                  <Casilla puesta={elegido.nuevas} alCambiar={(nuevas) => cambiar({ nuevas })}>
                    Y las demás que no has estrenado.
                  </Casilla>
                </div>
              )}
              <Casilla puesta={elegido.ajustes} alCambiar={(ajustes) => cambiar({ ajustes })}>
                Los ajustes: centro, nivel y color del curso; pesos, nota mínima y objetivo de cada asignatura; y los
                modelos de examen.
              </Casilla>
              <Casilla puesta={elegido.porVenir} alCambiar={(porVenir) => cambiar({ porVenir })}>
                Lo que queda por venir: las fechas del calendario que aún no han pasado, las tareas sin hacer y las
                notas de la bandeja.
              </Casilla>
            </fieldset>
          </div>
          <section className={estilos.previa} aria-labelledby="lo-que-va-a-pasar" aria-live="polite">
            <h3 id="lo-que-va-a-pasar">Lo que va a pasar</h3>
            {error !== null ? (
              <p role="alert" className={estilos.error}>
                {error}
              </p>
            ) : peticion === null ? (
              <p>Ponle nombre al curso nuevo para ver qué se trae.</p>
            ) : previa === null ? (
              <p>Calculando…</p>
            ) : (
              <PreviaDelTraspaso previa={previa} />
            )}
          </section>
        </div>
      </div>
    </Dialogo>
  );
}
