import { contar } from "../../../../../comun/texto/textos.ts";

interface Recuento {
  /** De las preguntas vivas del apunte, las que aún no tienen tarjeta. */
  readonly saldrian: number;
  readonly yaTienen: number;
  /** De las que ya tienen, las que el estudiante sacó del repaso. */
  readonly quitadas: number;
}

export const contarTarjetas = (cuantas: number): string => contar(cuantas, "tarjeta", "tarjetas");

export function decirCuantasSaldrian({ saldrian, yaTienen, quitadas }: Recuento): string {
  if (saldrian === 0 && yaTienen === 0) {
    return "Este apunte no tiene todavía ninguna pregunta viva en el banco, así que no hay de dónde sacar tarjetas.";
  }
  const vivas = yaTienen - quitadas;
  const frases =
    saldrian === 0
      ? [
          "No sale ninguna tarjeta nueva de este apunte.",
          vivas === 1 && "Una ya está en el repaso.",
          vivas > 1 && `${vivas} ya están en el repaso.`,
        ]
      : [
          `${saldrian === 1 ? "Va" : "Van"} a salir ${contarTarjetas(saldrian)}.`,
          vivas === 1 && "Otra ya estaba y no se duplica.",
          vivas > 1 && `Otras ${vivas} ya estaban y no se duplican.`,
        ];
  const deLasQuitadas = [
    quitadas === 1 && "Una la quitaste tú y no vuelve.",
    quitadas > 1 && `${quitadas} las quitaste tú y no vuelven.`,
  ];
  return [...frases, ...deLasQuitadas].filter(Boolean).join(" ");
}

const POR_EL_TOPE =
  "las demás irán saliendo los días siguientes, porque el repaso tiene un tope de tarjetas nuevas al día.";

export function decirCuantasSeHanCreado(creadas: number, entranHoy: number): string {
  if (creadas === 0) return "No se ha creado ninguna: ya estaban todas.";
  const hechas = creadas === 1 ? "Se ha creado una tarjeta." : `Se han creado ${creadas} tarjetas.`;
  if (entranHoy >= creadas) return `${hechas} ${creadas === 1 ? "Sale" : "Salen"} en el repaso de hoy.`;
  if (entranHoy === 0) {
    return `${hechas} Hoy el repaso ya no tiene sitio para más nuevas: irán saliendo a partir de mañana.`;
  }
  return `${hechas} ${entranHoy === 1 ? "Hoy entra una" : `Hoy entran ${entranHoy}`} en el repaso; ${POR_EL_TOPE}`;
}
