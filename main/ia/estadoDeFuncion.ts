import type { EstadoDeFuncionIa } from "../../bridge/contrato/ia.ts";
import { type FuncionIa, nombreDeFuncion } from "../../comun/inteligencia/funciones.ts";
import { dineroEnEuros } from "../../comun/texto/numeros.ts";
import { viendoElEjemplo } from "../cursos/index.ts";
import { elegirModelo } from "./elegirModelo.ts";
import { dejaSalir, proveedorActual } from "./proveedores.ts";
import { funcionApagada, textoDeFuncionApagada } from "./rutas.ts";

const UMBRAL_DE_AVISO = 0.8;

/** Lo mismo que decidirá la llamada, dicho antes de hacerla. */
export function estadoDeFuncionIa(funcion: FuncionIa): EstadoDeFuncionIa {
  const proveedor = proveedorActual();
  const { modelo, modeloDeSiempre, barato, degradado, gastadoCentimos, topeCentimos } = elegirModelo(
    funcion,
    proveedor,
  );
  const local = proveedor.clave === "ollama";
  const ejemplo = viendoElEjemplo();
  const estado = {
    funcion,
    nombre: nombreDeFuncion(funcion),
    apagada: ejemplo || funcionApagada(funcion),
    sinSalida: !dejaSalir(proveedor, modelo),
    local,
    modelo,
    modeloDeSiempre,
    degradaria: degradado,
    cerca: !local && gastadoCentimos >= UMBRAL_DE_AVISO * topeCentimos,
    gastadoCentimos,
    topeCentimos,
  };
  return { ...estado, aviso: ejemplo ? avisoDelEjemplo(estado.nombre) : elegirAviso(estado, barato) };
}

/** Antes de pedir algo que llegará al tope del mes a mitad: lo que quede lo hará otro modelo, y se nota. */
export function avisoDeTope(funcion: FuncionIa, centimos: number): string | null {
  const eleccion = elegirModelo(funcion, proveedorActual());
  const { modelo, barato, degradado, gastadoCentimos, topeCentimos } = eleccion;
  if (degradado || modelo === barato || gastadoCentimos + centimos < topeCentimos) return null;
  return `Con esto llegarías al tope de este mes, que es de ${dineroEnEuros(topeCentimos)}: lo último lo escribiría el modelo barato (${barato}). El tope se sube en Ajustes → Inteligencia.`;
}

const avisoDelEjemplo = (nombre: string) =>
  `No disponible en el curso de ejemplo. Vuelve a tu curso para usar «${nombre}».`;

function elegirAviso(estado: Omit<EstadoDeFuncionIa, "aviso">, barato: string): string | null {
  const { gastadoCentimos, topeCentimos, modeloDeSiempre } = estado;
  if (estado.apagada) return textoDeFuncionApagada(estado.funcion);
  if (estado.sinSalida) {
    return "Tienes puesto «Sólo local»: esto no sale de tu ordenador y, con tu proveedor de ahora, no se puede hacer.";
  }
  if (!estado.cerca) return null;
  const llevas = `Este mes llevas ${dineroEnEuros(gastadoCentimos)} de un tope de ${dineroEnEuros(topeCentimos)}`;
  if (estado.degradaria) {
    return `${llevas}. Por eso esto se hará con el modelo barato (${barato}) en vez de con ${modeloDeSiempre}. El tope se sube en Ajustes → Inteligencia.`;
  }
  if (gastadoCentimos >= topeCentimos) {
    return `${llevas}. Esto ya va al modelo más barato, así que no cambia; lo que cueste se suma al mes.`;
  }
  const porcentaje = Math.floor((gastadoCentimos / topeCentimos) * 100);
  return `${llevas} (${porcentaje} %). Al llegar al tope, esto pasará al modelo barato (${barato}) y se dirá.`;
}
