import { useState } from "react";
import { contarMinutosDeSesion, formatearRato } from "../../../comun/tiempo/duraciones.ts";
import {
  AlmacenDelCurso,
  AlmacenDeSesion,
  pararElReloj,
  pedirConAviso,
  usarTicDeMinuto,
} from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, Losa } from "../../kit/index.ts";
import estilos from "./LosaPonerse.module.css";

const leerElegida = (valor: string) => (valor === "" ? null : Number(valor));

/** El reloj de estudio: se pone aquí, y mientras corre está también en la cabecera. */
export function LosaPonerse() {
  const sesion = AlmacenDeSesion((reloj) => reloj.sesion);
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const [porEmpezar, ponerPorEmpezar] = useState("");
  const [ocupada, ponerOcupada] = useState(false);
  usarTicDeMinuto(sesion?.inicio ?? null);

  const { empezar, cambiarAsignatura } = AlmacenDeSesion.getState();
  const elegir = (valor: string) => {
    if (sesion) void pedirConAviso(() => cambiarAsignatura(leerElegida(valor)));
    else ponerPorEmpezar(valor);
  };
  const alternar = async () => {
    ponerOcupada(true);
    await (sesion ? pararElReloj() : pedirConAviso(() => empezar(leerElegida(porEmpezar))));
    ponerOcupada(false);
  };
  return (
    <Losa
      titulo={sesion ? "Estás estudiando" : "Ponerte a estudiar"}
      nivel={3}
      ayudaDe="cronometro"
      pie={
        sesion
          ? "El reloj sigue en la cabecera. Puedes cambiar de asignatura sin pararlo. Todo el rato contará en la última."
          : "Leer, hacer esquemas, subrayar. Lo que no se cuenta no sale en «Lo que llevas»."
      }
    >
      <div className={estilos.mandos}>
        <CampoDeSeleccion
          etiqueta={sesion ? "Estás con" : "Qué vas a estudiar"}
          opciones={[
            { valor: "", titulo: "Sin decir cuál" },
            ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
          ]}
          value={sesion ? String(sesion.asignatura_id ?? "") : porEmpezar}
          onChange={({ target }) => elegir(target.value)}
        />
        <Boton cargando={ocupada} onClick={() => void alternar()}>
          {sesion ? "Parar el reloj" : "Empezar"}
        </Boton>
      </div>
      {sesion && <p className={estilos.rato}>Llevas {formatearRato(contarMinutosDeSesion(sesion.inicio))}.</p>}
    </Losa>
  );
}
