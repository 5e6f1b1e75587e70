import { useCallback, useState } from "react";
import type { CambiosDeFuente, DetalleDeFuente } from "../../../bridge/contrato/fuentes.ts";
import { AlmacenDelCurso, hacerConAviso } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, CampoDeTexto, Losa, usarLectura } from "../../kit/index.ts";
import { AlmacenDeLaBandeja } from "../../piezas/bandeja/almacenDeLaBandeja.ts";
import { sacarTemario } from "../../piezas/temarioPorAnadir.ts";
import { orvela } from "../../puente.ts";
import { opcionesDeTemas } from "../selecciones.tsx";
import estilos from "./FichaDeFuente.module.css";
import { explicarColocacion } from "./textosDeLaFicha.ts";

interface Props {
  readonly fuente: DetalleDeFuente;
  readonly alCambiar: () => void;
}

export function DondeVa({ fuente, alCambiar }: Props) {
  const { id, titulo, asignatura_id, clasificada_por } = fuente;
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  /** Lo que se está escribiendo. La cola refresca la ficha cuando quiere, y no puede llevárselo. */
  const [escrito, ponerEscrito] = useState<string | null>(null);
  const colocacion = explicarColocacion(fuente);

  // Cada cambio va por su cuenta: quien pone el título y elige asignatura sin esperar los quiere los dos.
  const cambiar = async (cambios: CambiosDeFuente) => {
    if (!(await hacerConAviso(() => orvela.fuentes.actualizar(id, cambios)))) return;
    alCambiar();
    void AlmacenDeLaBandeja.getState().recargar();
  };
  const asentarTitulo = async () => {
    const nuevo = escrito?.trim();
    if (nuevo && nuevo !== titulo) await cambiar({ titulo: nuevo });
    ponerEscrito((ahora) => (ahora === escrito ? null : ahora));
  };

  return (
    <Losa nivel={3} titulo="Dónde va" ayudaDe="biblioteca-sin-clasificar">
      <div className="columna-16">
        <CampoDeSeleccion
          etiqueta="Asignatura"
          ayuda="Sin clasificar también vale: se puede dejar para luego."
          opciones={[
            { valor: "", titulo: "Sin clasificar" },
            ...asignaturas.map(({ id: valor, nombre }) => ({ valor: String(valor), titulo: nombre })),
          ]}
          value={asignatura_id ?? ""}
          onChange={({ target }) =>
            void cambiar({ asignatura_id: Number(target.value) || null, tema_id: null, clasificada_por: "a_mano" })
          }
        />
        {colocacion && (
          <div className={estilos.colocacion}>
            <p>{colocacion}</p>
            {clasificada_por === "ia" && (
              <Boton tamano="sm" icono="comprobado" onClick={() => void cambiar({ clasificada_por: "a_mano" })}>
                Está bien
              </Boton>
            )}
          </div>
        )}
        {asignatura_id !== null && <Tema fuente={fuente} asignatura={asignatura_id} alElegir={cambiar} />}
        <CampoDeTexto
          etiqueta="Título"
          maxLength={140}
          value={escrito ?? titulo ?? ""}
          onChange={({ target }) => ponerEscrito(target.value)}
          onKeyDown={({ key, nativeEvent }) => {
            if (key === "Enter" && !nativeEvent.isComposing) void asentarTitulo();
          }}
          onBlur={() => void asentarTitulo()}
        />
      </div>
    </Losa>
  );
}

interface PropsDeTema {
  readonly fuente: DetalleDeFuente;
  readonly asignatura: number;
  readonly alElegir: (cambios: CambiosDeFuente) => Promise<void>;
}

function Tema({ fuente, asignatura, alElegir }: PropsDeTema) {
  const leer = useCallback(() => orvela.temas.listar(asignatura), [asignatura]);
  const { datos: temas } = usarLectura(leer);
  if (!temas) return null;
  if (temas.length === 0) {
    // Se vuelve a mirar cuando se acaba de leer: la ficha se puede abrir antes.
    return <SuTemario key={`${fuente.estado} ${fuente.n_apuntes}`} fuente={fuente.id} asignatura={asignatura} />;
  }
  return (
    <CampoDeSeleccion
      etiqueta="Tema"
      opciones={[{ valor: "", titulo: "Sin tema" }, ...opcionesDeTemas(temas, ". ")]}
      value={fuente.tema_id ?? ""}
      onChange={({ target }) => void alElegir({ tema_id: Number(target.value) || null })}
    />
  );
}

interface PropsDeSuTemario {
  readonly fuente: number;
  readonly asignatura: number;
}

/** Si a la asignatura le falta el temario y este material es el que lo trae. */
function SuTemario({ fuente, asignatura }: PropsDeSuTemario) {
  const leer = useCallback(() => orvela.fuentes.temario(fuente), [fuente]);
  const { datos: propuesto } = usarLectura(leer);
  if (propuesto?.de !== "guia") return null;
  return (
    <div className={estilos.colocacion}>
      <p>Esta asignatura todavía no tiene temario, y aquí viene.</p>
      <Boton tamano="sm" icono="temario" onClick={() => void sacarTemario(fuente, asignatura)}>
        Sacar de aquí su temario
      </Boton>
    </div>
  );
}
