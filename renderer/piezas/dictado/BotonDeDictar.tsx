import { useEffect, useReducer, useRef, useState } from "react";
import { limpiarError } from "../../almacenes/index.ts";
import { Boton, Fallo, type PropsDeBoton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { usarFuncionEstable } from "../usarFuncionEstable.ts";
import { type Captura, capturarMicrofono, hayCapturaDeMicrofono } from "./capturarMicrofono.ts";
import estilos from "./dictado.module.css";
import { explicarDictado, juntarDictado, pasarDictado, rotularDictado } from "./estadosDelDictado.ts";
import { clasificarFalloDeMicrofono, explicarFalloDeMicrofono } from "./fallosDelMicrofono.ts";

/** El núcleo no admite grabaciones más largas: las que lo son se mandan por trozos. */
const SEGUNDOS_POR_TROZO = 180;

interface Props {
  readonly alTexto: (texto: string) => void;
  readonly desactivado?: boolean;
  readonly etiqueta?: string;
  readonly topeSegundos?: number;
  readonly tamano?: PropsDeBoton["tamano"];
  readonly conNota?: boolean;
  readonly idioma?: "es" | "en";
}

export function BotonDeDictar({
  alTexto,
  desactivado = false,
  etiqueta = "Dictar",
  topeSegundos = 180,
  tamano = "sm",
  conNota = true,
  idioma = "es",
}: Props) {
  const [estado, pasar] = useReducer(pasarDictado, "parado");
  const [fallo, ponerFallo] = useState<string | null>(null);
  const captura = useRef<Captura | null>(null);
  const enPantalla = useRef(true);
  // Entre que se empieza a hablar y se escribe pasan minutos: la página puede haber cambiado lo que hace con el texto.
  const entregar = usarFuncionEstable(alTexto);

  useEffect(() => {
    enPantalla.current = true;
    return () => {
      enPantalla.current = false;
      captura.current?.cancelar();
      captura.current = null;
    };
  }, []);

  const fallar = (frase: string) => {
    if (!enPantalla.current) return;
    ponerFallo(frase);
    pasar("fallo");
  };

  async function empezar(): Promise<void> {
    ponerFallo(null);
    if (!hayCapturaDeMicrofono()) return ponerFallo(explicarFalloDeMicrofono("sin_microfono"));
    pasar("pulsar");
    try {
      const { puede, falta } = await orvela.voz.sePuedeDictar();
      if (!puede) return fallar(explicarFalloDeMicrofono("sin_transcripcion", falta));
      const abierta = await capturarMicrofono(topeSegundos, () => void escribirLoDicho());
      if (!enPantalla.current) return abierta.cancelar();
      captura.current = abierta;
      pasar("abierto");
    } catch (error) {
      const nombre = error instanceof Error ? error.name : "";
      fallar(explicarFalloDeMicrofono(clasificarFalloDeMicrofono(nombre, limpiarError(error))));
    }
  }

  async function escribirLoDicho(): Promise<void> {
    const trozos = captura.current?.pararEnTrozos(SEGUNDOS_POR_TROZO);
    captura.current = null;
    if (!trozos) return;
    pasar("parar");
    const { texto, error } = await transcribir(trozos, idioma);
    if (!enPantalla.current) return;
    if (texto.trim() !== "") entregar?.(texto);
    if (error) return fallar(error);
    if (texto.trim() === "") return fallar("No se ha entendido nada. Prueba otra vez, más cerca del micrófono.");
    pasar("texto");
  }

  const explicacion = explicarDictado(estado, topeSegundos);
  return (
    <div className="columna-8">
      <div className={estilos.linea}>
        <Boton
          tamano={tamano}
          icono="microfono"
          variante={estado === "grabando" ? "primario" : "secundario"}
          cargando={estado === "abriendo" || estado === "transcribiendo"}
          disabled={desactivado && estado === "parado"}
          title={hayCapturaDeMicrofono() ? undefined : explicarFalloDeMicrofono("sin_microfono")}
          onClick={() => void (estado === "grabando" ? escribirLoDicho() : empezar())}
        >
          {rotularDictado(estado, etiqueta)}
        </Boton>
        <p role="status" className="nota">
          {explicacion}
        </p>
      </div>
      <Fallo porque={fallo} />
      {conNota && estado === "parado" && fallo === null && (
        <p className="nota">
          Tu voz se pasa a texto en este ordenador. No se manda a ningún sitio y la grabación se borra.
        </p>
      )}
    </div>
  );
}

interface Transcripcion {
  readonly texto: string;
  readonly error: string | null;
}

/** Los trozos van uno detrás de otro. Si uno falla, lo ya escrito no se pierde. */
async function transcribir(trozos: readonly Uint8Array[], idioma: "es" | "en"): Promise<Transcripcion> {
  const dictar = idioma === "en" ? orvela.ingles.dictar : orvela.voz.dictar;
  let texto = "";
  for (const audio of trozos) {
    try {
      texto = juntarDictado(texto, (await dictar({ audio })).texto);
    } catch (fallo) {
      const frase = limpiarError(fallo);
      const clase = clasificarFalloDeMicrofono(fallo instanceof Error ? fallo.name : "", frase);
      return { texto, error: clase === "sin_transcripcion" ? explicarFalloDeMicrofono(clase) : frase };
    }
  }
  return { texto, error: null };
}
