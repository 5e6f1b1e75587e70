import { useEffect, useState } from "react";
import type { RespuestaDeConjugar } from "../../bridge/contrato/verbos.ts";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { AlmacenDeAvisos, pedirConAviso, usarPeticion } from "../almacenes/index.ts";
import { Boton, Losa } from "../kit/index.ts";
import { orvela } from "../puente.ts";
import { CampoYBoton } from "./CampoYBoton.tsx";
import type { VerboPedido } from "./pestanas.ts";
import { TablaDeVerbo } from "./Tabla/TablaDeVerbo.tsx";
import { usarPregunta } from "./usarPregunta.ts";
import estilos from "./Verbos.module.css";

const EJEMPLOS_DE_INFINITIVOS: Readonly<Record<LenguaDeVerbos, string>> = {
  es: "tener, conducir, actuar…",
  ca: "venir, servir, veure…",
  en: "go, lie, study…",
};

const COMO_HA_IDO = {
  nueva: "Va a tu repaso: saldrá con las nuevas, dentro de su tope.",
  ya_estaba: "Ya estaba en tu repaso: sigue su calendario.",
} as const;

interface Props {
  readonly lengua: LenguaDeVerbos;
  /** El que se conjuga al abrirse. */
  readonly pedido: VerboPedido | null;
  readonly alTeoria: (tiempo: string, desde: VerboPedido) => void;
}

export function Conjugar({ lengua, pedido, alTeoria }: Props) {
  const [verbo, escribir] = useState(pedido?.verbo ?? "");
  const { datos, fallo, ocupado, preguntar } = usarPregunta<RespuestaDeConjugar>();
  useEffect(() => {
    if (pedido) void preguntar(() => orvela.verbos.conjugar({ lengua, ...pedido }));
  }, [lengua, pedido, preguntar]);

  const conjugar = (cual: string, sentido?: number) =>
    void preguntar(() => orvela.verbos.conjugar({ lengua, verbo: cual, sentido }));

  return (
    <div className="columna-16">
      <CampoYBoton
        etiqueta="Verbo en infinitivo"
        ayuda={`Por ejemplo: ${EJEMPLOS_DE_INFINITIVOS[lengua]}`}
        boton="Conjugar"
        lengua={lengua}
        maximo={60}
        valor={verbo}
        quizas={datos?.quizas ?? []}
        alCambiar={escribir}
        ocupado={ocupado}
        alEnviar={conjugar}
      />
      {fallo !== null && (
        <Losa relieve="plana">
          <p role="alert">{fallo}</p>
        </Losa>
      )}
      {datos && <Conjugado respuesta={datos} alElegirSentido={conjugar} alTeoria={alTeoria} />}
    </div>
  );
}

interface PropsDeConjugado {
  readonly respuesta: RespuestaDeConjugar;
  readonly alElegirSentido: (infinitivo: string, sentido: number) => void;
  readonly alTeoria: Props["alTeoria"];
}

function Conjugado({ respuesta, alElegirSentido, alTeoria }: PropsDeConjugado) {
  const { resultado, sentidos, sentido, personas } = respuesta;
  if (!resultado.ok) {
    return (
      <Losa relieve="plana" titulo="El motor no conjuga este verbo">
        <p role="status">{resultado.motivo}</p>
      </Losa>
    );
  }
  const { tabla } = resultado;
  const { lengua, infinitivo: verbo } = tabla;
  const alRepaso = async (tiempo: string) => {
    const mandado = await pedirConAviso(() => orvela.verbos.alRepaso({ lengua, verbo, tiempo, sentido }));
    if (mandado) AlmacenDeAvisos.getState().mostrar(COMO_HA_IDO[mandado]);
  };
  return (
    <Losa>
      <p role="status" className="solo-lector">
        Tabla de «{verbo}».
      </p>
      {sentidos.length > 1 && (
        <div role="group" aria-label="Sentido del verbo" className={estilos.sentidos}>
          <p>Este verbo se conjuga distinto según el sentido:</p>
          {sentidos.map((nombre, indice) => (
            <Boton key={nombre} tamano="sm" activo={indice === sentido} onClick={() => alElegirSentido(verbo, indice)}>
              {nombre}
            </Boton>
          ))}
        </div>
      )}
      <TablaDeVerbo
        tabla={tabla}
        personas={personas}
        accion={<ImprimirLaTabla lengua={lengua} verbo={verbo} sentido={sentido} />}
        alTeoria={(tiempo) => alTeoria(tiempo, { verbo, sentido })}
        alRepaso={(tiempo) => void alRepaso(tiempo)}
      />
    </Losa>
  );
}

function ImprimirLaTabla(tabla: Required<VerboPedido> & { readonly lengua: LenguaDeVerbos }) {
  const [imprimiendo, pedir] = usarPeticion();
  const imprimir = async () => {
    const guardada = await pedir(() => orvela.papel.guardar({ que: "verbo", ...tabla }));
    if (guardada) AlmacenDeAvisos.getState().mostrar("Guardado en PDF.");
  };
  return (
    <Boton tamano="sm" icono="hoja" cargando={imprimiendo} onClick={() => void imprimir()}>
      Imprimir la tabla
    </Boton>
  );
}
