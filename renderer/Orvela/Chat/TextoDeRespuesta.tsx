import type { Cita } from "../../../comun/texto/citas.ts";
import { leerRespuestaBilingue } from "../../../comun/texto/respuestaBilingue.ts";
import { unir } from "../../kit/index.ts";
import { abrirCita } from "../../piezas/index.ts";
import { VistaDeLectura } from "../../piezas/lectura/index.ts";
import estilos from "./Chat.module.css";

interface Props {
  readonly texto: string;
  readonly citas: readonly Cita[];
  readonly compacto: boolean;
}

/** Una respuesta. La que viene en los dos idiomas se enseña idea por idea, una al lado de la otra. */
export function TextoDeRespuesta({ texto, citas, compacto }: Props) {
  const { separada, bloques, completa, antesDeLaPrimeraMarca } = leerRespuestaBilingue(texto);
  const leer = (trozo: string) => (
    <VistaDeLectura texto={trozo} desde={4} citas={citas} alCitar={(cita, dicho) => void abrirCita(cita, dicho)} />
  );
  if (!separada) return leer(texto);
  return (
    <>
      {antesDeLaPrimeraMarca !== null && leer(antesDeLaPrimeraMarca)}
      {bloques.map(({ es, en }, i) => (
        // oxlint-disable-next-line react/no-array-index-key -- una respuesta no cambia de orden
        <div key={i} className={unir(estilos.pareja, !compacto && estilos.alLado)}>
          <div>{es === null ? <Falta>Esta idea sólo ha venido en inglés.</Falta> : leer(es)}</div>
          <div lang={en === null ? undefined : "en"}>
            {en === null ? <Falta>Esta idea sólo ha venido en español.</Falta> : leer(en)}
          </div>
        </div>
      ))}
      {!completa && (
        <p className="nota">Alguna idea ha venido en un solo idioma. Se enseña así, sin poner enfrente la de otra.</p>
      )}
    </>
  );
}

const Falta = ({ children }: { readonly children: string }) => <p className="nota">{children}</p>;
