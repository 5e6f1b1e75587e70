import { esVocal } from "../letras.ts";
import { type Modelo, modelo } from "../tabla.ts";
import type { Entrada, LecturaCastellana, VerboPorLeer } from "./entrada.ts";
import { FINALES_IRREGULARES_ES } from "./listas.ts";
import { modeloRegular } from "./modelos.ts";

interface Duda {
  readonly motivo: string;
  readonly entrada?: Entrada;
  readonly modelo?: Modelo;
}

/** Un verbo que no está en las tablas: por la regla, diciendo qué señales hay de que no la siga. */
export function porLaReglaGeneral(verbo: VerboPorLeer): LecturaCastellana {
  const { infinitivo, conjugacion } = verbo;
  const duda = primeraDuda(verbo);
  return {
    entrada: duda?.entrada ?? {},
    modelo: duda?.modelo ?? modeloRegular(infinitivo, conjugacion),
    fiabilidad: duda ? "regla_dudosa" : "regla",
    nivel: "medio",
    avisos: [
      duda
        ? `Conjugado por la regla general: puede no ser exacto. ${duda.motivo}`
        : "No está en las tablas: se ha conjugado por la regla general de su conjugación.",
    ],
  };
}

function primeraDuda({ infinitivo, raiz, conjugacion }: VerboPorLeer): Duda | null {
  if (infinitivo.endsWith("cuar")) {
    return {
      motivo:
        "Los -cuar de la lista de la NGLE (§4.9i) admiten las dos acentuaciones (adecuo / adecúo), pero «anticuar» sólo admite la tilde. Éste no está en la lista: se dan las dos, sin garantía.",
      entrada: { acentua: "doble" },
      modelo: modelo("adecuar", "Por la terminación, como «adecuar»: adecuo y adecúo."),
    };
  }
  if (/[^gq]uar$/.test(infinitivo)) {
    return {
      motivo:
        "Los -uar que recoge la NGLE (§4.9f) se conjugan como «actuar» (actúo), pero éste no está en su lista: se ha conjugado así, sin garantía.",
      entrada: { acentua: "siempre" },
      modelo: modelo("actuar", "Por la terminación, como «actuar»: actúo, actúe."),
    };
  }
  if (infinitivo.endsWith("iar")) {
    return {
      motivo:
        "Los verbos en -iar se dividen: unos acentúan la i (envío) y otros no (cambio). No sé cuál es éste: se ha conjugado sin acentuar.",
    };
  }
  if (infinitivo.endsWith("eír")) {
    return { motivo: "Los verbos en -eír suelen conjugarse como «reír», que es irregular." };
  }
  const parecido = [...FINALES_IRREGULARES_ES].find((final) => infinitivo.endsWith(final) && infinitivo !== final);
  if (parecido !== undefined) {
    return {
      motivo: `Acaba igual que «${parecido}», que es irregular: si es un compuesto suyo, se conjuga como él y no por la regla. Se ha conjugado como regular.`,
    };
  }
  if (conjugacion !== "ar" && esVocal(raiz.at(-1))) {
    return {
      motivo:
        "Los verbos con la raíz acabada en vocal tienen a menudo formas propias (caer → caigo, traer → traigo, oír → oigo). Se ha conjugado como regular.",
    };
  }
  if (/[aeo]h?[iu][^aeiouáéíóú]+$/.test(raiz)) {
    return {
      motivo:
        "Con «au», «ai», «ei»… en la raíz, unos verbos hacen hiato con tilde (aúllo, enraízo, rehúso) y otros no (causo, peino). No sé cuál es éste: se ha conjugado sin tilde.",
    };
  }
  if (!/[eo]/.test(ultimaVocalDeLaRaiz(raiz))) return null;
  return {
    motivo:
      conjugacion === "ir"
        ? "Muchos verbos en -ir con e u o en la raíz cambian la vocal (pedir → pido, sentir → siento, dormir → duermo). Se ha conjugado como regular."
        : "Algunos verbos con e u o en la raíz diptongan (pensar → pienso, contar → cuento). Se ha conjugado como regular.",
  };
}

function ultimaVocalDeLaRaiz(raiz: string): string {
  if (esVocal(raiz.at(-1)) && !/[gq]u$/.test(raiz)) return "";
  return /([aeiou])[^aeiou]*$/.exec(raiz.replace(/[gq]u$/, ""))?.[1] ?? "";
}
