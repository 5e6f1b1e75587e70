import type { CorreccionDeRespuesta, LetraDeTest, PreguntaReal } from "../../../bridge/contrato/materias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { LARGO_DE_LA_RESPUESTA } from "../../../comun/materias/limites.ts";
import { nombreDeLaPregunta, procedenciaDe } from "../../../comun/materias/procedencia.ts";
import { CampoDeTexto } from "../../kit/index.ts";
import { TextoEnLinea } from "../lectura/index.ts";
import { Plegable } from "../Plegable.tsx";
import { GrupoDeRespuestas } from "../respuestas/index.ts";
import { esperanzaDeAdivinar } from "./adivinar.ts";
import { AlEscribir } from "./AlEscribir.tsx";
import { TEXTOS_DE_LA_PREGUNTA } from "./decirDeQuienEs.ts";
import { idiomaDe } from "./idiomaDe.ts";
import { conSubrayado } from "./textoDelExamen.ts";

const LETRAS: readonly LetraDeTest[] = ["a", "b", "c", "d"];

interface Props {
  readonly materia: ClaveDeMateria;
  readonly pregunta: PreguntaReal;
  readonly correccion: CorreccionDeRespuesta | null;
}

interface PropsDeElegir extends Props {
  /** Nada mientras no se elige; el último sitio es dejarla en blanco. */
  readonly elegida: number | null;
  readonly alElegir: (opcion: number) => void;
}

export function Elegir({ materia, pregunta, correccion, elegida, alElegir }: PropsDeElegir) {
  const { id, tribunal, opciones, puntos, penalizacion } = pregunta;
  const test = correccion?.test;
  const { marca } = TEXTOS_DE_LA_PREGUNTA[procedenciaDe(tribunal)];
  return (
    <>
      <GrupoDeRespuestas
        idioma={idiomaDe(materia)}
        etiqueta={{ texto: `Opciones de ${nombreDeLaPregunta(id)}` }}
        opciones={[...(opciones ?? []).map(({ texto }) => texto), "Dejarla en blanco"]}
        letra={(indice) => LETRAS[indice] ?? "–"}
        dibujar={(texto) => <TextoEnLinea texto={conSubrayado(texto)} />}
        // Dejarla en blanco no es equivocarse: ya corregida, no se marca.
        elegida={test ? test.elegida && LETRAS.indexOf(test.elegida) : elegida}
        buenas={test ? [LETRAS.indexOf(test.oficial)] : null}
        rotulos={{ buena: marca, elegida: "Tu respuesta" }}
        cerrada={correccion !== null}
        alElegir={alElegir}
      />
      {!correccion && penalizacion !== null && <Adivinar puntos={puntos} penalizacion={penalizacion} />}
    </>
  );
}

/** Lo que se manda de lo elegido. */
export const letraElegida = (elegida: number): string => LETRAS[elegida] ?? "en blanco";

function Adivinar({ puntos, penalizacion }: { readonly puntos: number; readonly penalizacion: number }) {
  const { frase, cuentas } = esperanzaDeAdivinar(puntos, penalizacion);
  return (
    <Plegable titulo="¿Contestar o dejarla en blanco?">
      <p>{frase}</p>
      <ul className="puntos">
        {cuentas.map(({ quedan, formula }) => (
          <li key={quedan}>
            Entre {quedan}: {formula} p de media.
          </li>
        ))}
      </ul>
    </Plegable>
  );
}

interface PropsDeEscribir extends Props {
  readonly respuesta: string;
  readonly alEscribir: (respuesta: string) => void;
}

export const Escribir = ({ materia, pregunta, correccion, respuesta, alEscribir }: PropsDeEscribir) => (
  <>
    <CampoDeTexto
      multilinea
      rows={5}
      etiqueta="Tu respuesta"
      lang={idiomaDe(materia)}
      value={respuesta}
      maxLength={LARGO_DE_LA_RESPUESTA}
      readOnly={correccion !== null}
      onChange={({ target }) => alEscribir(target.value)}
    />
    <AlEscribir materia={materia} pregunta={pregunta} respuesta={respuesta} />
  </>
);
