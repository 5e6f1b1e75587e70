import type { CasillaNumerica } from "../../../../comun/numeros/casilla.ts";
import { leerNumero } from "../../../../comun/numeros/leerNumero.ts";

/** El valor exacto sólo se da cuando la cifra de la solución está redondeada. Un porcentaje, como parte de uno. */
const casilla = (etiqueta: string, oficial: string, exacto?: number): CasillaNumerica => ({
  etiqueta,
  oficial,
  exacto: exacto ?? leerNumero(oficial)?.valor ?? Number.NaN,
  aviso: null,
});

/** Los resultados que quien contesta puede comprobar, por pregunta y en el orden de su solución. */
export const numerosDeEstadistica: Readonly<Record<string, readonly CasillaNumerica[]>> = {
  "2026-PR1-3": [casilla("Moda", "2")],
  "2026-PR1-4": [casilla("A", "0,3"), casilla("Esperanza", "1,3")],
  "2026-PR1-5": [casilla("Media de Y", "31"), casilla("Varianza de Y", "81")],
  "2026-PR1-6a": [
    casilla("Media", "1,96"),
    casilla("Varianza", "1,40", 1.3984),
    casilla("Desviación típica", "1,18", Math.sqrt(1.3984)),
  ],
  "2026-PR1-6b": [casilla("Mediana", "2"), casilla("Primer cuartil", "1")],
  "2026-PR1-6c": [casilla("Porcentaje que ha ido al menos 3 veces", "32 %")],
  "2026-PR1-7a": [casilla("Media de X", "5"), casilla("Media de Y", "6"), casilla("Covarianza", "2,6")],
  "2026-PR1-7b": [casilla("Coeficiente de correlación", "0,92", 2.6 / Math.sqrt(8))],
  "2026-PR1-7c": [
    casilla("Pendiente", "0,65"),
    casilla("Ordenada en el origen", "2,75"),
    casilla("Nota para 7 horas", "7,3"),
  ],
  "2026-PR1-8a": [casilla("Probabilidad de que los dos sean azules", "1/3")],
  "2026-PR1-8b": [casilla("Probabilidad de que sea uno de cada color", "8/15")],
  "2026-PR1-8c": [casilla("Probabilidad de que al menos uno sea rojo", "2/3")],

  "2026-PR2-3": [casilla("Mediana", "3")],
  "2026-PR2-4": [casilla("Probabilidad de que ocurra alguno", "0,8")],
  "2026-PR2-5": [casilla("Media", "1450"), casilla("Desviación típica", "200")],
  "2026-PR2-6a": [
    casilla("Media", "39,6"),
    casilla("Varianza", "419,84"),
    casilla("Desviación típica", "20,49", Math.sqrt(419.84)),
  ],
  "2026-PR2-6b": [casilla("Mediana", "37")],
  "2026-PR2-6c": [casilla("Porcentaje que tarda más de 60 minutos", "16 %")],
  "2026-PR2-7a": [casilla("Media de X", "2"), casilla("Media de Y", "0,9"), casilla("Covarianza", "0,35")],
  "2026-PR2-7b": [casilla("Coeficiente de correlación", "0,65", 0.35 / Math.sqrt(0.6 * 0.49))],
  "2026-PR2-7c": [
    casilla("Porcentaje de 3 personas entre las que tienen 2 coches", "75 %"),
    casilla("Porcentaje de 3 personas entre todas", "30 %"),
  ],
  "2026-PR2-8a": [casilla("Probabilidad de que se devuelva tarde", "0,08")],
  "2026-PR2-8b": [casilla("Probabilidad de que sea una novela", "0,75")],
  "2026-PR2-8c": [casilla("Probabilidad de que sea un ensayo y llegue a tiempo", "0,38")],

  "2026-PR3-3": [casilla("Tercer cuartil", "3")],
  "2026-PR3-4": [casilla("Porcentaje que pasa de 115", "16 %", 0.158655)],
  "2026-PR3-5": [casilla("Media de Y", "4"), casilla("Desviación típica de Y", "3")],
  "2026-PR3-6a": [
    casilla("Media", "2,1"),
    casilla("Varianza", "1,39"),
    casilla("Desviación típica", "1,18", Math.sqrt(1.39)),
  ],
  "2026-PR3-6b": [casilla("Moda", "2"), casilla("Mediana", "2")],
  "2026-PR3-6c": [
    casilla("Media de lo que paga", "11,4"),
    casilla("Desviación típica de lo que paga", "4,72", 4 * Math.sqrt(1.39)),
  ],
  "2026-PR3-7a": [casilla("Covarianza", "−7,2")],
  "2026-PR3-7b": [
    casilla("Pendiente", "−3,6"),
    casilla("Ordenada en el origen", "28,4"),
    casilla("Pasteles a 4,50 euros", "12,2"),
  ],
  "2026-PR3-7c": [casilla("Coeficiente de determinación", "0,72")],
  "2026-PR3-8a": [casilla("Probabilidad de que suban al menos 3", "0,7")],
  "2026-PR3-8b": [casilla("Esperanza", "3")],
  "2026-PR3-8c": [casilla("Varianza", "1")],

  "2026-PR4-2": [casilla("Grados de la bicicleta", "90"), casilla("Grados del autobús", "60")],
  "2026-PR4-3": [casilla("Mediana", "2")],
  "2026-PR4-4": [
    casilla("Probabilidad de al menos 2 llamadas", "0,65"),
    casilla("Probabilidad de más de 2 llamadas", "0,35"),
  ],
  "2026-PR4-5": [casilla("Media", "68"), casilla("Varianza", "81")],
  "2026-PR4-6a": [
    casilla("Media", "24,8"),
    casilla("Varianza", "117,96"),
    casilla("Desviación típica", "10,86", Math.sqrt(117.96)),
  ],
  "2026-PR4-6b": [casilla("Primer cuartil", "16,54", 10 + 85 / 13)],
  "2026-PR4-6c": [casilla("Moda", "24,35", 20 + 100 / 23)],
  "2026-PR4-7a": [casilla("Porcentaje que fuma", "25 %"), casilla("Porcentaje que fuma y hace deporte", "10 %")],
  "2026-PR4-7b": [
    casilla("Porcentaje que fuma entre quienes hacen deporte", "16,67 %", 1 / 6),
    casilla("Porcentaje que hace deporte entre quienes fuman", "40 %"),
  ],
  "2026-PR4-8a": [casilla("Probabilidad de esperar como máximo 5 minutos", "0,25")],
  "2026-PR4-8b": [casilla("Probabilidad de esperar más de 12 minutos", "0,4")],
  "2026-PR4-8c": [
    casilla("Probabilidad de esperar entre 5 y 12 minutos", "0,35"),
    casilla("Probabilidad de esperar exactamente 8", "0"),
  ],

  "2026-PR5-2": [casilla("Porcentaje entre 10 y 25 minutos", "50 %"), casilla("Lo que mide la caja", "15")],
  "2026-PR5-3": [
    casilla("Mediana de los cinco niños", "7"),
    casilla("Media con el adulto", "14"),
    casilla("Mediana con el adulto", "7"),
  ],
  "2026-PR5-4": [casilla("Puntuación típica en Historia", "2"), casilla("Puntuación típica en Física", "1")],
  "2026-PR5-5": [casilla("Media de Y", "0"), casilla("Desviación típica de Y", "1")],
  "2026-PR5-6a": [
    casilla("Media", "2,5"),
    casilla("Varianza", "1,29"),
    casilla("Desviación típica", "1,14", Math.sqrt(1.29)),
  ],
  "2026-PR5-6b": [casilla("Mediana", "2"), casilla("Tercer cuartil", "3")],
  "2026-PR5-6c": [
    casilla("Coeficiente de variación del primer pueblo", "0,5", Math.sqrt(1.29) / 2.5),
    casilla("Coeficiente de variación del otro pueblo", "0,4"),
  ],
  "2026-PR5-7a": [casilla("Covarianza", "14,4"), casilla("Coeficiente de correlación", "0,9")],
  "2026-PR5-7b": [
    casilla("Pendiente", "1,8"),
    casilla("Ordenada en el origen", "−6"),
    casilla("Botellas a 26 grados", "40,8"),
  ],
  "2026-PR5-7c": [casilla("Coeficiente de determinación", "0,81")],
  "2026-PR5-8a": [casilla("Probabilidad de estar enferma y dar positivo", "0,018")],
  "2026-PR5-8b": [casilla("Probabilidad de dar positivo", "0,067")],
  "2026-PR5-8c": [casilla("Probabilidad de estar enferma si da positivo", "0,2687", 18 / 67)],

  "2026-PR6-3": [casilla("Mediana", "1")],
  "2026-PR6-4": [casilla("Probabilidad de que falle al menos un día", "0,271")],
  "2026-PR6-5": [casilla("Media", "44"), casilla("Varianza", "19,36")],
  "2026-PR6-6a": [
    casilla("Media", "43"),
    casilla("Varianza", "86"),
    casilla("Desviación típica", "9,27", Math.sqrt(86)),
  ],
  "2026-PR6-6b": [casilla("Mediana", "43,75")],
  "2026-PR6-6c": [casilla("Moda", "45")],
  "2026-PR6-7a": [
    casilla("Media de X", "2"),
    casilla("Varianza de X", "0,64"),
    casilla("Media de Y", "0,76"),
    casilla("Varianza de Y", "0,5824"),
  ],
  "2026-PR6-7b": [
    casilla("Covarianza", "−0,36"),
    casilla("Coeficiente de correlación", "−0,59", -0.36 / Math.sqrt(0.64 * 0.5824)),
  ],
  "2026-PR6-7c": [casilla("Pendiente", "−0,5625")],
  "2026-PR6-8a": [casilla("Probabilidad de que vaya a alguna", "0,67"), casilla("Probabilidad de ninguna", "0,33")],
  "2026-PR6-8b": [
    casilla("Probabilidad de que vaya solo a francés", "0,27"),
    casilla("Probabilidad de música si va a francés", "0,4"),
  ],
};
