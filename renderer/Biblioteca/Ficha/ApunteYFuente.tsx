import { type ReactNode, type Ref, useMemo, useRef, useState } from "react";
import type { DetalleDeFuente } from "../../../bridge/contrato/fuentes.ts";
import { CampoDeSeleccion, Pestanas } from "../../kit/index.ts";
import estilos from "./ApunteYFuente.module.css";
import { LecturaLarga } from "./LecturaLarga.tsx";
import { subirHasta } from "./subirHasta.ts";
import { prepararVistaDelTexto } from "./vistaDelTexto.ts";

interface Props {
  readonly fuente: DetalleDeFuente;
  readonly apunteMd: string;
  /** El apunte ya dibujado. */
  readonly apunte: ReactNode;
}

const LADOS = [
  { clave: "apunte", titulo: "El apunte" },
  { clave: "fuente", titulo: "La fuente" },
] as const;
type Lado = (typeof LADOS)[number]["clave"];

/** Un apunte junto al texto del que salió, para comprobar uno con el otro. */
export function ApunteYFuente({ fuente, apunteMd, apunte }: Props) {
  const { texto, markdown, secciones, original } = useMemo(
    () => prepararVistaDelTexto(fuente, apunteMd),
    [fuente, apunteMd],
  );
  const [lado, ponerLado] = useState<Lado>("apunte");
  const [elegida, ponerElegida] = useState("");
  const [aviso, ponerAviso] = useState<string | null>(null);
  const enApunte = useRef<HTMLDivElement>(null);
  const enFuente = useRef<HTMLDivElement>(null);

  const irASeccion = (indice: string) => {
    ponerElegida(indice);
    ponerAviso(null);
    const seccion = indice === "" ? undefined : secciones[Number(indice)];
    if (!seccion) return;
    const hallada = subirHasta(enFuente.current, seccion.titulo);
    const emparejada = seccion.enApunte === null ? null : subirHasta(enApunte.current, seccion.titulo);
    if (!hallada) ponerAviso("Esa sección todavía se está pintando en la fuente: vuelve a elegirla en un momento.");
    else if (emparejada === null) {
      ponerAviso("El apunte no tiene una sección con ese título: sólo se ha movido la fuente.");
    } else if (!emparejada) {
      ponerAviso("Esa sección todavía se está pintando en el apunte: vuelve a elegirla en un momento.");
    }
  };

  return (
    <div className={`columna-12 ${estilos.pareja}`} data-lado={lado}>
      <div className={estilos.pestanas}>
        <Pestanas pestanas={LADOS} actual={lado} alCambiar={ponerLado} etiqueta="Qué ver" />
      </div>
      {secciones.length > 0 ? (
        <CampoDeSeleccion
          etiqueta="Ir a la sección"
          opciones={[
            { valor: "", titulo: "Elige una sección…" },
            ...secciones.map((seccion, i) => ({
              valor: String(i),
              titulo: seccion.enApunte === null ? `${seccion.titulo} (sólo en la fuente)` : seccion.titulo,
            })),
          ]}
          value={elegida}
          onChange={({ target }) => irASeccion(target.value)}
        />
      ) : (
        <p className={estilos.nota}>
          {markdown
            ? "La fuente no tiene títulos, así que no hay secciones que emparejar: cada lado se mueve por su cuenta."
            : "La fuente es texto plano, sin capítulos: cada lado se mueve por su cuenta."}
        </p>
      )}
      {original && <p className={estilos.nota}>{original}</p>}
      <p role="status" className={estilos.nota}>
        {aviso}
      </p>
      <div className={estilos.lados}>
        <Hoja ref={enApunte} clave="apunte" nombre="El apunte">
          {apunte}
        </Hoja>
        <Hoja ref={enFuente} clave="fuente" nombre="El texto de la fuente">
          {texto === "" ? "Esta fuente todavía no tiene texto." : <LecturaLarga texto={texto} enMarkdown={markdown} />}
        </Hoja>
      </div>
    </div>
  );
}

interface PropsDeHoja {
  readonly clave: Lado;
  readonly nombre: string;
  readonly ref: Ref<HTMLDivElement>;
  readonly children: ReactNode;
}

const Hoja = ({ clave, nombre, ref, children }: PropsDeHoja) => (
  <div
    ref={ref}
    id={`panel-${clave}`}
    role="tabpanel"
    aria-label={nombre}
    // Con el teclado no hay otra forma de recorrerla.
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
    tabIndex={0}
    className={estilos.hoja}
    data-hoja={clave}
  >
    {children}
  </div>
);
