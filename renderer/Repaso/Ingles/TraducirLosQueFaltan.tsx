import { useState } from "react";
import type { CosteDelGlosario } from "../../../bridge/contrato/glosario.ts";
import { escribirMilesimas } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDeAvisos, AlmacenDelProveedorDeIA, recargarResumen, usarPeticion } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { contarLoTraducido } from "./contarLoTraducido.ts";
import estilos from "./Ingles.module.css";

interface Props {
  readonly asignatura: number | null;
  readonly faltan: number;
}

/** Primero cuánto cuesta; después, si se quiere, se traducen. */
export function TraducirLosQueFaltan({ asignatura, faltan }: Props) {
  const [coste, ponerCoste] = useState<CosteDelGlosario | null>(null);
  const [ocupado, pedir] = usarPeticion();
  const esLocal = AlmacenDelProveedorDeIA((proveedor) => proveedor.esLocal);

  const mirar = async () => {
    ponerCoste((await pedir(() => orvela.glosario.cuantoCuesta(asignatura))) ?? null);
  };
  const traducir = async () => {
    const hecho = await pedir(() => orvela.glosario.completar(asignatura));
    if (!hecho) return;
    AlmacenDeAvisos.getState().mostrar(contarLoTraducido(hecho), hecho.cortadaPor === null ? "hecho" : "error");
    ponerCoste(null);
    recargarResumen.repaso(); // con él se vuelve a leer el glosario
  };

  if (!coste) {
    return (
      <div className={estilos.caja}>
        <p>
          {faltan === 1
            ? "Hay un término que sólo está en español. Traducirlo"
            : `Hay ${faltan} términos que sólo están en español. Traducirlos`}{" "}
          {esLocal
            ? "lo hace el modelo de tu ordenador y no cuesta nada."
            : "cuesta dinero, así que primero mira cuánto."}
        </p>
        <Boton icono="orvela" cargando={ocupado} onClick={() => void mirar()}>
          {esLocal ? "Ver cuántos son" : "Ver lo que costaría"}
        </Boton>
      </div>
    );
  }
  return (
    <div className={estilos.caja}>
      <p role="status">{decirElCoste(coste)}</p>
      {coste.hayClave && (
        <div className={estilos.datos}>
          <Boton variante="primario" icono="orvela" cargando={ocupado} onClick={() => void traducir()}>
            {coste.terminos === 0 ? "Completarlos" : "Traducirlos"}
          </Boton>
          <Boton variante="fantasma" onClick={() => ponerCoste(null)}>
            Ahora no
          </Boton>
        </div>
      )}
    </div>
  );
}

function decirElCoste({ terminos, quedan, costeCentimos, hayClave, tope }: CosteDelGlosario): string {
  if (!hayClave) {
    return "Para traducir hace falta tu clave, en Ajustes → Inteligencia. Hasta entonces el glosario se ve igual: lo que falta es sólo el lado en inglés.";
  }
  // Todos están ya entre sus palabras: falta decir que son términos técnicos, y eso no se paga.
  if (terminos === 0) return "Ya los tienes todos entre tus palabras: ponerlos aquí no cuesta nada.";
  const losOtros =
    quedan === 1
      ? ` El otro se queda para la siguiente: se traducen de ${tope} en ${tope}.`
      : ` Los otros ${quedan} se quedan para la siguiente: se traducen de ${tope} en ${tope}.`;
  return `${contar(terminos, "término", "términos")} en esta tanda, y ${escribirMilesimas(costeCentimos)} como mucho.${quedan > 0 ? losOtros : ""} Lo que ya tengas guardado no se vuelve a pagar.`;
}
