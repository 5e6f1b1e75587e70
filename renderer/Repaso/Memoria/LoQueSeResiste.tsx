import type { ResumenDeRepaso, TarjetaQueSeResiste } from "../../../bridge/contrato/repaso.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { recargarResumen, usarPeticion } from "../../almacenes/index.ts";
import { Boton, Esqueleto, Fallo, Insignia, Losa } from "../../kit/index.ts";
import { Plegable } from "../../piezas/index.ts";
import { TextoConFormulas, TextoEnLinea } from "../../piezas/lectura/index.ts";
import { orvela } from "../../puente.ts";
import type { RepasoEnMarcha } from "../repasoEnMarcha.ts";
import { noHayTarjetas } from "../textosDeHoy.ts";
import estilos from "./LoQueSeResiste.module.css";
import { contarLosFallos } from "./textosDeLaMemoria.ts";
import { usarAlDiaConFallo } from "./usarAlDiaConFallo.ts";

interface Props {
  readonly resumen: ResumenDeRepaso;
  readonly alRepasar: RepasoEnMarcha["empezar"];
}

const leerLoQueSeResiste = () => orvela.repaso.loQueSeResiste();

/** Lo que se olvida o se falla una y otra vez, con el botón de atacarlo junto. */
export function LoQueSeResiste({ resumen, alRepasar }: Props) {
  const [pidiendo, pedir] = usarPeticion();
  const { leido: tarjetas, fallo } = usarAlDiaConFallo(resumen, leerLoQueSeResiste);
  if (tarjetas === undefined) return !noHayTarjetas(resumen) && <Esqueleto alto={260} radio={20} />;
  if (!tarjetas || (tarjetas.length === 0 && fallo === null)) return null;

  const repasar = async () => {
    const cola = await pedir(orvela.repaso.sesionQueSeResiste);
    if (cola?.length) alRepasar(cola);
    else if (cola) recargarResumen.repaso(); // ya no queda ninguna: la lista se ha quedado vieja
  };

  return (
    <Losa
      titulo="Lo que se te resiste"
      ayudaDe="repaso-estadisticas"
      pie="Se va de aquí sola en cuanto la aciertes dos veces seguidas."
      accion={
        tarjetas.length > 0 && (
          <Boton tamano="sm" icono="repaso" cargando={pidiendo} onClick={() => void repasar()}>
            Repasar esto
          </Boton>
        )
      }
    >
      <p>
        Lo que se te ha escapado tres veces o más, contando el repaso y los exámenes. Está junto para que puedas
        atacarlo, no para llevar la cuenta.
      </p>
      <Fallo porque={fallo} />
      <Lista tarjetas={tarjetas.slice(0, A_LA_VISTA)} />
      {tarjetas.length > A_LA_VISTA && (
        <div className={estilos.resto}>
          <Plegable titulo={`Y ${contar(tarjetas.length - A_LA_VISTA, "tarjeta más", "tarjetas más")}`}>
            <Lista tarjetas={tarjetas.slice(A_LA_VISTA)} />
          </Plegable>
        </div>
      )}
    </Losa>
  );
}

/** Con todas, lo demás de la página quedaría a varias pantallas. */
const A_LA_VISTA = 5;

const Lista = ({ tarjetas }: { readonly tarjetas: readonly TarjetaQueSeResiste[] }) => (
  <ul className={estilos.tarjetas}>
    {tarjetas.map((tarjeta) => (
      <Fila key={tarjeta.id} tarjeta={tarjeta} />
    ))}
  </ul>
);

function Fila({ tarjeta }: { readonly tarjeta: TarjetaQueSeResiste }) {
  const { anverso, familia, asignatura_nombre: asignatura, tema_titulo: tema, aciertosDesde } = tarjeta;
  return (
    <li>
      <p className={estilos.anverso}>
        {familia === "materia" ? (
          <TextoEnLinea texto={anverso} /> // sin la tabla ni el texto del que se pregunta: aquí sólo se nombra
        ) : (
          <TextoConFormulas texto={anverso} />
        )}
      </p>
      <div className={estilos.datos}>
        <span>{contarLosFallos(tarjeta)}</span>
        {familia === "vocabulario" ? (
          <Insignia tono="acento">Inglés</Insignia>
        ) : (
          asignatura && <Insignia>{asignatura}</Insignia>
        )}
        {tema && <span>{tema}</span>}
        {aciertosDesde > 0 && <span>Ya la llevas acertando desde la última vez.</span>}
      </div>
    </li>
  );
}
