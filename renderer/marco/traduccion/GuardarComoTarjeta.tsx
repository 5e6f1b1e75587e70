import { useEffect, useRef, useState } from "react";
import type { EntradaDeTraduccion } from "../../../bridge/contrato/ingles.ts";
import { AlmacenDelCurso, hacerConAviso, recargarResumen, usarPeticionConFallo } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, Fallo } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { guardarYAvisar } from "./guardarYAvisar.ts";

interface Props {
  readonly entrada: EntradaDeTraduccion;
  readonly contexto: string | null;
  /** La palabra que ya dice lo mismo. */
  readonly yaGuardada: number | null;
}

/** Lo que admite el núcleo a cada lado de una tarjeta. */
const LARGO_DE_UNA_PALABRA = 300;

export function GuardarComoTarjeta({ entrada, contexto, yaGuardada }: Props) {
  const [guardada, ponerGuardada] = useState(yaGuardada);
  const [guardando, pedir, fallo] = usarPeticionConFallo();
  const [elegida, ponerElegida] = useState("");
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const asignatura = asignaturas.some(({ id }) => String(id) === elegida) ? elegida : "";

  if (guardada !== null) {
    return <YaGuardada palabra={guardada} ahoraMismo={yaGuardada === null} conAsignatura={asignatura !== ""} />;
  }
  if (Math.max(entrada.termino_en.length, entrada.termino_es.length) > LARGO_DE_UNA_PALABRA) {
    return <p>Para una tarjeta es demasiado largo. Subraya sólo la palabra o la expresión que quieras repasar.</p>;
  }

  const guardar = async () => {
    const hecha = await pedir(() => guardarYAvisar(entrada, contexto, Number(asignatura) || null));
    if (hecha) ponerGuardada(hecha);
  };
  return (
    <>
      <CampoDeSeleccion
        etiqueta="De qué asignatura es"
        opciones={[
          { valor: "", titulo: "De ninguna en concreto" },
          ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
        ]}
        value={asignatura}
        onChange={({ target }) => ponerElegida(target.value)}
      />
      <Boton variante="primario" icono="mas" cargando={guardando} onClick={() => void guardar()}>
        Guardar en mi vocabulario
      </Boton>
      <Fallo porque={fallo} />
      <p className="nota">
        {asignatura === ""
          ? "Se guarda con sus tarjetas y sale en el repaso de siempre."
          : "Se guarda con sus tarjetas, sale en el repaso de siempre y, si es un término técnico, en el glosario de esa asignatura."}
      </p>
    </>
  );
}

interface PropsDeYaGuardada {
  readonly palabra: number;
  readonly ahoraMismo: boolean;
  readonly conAsignatura: boolean;
}

function YaGuardada({ palabra, ahoraMismo, conAsignatura }: PropsDeYaGuardada) {
  const [seResiste, ponerSeResiste] = useState(false);
  const dicho = useRef<HTMLParagraphElement>(null);
  useEffect(() => {
    if (ahoraMismo) dicho.current?.focus(); // el botón de guardar tenía el foco, y se ha ido
  }, [ahoraMismo]);
  const cambiar = async () => {
    const si = !seResiste;
    ponerSeResiste(si);
    const hecho = await hacerConAviso(
      () => orvela.vocabulario.seResiste(palabra, si),
      si ? "Apuntada en «Lo que se te resiste en inglés»." : "Quitada de «Lo que se te resiste en inglés».",
    );
    if (hecho) recargarResumen.repaso();
    else ponerSeResiste(!si);
  };
  return (
    <>
      <p ref={dicho} role="status" tabIndex={-1} data-foco-tecnico>
        Ya la tienes guardada. Sale en el repaso de siempre
        {conAsignatura ? " y en el glosario de esa asignatura." : "."}
      </p>
      <Boton tamano="sm" activo={seResiste} onClick={() => void cambiar()}>
        {seResiste ? "Quitarla de lo que se me resiste" : "Ésta se me resiste"}
      </Boton>
    </>
  );
}
