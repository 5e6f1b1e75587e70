import { useCallback, useEffect, useId, useState } from "react";
import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { PasadasAlIngles, PeticionEnIngles } from "../../../bridge/contrato/preguntas.ts";
import { CampoDeSeleccion, usarLectura } from "../../kit/index.ts";
import { AvisoDeModoDegradado, NoSeHaLeido, recogerElFoco, usarAlAcabar } from "../../piezas/index.ts";
import {
  FaltaLaInteligencia,
  redactar,
  resumirPasadas,
  seEstaEscribiendo,
  usarInteligencia,
  usarRedaccion,
} from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import { decirAQueNivel, decirCuantasHay } from "./frasesDelIngles.ts";
import { PedirEnIngles } from "./PedirEnIngles.tsx";
import estilos from "./PreguntasEnIngles.module.css";
import { VersionesApartadas } from "./VersionesApartadas.tsx";

interface Props {
  readonly asignatura: Asignatura;
  /** Crece cada vez que se toca el banco: puede haber otras que pasar al inglés. */
  readonly cambios: number;
  /** El del título: el banco está dentro de otra losa o en una pestaña. */
  readonly nivel: 3 | 4;
  readonly alCambiar: () => void;
}

const FUNCIONES = ["preguntas_en_ingles"] as const;
const CUANTAS = ["5", "10", "20"].map((valor) => ({ valor, titulo: valor }));

/** Las preguntas de una asignatura que se pueden contestar en inglés, y cómo tener más. */
export function PreguntasEnIngles({ asignatura, cambios, nivel, alCambiar }: Props) {
  const { id, nombre } = asignatura;
  const leer = useCallback(() => orvela.preguntas.ingles(id), [id]);
  const { datos, fallo, recargar } = usarLectura(leer);
  useEffect(() => {
    if (cambios > 0) recargar();
  }, [cambios, recargar]);

  const [cuantas, ponerCuantas] = useState(10);
  const inteligencia = usarInteligencia(FUNCIONES);
  const pase = usarRedaccion("preguntas_en_ingles", asignatura);
  const escribiendo = seEstaEscribiendo(pase);
  usarAlAcabar(escribiendo, alCambiar);
  const escribir = (pedido: PeticionEnIngles) =>
    void redactar("preguntas_en_ingles", { ...asignatura, titulo: nombre }, () =>
      orvela.preguntas.inglesEscribir(pedido),
    );

  const panel = useId();
  const Titulo = `h${nivel}` as const;
  const apartadas = datos ? datos.porEncima + datos.porEncimaDelNivelActual : 0;
  // El botón que se acaba de pulsar se va si ya no queda nada que pedir o apartado.
  useEffect(() => {
    if (cambios > 0) recogerElFoco(document.getElementById(panel));
  }, [datos, cambios, panel]);
  if (fallo === null && (!datos || datos.sinVersion + datos.enUso + apartadas === 0)) return null;
  const comun = { inteligencia, escribiendo, datos, alPedir: escribir };
  return (
    <section id={panel} tabIndex={-1} data-foco-tecnico aria-labelledby={`${panel}-titulo`} className={estilos.panel}>
      <Titulo id={`${panel}-titulo`}>En inglés</Titulo>
      {fallo !== null && <NoSeHaLeido fallo={fallo} alReintentar={recargar} />}
      {datos && (
        <>
          <p>{decirCuantasHay(datos)}</p>
          {datos.sinVersion > 0 && (
            <PedirEnIngles {...comun} pedido={{ asignaturaId: id, cuantas }} rotulo="Pasarlas al inglés">
              <CampoDeSeleccion
                etiqueta="Cuántas pasar al inglés"
                opciones={CUANTAS}
                value={cuantas}
                onChange={({ target }) => ponerCuantas(Number(target.value))}
              />
            </PedirEnIngles>
          )}
          {escribiendo && (
            <p role="status" className="nota">
              Escribiéndolas en inglés. Tarda un poco; mientras, puedes seguir con otra cosa.
            </p>
          )}
          {pase?.fallo && (
            <p role="alert" className={estilos.fallo}>
              {pase.fallo.texto}
            </p>
          )}
          {pase?.resultado && <ComoHaIdo pase={pase.resultado} />}
          {apartadas > 0 && (
            <VersionesApartadas datos={datos} alCambiar={alCambiar}>
              <PedirEnIngles
                {...comun}
                pedido={{ asignaturaId: id, cuantas: Math.min(20, apartadas), sencillas: true }}
                rotulo="Pedirlas más sencillas"
              />
            </VersionesApartadas>
          )}
          <FaltaLaInteligencia inteligencia={inteligencia} para="pasarlas al inglés" />
          {inteligencia.estado === "lista" && (
            <AvisoDeModoDegradado funcion="preguntas_en_ingles" refresco={escribiendo} />
          )}
          <p className="nota">{decirAQueNivel(datos)}</p>
        </>
      )}
    </section>
  );
}

function ComoHaIdo({ pase }: { readonly pase: PasadasAlIngles }) {
  const seHanPerdido = pase.dentro + pase.porEncima < pase.pedidas;
  const motivos = new Set(seHanPerdido ? pase.tiradas.map(({ motivo }) => motivo) : []);
  return (
    <div>
      <p role="status">{resumirPasadas(pase)}</p>
      {motivos.size > 0 && (
        <ul className={estilos.motivos}>
          {[...motivos].map((motivo) => (
            <li key={motivo}>{motivo}</li>
          ))}
        </ul>
      )}
    </div>
  );
}
