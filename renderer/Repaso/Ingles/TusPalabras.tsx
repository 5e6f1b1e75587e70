import { useRef, useState } from "react";
import type { TipoDePalabra } from "../../../bridge/contrato/vocabulario.ts";
import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import { PALABRAS_DE_UNA_VEZ } from "../../../comun/ingles/limites.ts";
import { CampoDeSeleccion, CampoDeTexto, Fallo, Losa } from "../../kit/index.ts";
import { rotularAtajo, usarTandas } from "../../piezas/index.ts";
import { ElegirAsignatura } from "./ElegirAsignatura.tsx";
import estilos from "./Ingles.module.css";
import { type FiltroDeTusPalabras, usarPalabras } from "./usarPalabras.ts";
import { UnaPalabra } from "./UnaPalabra.tsx";

const TIPOS: readonly { readonly valor: TipoDePalabra | ""; readonly titulo: string }[] = [
  { valor: "", titulo: "De todos los tipos" },
  { valor: "general", titulo: "Generales" },
  { valor: "tecnico", titulo: "Técnicas" },
  { valor: "expresion", titulo: "Expresiones" },
  { valor: "phrasal", titulo: "Phrasal verbs" },
  { valor: "falso_amigo", titulo: "Falsos amigos" },
];

const SIN_FILTRO: FiltroDeTusPalabras = { texto: "", tipo: null, asignaturaId: null };

/** Las guardadas al traducir, de todos los cursos. */
export function TusPalabras({ resumen }: { readonly resumen: ResumenDeRepaso }) {
  const [filtro, ponerFiltro] = useState(SIN_FILTRO);
  const [abierta, ponerAbierta] = useState<number | null>(null);
  const { palabras, fallo, recargar } = usarPalabras(filtro, resumen);
  const lista = useRef<HTMLUListElement>(null);
  const { pintadas, centinela } = usarTandas<HTMLLIElement>(palabras?.length ?? 0);
  const sinFiltro = filtro.texto.trim() === "" && filtro.tipo === null && filtro.asignaturaId === null;
  const cambiar = (cambios: Partial<FiltroDeTusPalabras>) => ponerFiltro({ ...filtro, ...cambios });
  if (fallo === null && (palabras === null || (palabras.length === 0 && filtro === SIN_FILTRO))) return null;

  return (
    <Losa
      nivel={3}
      titulo="Tus palabras"
      ayudaDe="vocabulario"
      pie="Las que has guardado al traducir. Son tarjetas normales: salen en la sesión de arriba, mezcladas con las de tus asignaturas."
    >
      <div className="columna-16">
        <div className={estilos.filtros}>
          <CampoDeTexto
            etiqueta="Buscar"
            placeholder="En inglés o en español"
            maxLength={100}
            value={filtro.texto}
            onChange={({ target }) => cambiar({ texto: target.value })}
          />
          <CampoDeSeleccion
            etiqueta="Tipo"
            opciones={TIPOS}
            value={filtro.tipo ?? ""}
            onChange={({ target }) => cambiar({ tipo: (target.value || null) as TipoDePalabra | null })}
          />
          <ElegirAsignatura elegida={filtro.asignaturaId} alElegir={(asignaturaId) => cambiar({ asignaturaId })} />
        </div>
        <Fallo porque={fallo} />
        {palabras?.length === 0 && (
          <p>{sinFiltro ? "Todavía no has guardado ninguna." : "Ninguna palabra con esos filtros."}</p>
        )}
        {palabras?.length === PALABRAS_DE_UNA_VEZ && (
          <p className="nota">
            Éstas son las {PALABRAS_DE_UNA_VEZ} últimas. Para llegar a las de antes, búscalas o filtra por tipo.
          </p>
        )}
        <ul ref={lista} tabIndex={-1} data-foco-tecnico className={`${estilos.lista} ${estilos.larga}`}>
          {palabras?.slice(0, pintadas).map((palabra) => (
            <UnaPalabra
              key={palabra.id}
              palabra={palabra}
              abierta={abierta === palabra.id}
              abrir={(si) => ponerAbierta(si ? palabra.id : null)}
              alQuitar={() => {
                lista.current?.focus(); // el botón se va con su palabra
                recargar();
              }}
            />
          ))}
          {palabras && pintadas < palabras.length && <li ref={centinela} role="presentation" />}
        </ul>
        <p className="nota">
          Para añadir una, subráyala donde la encuentres y pulsa <kbd>{rotularAtajo("T")}</kbd>.
        </p>
      </div>
    </Losa>
  );
}
