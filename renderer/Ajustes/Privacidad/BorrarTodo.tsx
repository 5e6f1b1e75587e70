import { useEffect, useRef, useState } from "react";
import type { ResultadoDeBorrarTodo, ResumenDeBorrarTodo } from "../../../bridge/contrato/datos.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Alerta } from "../Alerta.tsx";
import comunes from "../losas.module.css";
import estilos from "./BorrarTodo.module.css";
import { decirDia, FraseDeBorrarTodo, YaEstaBorrado } from "./FraseDeBorrarTodo.tsx";
import { LoQueSeBorra } from "./LoQueSeBorra.tsx";

type Fase = "reposo" | "mirar" | "frase" | "hecho";

/** Deja los datos como el primer día, en tres pasos: qué hay, la frase, y hecho. */
export function BorrarTodo() {
  const [fase, ponerFase] = useState<Fase>("reposo");
  const [resumen, ponerResumen] = useState<ResumenDeBorrarTodo | null>(null);
  const [borrado, ponerBorrado] = useState<ResultadoDeBorrarTodo | null>(null);
  const [mirando, ponerMirando] = useState(false);
  const [alerta, ponerAlerta] = useState<string | null>(null);
  const empezar = useRef<HTMLButtonElement>(null);

  useEffect(() => {
    // Sólo sirve para decir dónde está la copia de otra vez: si falla, ya se dirá al pulsar el botón.
    orvela.datos.queSeBorra().then(ponerResumen, () => {});
  }, []);

  const mirar = async () => {
    ponerAlerta(null);
    ponerMirando(true);
    try {
      ponerResumen(await orvela.datos.queSeBorra());
      ponerFase("mirar");
    } catch (fallo) {
      ponerAlerta(limpiarError(fallo));
    } finally {
      ponerMirando(false);
    }
  };
  const dejarlo = () => {
    ponerAlerta(null);
    ponerFase("reposo");
    requestAnimationFrame(() => empezar.current?.focus()); // el botón vuelve a existir al pintar
  };
  const borrar = async (frase: string) => {
    ponerAlerta(null);
    try {
      ponerBorrado(await orvela.datos.borrarTodo(frase));
      ponerFase("hecho");
    } catch (fallo) {
      ponerAlerta(limpiarError(fallo));
    }
  };

  const deOtraVez = fase === "hecho" ? null : resumen?.copiaFinalAnterior;
  return (
    <Losa
      ancla="ajuste-borrar-todo"
      titulo="Borrar todo"
      ayudaDe="borrar-todo"
      pie="Deja tus datos como el primer día. Antes hace una copia final fuera de su carpeta."
    >
      <div className="columna-24">
        {alerta && <Alerta>{alerta}</Alerta>}
        {deOtraVez && (
          <p className={`${comunes.nota} ${estilos.ruta}`}>
            La copia final de la última vez que borraste todo está en {deOtraVez.ruta}. ORVELA la borra al abrirse a
            partir del {decirDia(deOtraVez.hasta)}.
          </p>
        )}
        {fase === "reposo" && (
          <>
            <p className={comunes.nota}>
              Borra la base de datos (cursos, apuntes, preguntas, repaso, Diario y conversaciones), los ficheros que
              subiste, las copias de este ordenador, las oposiciones que hayas añadido, las claves de las conexiones y
              la frase de la copia de Drive. No toca nada fuera de la carpeta de ORVELA. Si tu Diario tiene candado,
              ábrelo antes.
            </p>
            <div className="fila">
              <Boton ref={empezar} cargando={mirando} onClick={() => void mirar()}>
                Ver qué se borraría
              </Boton>
            </div>
          </>
        )}
        {fase === "mirar" && resumen && (
          <LoQueSeBorra resumen={resumen} alSeguir={() => ponerFase("frase")} alDejarlo={dejarlo} />
        )}
        {fase === "frase" && <FraseDeBorrarTodo alBorrar={borrar} alDejarlo={dejarlo} />}
        {fase === "hecho" && borrado && <YaEstaBorrado {...borrado} />}
      </div>
    </Losa>
  );
}
