import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import { repartoDelRepaso } from "../../../comun/examen/resumenes.ts";
import { enumerar } from "../../../comun/texto/textos.ts";
import { AlmacenDeNavegacion, usarResumenDeRepaso } from "../../almacenes/index.ts";
import { AnilloDeProgreso, Boton, Cifra, EstadoDeCarga, Losa } from "../../kit/index.ts";
import { decirComoQuedaElDia, noHayTarjetas } from "../../Repaso/textosDeHoy.ts";
import estilos from "./losas.module.css";

const { ir } = AlmacenDeNavegacion.getState();

/** Las tarjetas que quedan hoy y las hechas, con el botón para ponerse. */
export function LosaRepasoDeHoy() {
  const carga = usarResumenDeRepaso();
  return (
    <Losa
      nivel={3}
      titulo="Repaso de hoy"
      ayuda="Cuántas tarjetas te quedan hoy y cuántas llevas, del temario y de lo demás. El anillo es lo hecho del día: sólo se llena repasando, y no cambia de color al cerrarse. El tope es por día y lo que ya has repasado cuenta; las que fallas vuelven a salir aunque no quede tope."
      accion={
        <Boton variante="fantasma" tamano="sm" icono="repaso" onClick={() => ir("repaso")}>
          Repaso
        </Boton>
      }
    >
      <EstadoDeCarga carga={carga} alto={116}>
        {(resumen) =>
          noHayTarjetas(resumen) ? (
            <p className={estilos.nota}>
              Todavía no hay tarjetas. Nacen de las preguntas que fallas en un examen, de las que escribes a mano en
              Repaso y de las palabras que guardas al traducir.
            </p>
          ) : (
            <ComoVaElRepaso resumen={resumen} />
          )
        }
      </EstadoDeCarga>
    </Losa>
  );
}

function ComoVaElRepaso({ resumen }: { readonly resumen: ResumenDeRepaso }) {
  const { hechas, pendientes, fraccion } = repartoDelRepaso(resumen);
  const { hechasHoy, tarjetasHoy } = resumen;
  return (
    <div className="columna-16">
      <div className={estilos.cifras}>
        {fraccion !== null && <AnilloDeProgreso fraccion={fraccion} />}
        <Cifra rotulo="Quedan" valor={pendientes} pie={pendientes > 0 && decirDeQueSon(resumen)} />
        <Cifra rotulo="Hechas hoy" valor={hechas} pie={hechas + pendientes > 0 && `de ${hechas + pendientes} hoy`} />
      </div>
      {hechasHoy > tarjetasHoy && (
        <p className={estilos.nota}>
          Llevas {hechasHoy} respuestas: una tarjeta que vuelve a salir el mismo día cuenta una sola vez en el anillo.
        </p>
      )}
      {pendientes > 0 ? (
        <div className="fila">
          <Boton icono="repaso" onClick={() => ir("repaso", "hoy")}>
            Empezar el repaso
          </Boton>
          <Boton icono="reloj" onClick={() => ir("repaso", "corto")}>
            Cinco minutos
          </Boton>
        </div>
      ) : (
        <p className={estilos.nota}>{decirComoQuedaElDia(resumen)}</p>
      )}
    </div>
  );
}

function decirDeQueSon({ saldran, vocabulario, verbos, materias, oposiciones }: ResumenDeRepaso): string {
  const familias = [
    [saldran, "del temario"],
    [vocabulario.saldran, "de inglés"],
    [verbos.saldran, "de verbos"],
    [materias.saldran, "de la prueba de acceso"],
    [oposiciones.saldran, "de oposiciones"],
  ] as const;
  const queSalen = familias.filter(([cuantas]) => cuantas > 0);
  return queSalen.length === 1 ? queSalen[0]![1] : enumerar(queSalen.map(([cuantas, deQue]) => `${cuantas} ${deQue}`));
}
