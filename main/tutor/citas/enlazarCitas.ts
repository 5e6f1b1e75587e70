import type { SitioDeLaCita } from "../../../bridge/contrato/orvela.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { type Cita, type DestinoDeCita, reescribirCitas, type TipoDeCita } from "../../../comun/texto/citas.ts";
import {
  apunteCitable,
  buscarFrase,
  fuenteCitable,
  obtenerApunte,
  obtenerFuente,
  otrasVigentesDeLaCadena,
} from "../../biblioteca/index.ts";
import { cursoActivo } from "../../cursos/index.ts";

/** Con qué se apunta lo que se le ha enseñado al modelo: sólo eso puede citarlo. */
export const claveDeCita = ({ tipo, id }: DestinoDeCita): string => `${tipo}:${id}`;

/** Lo que se le ha enseñado, y con qué palabras dio con ello, si lo buscó. */
export type LoCitable = ReadonlyMap<string, string>;

/** Deja los enlaces a lo que se le ha enseñado y sigue en el curso; los demás, inventados o viejos, se quedan en texto. */
export function enlazarCitas(
  texto: string,
  citables: LoCitable,
  curso: number | null,
): { readonly texto: string; readonly citas: readonly Cita[] } {
  const miradas = new Map<string, Cita | null>();
  const mirar = (destino: DestinoDeCita): Cita | null => {
    const clave = claveDeCita(destino);
    const buscado = citables.get(clave);
    if (curso === null || buscado === undefined) return null;
    if (!miradas.has(clave)) {
      const cita = citaDe(destino, curso);
      miradas.set(clave, cita && { ...cita, ...(buscado && { buscado }) });
    }
    return miradas.get(clave)!;
  };
  const enlazado = reescribirCitas(texto, (rotulo, destino) =>
    mirar(destino) ? `[${rotulo}](cita:${destino.tipo}/${destino.id})` : rotulo,
  );
  return { texto: enlazado, citas: [...miradas.values()].filter((cita) => cita !== null) };
}

function citaDe({ tipo, id }: DestinoDeCita, curso: number): Cita | null {
  if (tipo === "apunte") {
    const apunte = apunteCitable(id, curso);
    return apunte && { tipo, id, fuenteId: apunte.fuente_id, titulo: apunte.titulo };
  }
  const fuente = fuenteCitable(id, curso);
  return fuente && { tipo, id, fuenteId: id, titulo: fuente.titulo };
}

/** Quien vuelve a hacer unos apuntes quiere ver los de ahora, aunque la conversación sea de antes. */
function citaDelRehecho(id: number, curso: number): Cita | null {
  const deAhora = otrasVigentesDeLaCadena(id).at(-1);
  return deAhora ? citaDe({ tipo: "apunte", id: deAhora.id }, curso) : null;
}

/** Adónde hay que ir para ver lo que se dice de lo citado, o por qué ya no se puede. */
export function resolverCita(tipo: TipoDeCita, id: number, dicho = "", curso = cursoActivo()): SitioDeLaCita {
  if (tipo !== "apunte" && tipo !== "fuente") throw new ErrorDeUso("Esa cita no es de un apunte ni de un material.");
  if (curso === null) {
    return { motivo: "No hay ningún curso abierto: abre el de esa conversación para ver lo que cita." };
  }
  const cita = citaDe({ tipo, id }, curso) ?? (tipo === "apunte" ? citaDelRehecho(id, curso) : null);
  if (cita) {
    const texto = tipo === "apunte" ? obtenerApunte(cita.id)?.contenido_md : obtenerFuente(id)?.texto_bruto;
    return {
      fuenteId: cita.fuenteId!,
      apunteId: tipo === "apunte" ? cita.id : null,
      frase: buscarFrase(texto ?? "", dicho),
    };
  }
  return {
    motivo:
      tipo === "apunte"
        ? "Ese apunte ya no está en la Biblioteca de este curso: se ha borrado, archivado o sustituido por otra versión, o es de otro curso."
        : "Ese material ya no está en la Biblioteca de este curso.",
  };
}
