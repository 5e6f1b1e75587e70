import { useState } from "react";
import { CUOTA_BLOOM_DE_FABRICA, type CuotaBloom, validarCuotaBloom } from "../../../comun/examen/cuotaBloom.ts";
import { esCuotaDeFabrica } from "../../../comun/examen/frasesDeCuota.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, CampoDeTexto, usarLectura } from "../../kit/index.ts";
import { leerCuotaGuardada } from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import { resumirCuota } from "./frasesDelLote.ts";
import estilos from "./Lotes.module.css";

const CAMPOS = {
  recordarMax: "Recordar, como mucho (%)",
  comprenderMin: "Comprender, al menos (%)",
  aplicarOMasMin: "Aplicar o más, al menos (%)",
} as const;
type Campo = keyof typeof CAMPOS;
type Escrito = Readonly<Record<Campo, string>>;

const escribir = ({ recordarMax, comprenderMin, aplicarOMasMin }: CuotaBloom): Escrito => ({
  recordarMax: String(recordarMax),
  comprenderMin: String(comprenderMin),
  aplicarOMasMin: String(aplicarOMasMin),
});

/** Un campo vacío no es un 0: no vale hasta que se escriba algo. */
const leerCampo = (texto: string) => (texto.trim() === "" ? NaN : Number(texto));
const leerEscrito = (escrito: Escrito): CuotaBloom => ({
  recordarMax: leerCampo(escrito.recordarMax),
  comprenderMin: leerCampo(escrito.comprenderMin),
  aplicarOMasMin: leerCampo(escrito.aplicarOMasMin),
});

/** Qué parte de cada lote tiene que ser de recordar, de comprender y de aplicar. */
export function EditorDeCuota({ cuantas }: { readonly cuantas: number }) {
  const { datos, releer } = usarLectura(leerCuotaGuardada);
  const cuota = datos ?? CUOTA_BLOOM_DE_FABRICA;
  const guardar = async (nueva: CuotaBloom) => {
    const texto = JSON.stringify(nueva);
    const hecho = "Cuota guardada. Vale para los lotes que pidas desde ahora.";
    if (await hacerConAviso(() => orvela.ajustes.escribir("preguntas_cuota_bloom", texto), hecho)) await releer();
  };
  return (
    <details className={estilos.cuota}>
      <summary>{resumirCuota(cuota, cuantas)}</summary>
      <p>
        Se le pide al escribirlas y se comprueba al recibirlas, sobre las que pasan la revisión. De fábrica: recordar
        como mucho un 40 %, el listón del encargo; comprender al menos un 20 % y aplicar o más al menos un 25 %, para
        que haya de las tres clases que trae un test de oposición. Estas dos últimas cifras son una suposición, no una
        medida: si tu examen va más de supuestos o más de datos, cámbialas.
      </p>
      <Formulario key={JSON.stringify(cuota)} cuota={cuota} alGuardar={guardar} />
    </details>
  );
}

interface PropsDelFormulario {
  readonly cuota: CuotaBloom;
  readonly alGuardar: (cuota: CuotaBloom) => Promise<void>;
}

function Formulario({ cuota, alGuardar }: PropsDelFormulario) {
  const [escrito, ponerEscrito] = useState(() => escribir(cuota));
  const nueva = leerEscrito(escrito);
  const error = validarCuotaBloom(nueva);
  const igual = (Object.keys(CAMPOS) as Campo[]).every((campo) => nueva[campo] === cuota[campo]);
  return (
    <>
      <div className={estilos.niveles}>
        {(Object.keys(CAMPOS) as Campo[]).map((campo) => (
          <CampoDeTexto
            key={campo}
            inputMode="numeric"
            etiqueta={CAMPOS[campo]}
            value={escrito[campo]}
            onChange={({ target }) => ponerEscrito({ ...escrito, [campo]: target.value })}
          />
        ))}
      </div>
      {error && (
        <p role="alert" className={estilos.error}>
          {error}
        </p>
      )}
      <div className={estilos.renglon}>
        <Boton tamano="sm" disabled={igual || error !== null} onClick={() => void alGuardar(nueva)}>
          Guardar la cuota
        </Boton>
        {!esCuotaDeFabrica(cuota) && (
          <Boton variante="fantasma" tamano="sm" onClick={() => void alGuardar(CUOTA_BLOOM_DE_FABRICA)}>
            Volver a la de fábrica
          </Boton>
        )}
      </div>
    </>
  );
}
