import { type FormEvent, useCallback, useState } from "react";
import type { Partida } from "../../../bridge/contrato/jugar.ts";
import type { Juego } from "../../../comun/juegos/catalogo.ts";
import { leerDecimal } from "../../../comun/texto/numeros.ts";
import { escribirEntero } from "../../../comun/texto/textos.ts";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton, CampoDeNumero, CampoDeSeleccion, CampoDeTexto, Losa, usarLectura, Vacio } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { usarComienzo } from "../enJuego/usarComienzo.ts";
import { usarFocoDelJuego } from "../enJuego/usarFocoDelJuego.ts";
import estilos from "./Banco.module.css";
import { usarCuantasHay } from "./usarCuantasHay.ts";

interface Props {
  readonly juego: Juego;
  readonly alVolver: () => void;
  readonly alEmpezar: (partida: Partida, nombres: readonly string[]) => void;
}

/** De qué, cuántas y quién juega. */
export function FichaDeJuego({ juego, alVolver, alEmpezar }: Props) {
  const [asignatura, ponerAsignatura] = useState<number | null>(null);
  const [cuantas, ponerCuantas] = useState("10");
  const [nombres, ponerNombres] = useState(() => (juego.jugadores === 2 ? ["Yo", "Quien juegue"] : ["Yo"]));
  const [empezando, pedir] = usarComienzo();
  const hay = usarCuantasHay(juego, asignatura);
  usarFocoDelJuego("contestar", null);

  const empezar = async (suceso: FormEvent) => {
    suceso.preventDefault();
    const partida = await pedir(() =>
      orvela.jugar.empezar({
        juego: juego.clave,
        asignaturaId: asignatura,
        cuantas: leerDecimal(cuantas) ?? 0,
        jugadores: nombres,
      }),
    );
    if (partida) alEmpezar(partida, nombres);
  };
  return (
    <Losa titulo={juego.titulo} pie={juego.pie} ayudaDe="jugar">
      <form className={estilos.ficha} onSubmit={(suceso) => void empezar(suceso)}>
        <DeQue elegida={asignatura} alElegir={ponerAsignatura} />
        <CampoDeNumero
          etiqueta="Cuántas preguntas"
          value={cuantas}
          minimo={1}
          maximo={100}
          entero
          ayuda={hay === null ? " " : `Hay ${escribirEntero(hay)} para elegir.`}
          onChange={({ target }) => ponerCuantas(target.value)}
        />
        {juego.acompanada &&
          nombres.map((nombre, i) => (
            <CampoDeTexto
              // oxlint-disable-next-line react/no-array-index-key -- cada uno es un sitio en la mesa
              key={i}
              etiqueta={i === 0 ? "Quién contesta" : "Y quién más"}
              value={nombre}
              required
              maxLength={40}
              onChange={({ target }) => ponerNombres(nombres.with(i, target.value))}
            />
          ))}
        {hay === 0 ? (
          <Vacio
            icono="examinacion"
            titulo="Todavía no hay preguntas de esto"
            texto="Los juegos salen del banco de preguntas. Elige otra asignatura, o juega con todo el curso."
            accion={<Boton onClick={alVolver}>Volver</Boton>}
          />
        ) : (
          <div className={estilos.botones}>
            <Boton type="submit" variante="primario" data-foco="contestar" cargando={empezando}>
              Empezar
            </Boton>
            <Boton disabled={empezando} onClick={alVolver}>
              Volver
            </Boton>
          </div>
        )}
      </form>
    </Losa>
  );
}

interface PropsDeDeQue {
  readonly elegida: number | null;
  readonly alElegir: (asignatura: number | null) => void;
}

function DeQue({ elegida, alElegir }: PropsDeDeQue) {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  const leer = useCallback(async () => (curso === null ? [] : orvela.asignaturas.listar(curso)), [curso]);
  const { datos: asignaturas } = usarLectura(leer);
  if (!asignaturas?.length) return null;
  return (
    <CampoDeSeleccion
      etiqueta="De qué"
      value={elegida ?? ""}
      opciones={[
        { valor: "", titulo: "De todo el curso" },
        ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
      ]}
      onChange={({ target }) => alElegir(target.value === "" ? null : Number(target.value))}
    />
  );
}
