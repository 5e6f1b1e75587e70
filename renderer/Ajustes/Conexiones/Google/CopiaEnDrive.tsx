import type { EstadoDeGoogle } from "../../../../bridge/contrato/google.ts";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { Boton } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../../losas.module.css";
import { haceCuanto } from "../haceCuanto.ts";
import { FraseDeLaCopia } from "./FraseDeLaCopia.tsx";
import { contarLaCopia } from "./frasesDeGoogle.ts";
import estilos from "../Conexiones.module.css";
import { MediosDeLaCopia } from "./MediosDeLaCopia.tsx";
import { TraerLosFicheros } from "./TraerLosFicheros.tsx";
import type { AccionesDeGoogle } from "./accionesDeGoogle.ts";

interface Props extends Pick<AccionesDeGoogle, "haciendo" | "hacer"> {
  readonly estado: EstadoDeGoogle;
  /** Lo que ya se lee más arriba. */
  readonly yaDicho: readonly unknown[];
  readonly releer: () => Promise<void>;
}

const copiar = async () => contarLaCopia(await orvela.google.copiar());

export function CopiaEnDrive({ estado, releer, yaDicho, haciendo, hacer }: Props) {
  const { copiaAutomatica, copiando, parte, ultimaCopia, ultimoFalloDeCopia } = estado;
  const alternar = async () => {
    await hacerConAviso(() => orvela.google.copiaAutomatica(!copiaAutomatica));
    await releer();
  };
  return (
    <section className={comunes.caja} aria-labelledby="copia-en-drive">
      <div className={estilos.sitio}>
        <div>
          <h3 id="copia-en-drive" className={comunes.titulo}>
            Copia de seguridad en Drive
          </h3>
          <p role="status">
            {copiando
              ? parte
                ? `Subiendo tus ficheros: parte ${parte.va} de ${parte.de}. Puedes seguir con lo tuyo.`
                : "Subiendo tu copia. Puedes seguir con lo tuyo."
              : `Última copia: ${haceCuanto(ultimaCopia)}.`}
          </p>
        </div>
        <div className="fila">
          <Boton cargando={copiando || haciendo === "copiar"} onClick={() => hacer("copiar", copiar)}>
            Copiar ahora
          </Boton>
          <Boton activo={copiaAutomatica} onClick={() => void alternar()}>
            {copiaAutomatica ? "Copia sola cada semana" : "Que copie sola"}
          </Boton>
        </div>
      </div>
      {ultimoFalloDeCopia && !yaDicho.includes(ultimoFalloDeCopia) && (
        <p role="alert" className={estilos.ojo}>
          {ultimoFalloDeCopia}
        </p>
      )}
      <p>
        Lleva tus cursos, el material, los apuntes, las preguntas, los exámenes y el repaso. También tus ficheros: las
        fotos de la pizarra, las notas de voz y las clases grabadas. Van en partes, cifrados si has puesto una frase, y
        primero los que sólo existen en este ordenador.
      </p>
      <MediosDeLaCopia encendido={estado.mediosEnLaCopia} tope={estado.topeDeLosMedios} alCambiar={releer} />
      <TraerLosFicheros haciendo={haciendo} hacer={hacer} />
      <p className={estilos.ojo}>
        <strong>Tu Diario no tiene copia aquí.</strong> Se quita de la copia antes de subirla, para que no salga nunca
        de tu ordenador. Si pierdes el portátil, pierdes el Diario: si te importa, guarda una copia aparte.
      </p>
      <FraseDeLaCopia />
    </section>
  );
}
