import { memo, type ReactNode, useMemo } from "react";
import type { Cita } from "../../../comun/texto/citas.ts";
import { usarFuncionEstable } from "../usarFuncionEstable.ts";
import { analizarMarkdown, type EnlacesConNombre, leerEnlacesConNombre } from "./analizar.ts";
import { pintarBloque } from "./Bloque.tsx";
import { Citas, type CitasDelTexto, IrAlMinuto } from "./contexto.ts";
import estilos from "./lectura.module.css";
import { trocearMarkdown } from "./trocear.ts";
import { usarTramosPintados } from "./usarTramosPintados.ts";

export interface PropsDeVistaDeLectura {
  readonly texto?: string | null | undefined;
  /** El nivel que toma el título más alto del texto. */
  readonly desde?: number;
  readonly alMinuto?: ((segundos: number) => void) | undefined;
  readonly citas?: readonly Cita[] | undefined;
  readonly alCitar?: CitasDelTexto["alCitar"] | undefined;
  /** Lo ha escrito el estudiante: donde cambia de línea, se cambia de línea. */
  readonly aMano?: boolean;
  /** Para el papel, que no espera a que el texto se vaya pintando. */
  readonly entera?: boolean;
  /** Lo que se dice mientras queda texto por pintar. */
  readonly mientras?: ReactNode;
}

/** Un texto en Markdown, para leerlo. Los largos se pintan por tramos: lo primero se lee ya y nada se atasca. */
export function VistaDeLectura({
  texto,
  desde = 3,
  alMinuto,
  citas = SIN_CITAS,
  alCitar,
  aMano = false,
  entera = false,
  mientras,
}: PropsDeVistaDeLectura) {
  const leido = texto ?? "";
  const tramos = useMemo(() => trocearMarkdown(leido), [leido]);
  const enlaces = useMemo(() => leerEnlacesConNombre(leido), [leido]);
  const primerTitulo = useMemo(() => honduraDelMasAlto(leido), [leido]);
  const pintados = usarTramosPintados(tramos, entera);

  const irAlMinuto = usarFuncionEstable(alMinuto);
  const citar = usarFuncionEstable(alCitar);
  const lasCitas = useMemo(() => (citar && citas.length > 0 ? { citas, alCitar: citar } : null), [citas, citar]);

  return (
    <IrAlMinuto value={irAlMinuto}>
      <Citas value={lasCitas}>
        <div className={estilos.lectura} data-larga={tramos.length > 3 || undefined} data-a-mano={aMano || undefined}>
          {tramos.slice(0, pintados).map((tramo, i) => (
            <Tramo key={i} texto={tramo} desde={desde + 1 - primerTitulo} enlaces={enlaces} />
          ))}
        </div>
        {pintados < tramos.length && mientras}
      </Citas>
    </IrAlMinuto>
  );
}

/** Unos apuntes empiezan en «##», y la teoría de un apartado en «####». */
const honduraDelMasAlto = (texto: string): number =>
  [1, 2, 3, 4, 5, 6].find((hondura) => new RegExp(`^#{${hondura}}\\s`, "m").test(texto)) ?? 1;

const SIN_CITAS: readonly Cita[] = [];

interface PropsDeTramo {
  readonly texto: string;
  readonly desde: number;
  readonly enlaces: EnlacesConNombre;
}

const Tramo = memo(function Tramo({ texto, desde, enlaces }: PropsDeTramo) {
  const bloques = analizarMarkdown(texto, enlaces);
  return <div className={estilos.tramo}>{bloques.map((bloque, i) => pintarBloque(bloque, i, desde))}</div>;
});
