import { useEffect, useRef, useState } from "react";
import type { VistaDeExamenes } from "../../../bridge/contrato/materias.ts";
import { LARGO_DE_LA_RESPUESTA } from "../../../comun/materias/limites.ts";
import { nombreDeLaPregunta, procedenciaDe } from "../../../comun/materias/procedencia.ts";
import { usarBorrador } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, CampoDeTexto, Losa } from "../../kit/index.ts";
import { CajaDeCoste, usarPedidoConPrecio } from "../../piezas/index.ts";
import { claveDelBorrador, escribirPuntos, LoQueSePregunta } from "../../piezas/prueba/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "../PruebaDeAcceso.module.css";
import { Comparacion } from "./Comparacion.tsx";
import { comparar, ComparacionesEnMarcha } from "./enMarcha.ts";

interface Props {
  readonly datos: VistaDeExamenes;
  readonly alCambiar: () => void;
}

/** Una respuesta escrita, comparada idea por idea con su solución. */
export function ConLaInteligencia({ datos: { materia, preguntas, comparada }, alCambiar }: Props) {
  const escritas = preguntas
    .filter(({ opciones }) => !opciones)
    .toSorted((una, otra) => otra.anio - una.anio || una.id.localeCompare(otra.id));
  const [elegida, elegir] = useState(comparada?.pregunta ?? escritas[0]?.id ?? "");
  const pregunta = escritas.find(({ id }) => id === elegida);
  const [respuesta, escribir, olvidar] = usarBorrador(claveDelBorrador(materia, elegida), "");
  const { precio, ocupado, olvidarElPrecio, mirarElPrecio } = usarPedidoConPrecio();
  const enMarcha = ComparacionesEnMarcha((todas) => todas[materia] === true);
  // Al acabar, y al volver de otra sitio: pudo acabar sin nadie delante.
  const releer = useRef(alCambiar);
  useEffect(() => {
    if (!enMarcha) releer.current();
  }, [enMarcha]);

  const pedir = async () => {
    await comparar({ materia, pregunta: elegida, respuesta });
    olvidarElPrecio();
  };

  const esLaSuya = comparada?.pregunta === elegida && comparada.respuesta === respuesta.trim();
  return (
    <>
      <Losa titulo="Comparar lo que has escrito con la solución" ayudaDe="prueba-con-ia">
        <div className="columna-16">
          <p className={estilos.texto}>
            Elige una pregunta, escribe tu respuesta y, si quieres, pide que la inteligencia la compare con la solución
            y sus criterios. Es orientativo: no pone nota, y de lo que diga sólo se enseña lo que cita la solución. La
            puntuación te la pones tú en «Exámenes».
          </p>
          <CampoDeSeleccion
            etiqueta="Pregunta"
            value={elegida}
            opciones={escritas.map(({ id, tipo, puntos }) => ({
              valor: id,
              titulo: `${nombreDeLaPregunta(id)} · ${tipo} · ${escribirPuntos(puntos)} p`,
            }))}
            onChange={({ target }) => {
              elegir(target.value);
              olvidarElPrecio();
            }}
          />
          {pregunta && <LoQueSePregunta materia={materia} pregunta={pregunta} suelta />}
          <CampoDeTexto
            multilinea
            rows={6}
            etiqueta="Tu respuesta para comparar"
            value={respuesta}
            maxLength={LARGO_DE_LA_RESPUESTA}
            readOnly={enMarcha}
            onChange={({ target }) => {
              if (target.value) escribir(target.value);
              else olvidar();
              olvidarElPrecio();
            }}
          />
          {precio ? (
            <CajaDeCoste coste={precio} funcion="materia_corregir" ocupado={enMarcha} alPedirlo={() => void pedir()} />
          ) : (
            <div>
              <Boton
                cargando={ocupado || enMarcha}
                disabled={!pregunta || !respuesta.trim()}
                onClick={() =>
                  void mirarElPrecio(() => orvela.materias.iaCuesta({ materia, pregunta: elegida, respuesta }))
                }
              >
                {enMarcha ? "Comparando…" : "Ver lo que costaría"}
              </Boton>
            </div>
          )}
        </div>
      </Losa>
      {pregunta && comparada && esLaSuya && !enMarcha && (
        <Comparacion correccion={comparada.correccion} procedencia={procedenciaDe(pregunta.tribunal)} />
      )}
    </>
  );
}
