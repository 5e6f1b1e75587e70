/** Las que más se escriben deprisa y mal justo cuando importan. */
const PALABRAS_QUE_IMPORTAN = [
  "quiero",
  "morir",
  "morirme",
  "matarme",
  "suicidar",
  "suicidarme",
  "suicidio",
  "desaparecer",
  "vivir",
  "viviendo",
  "despertar",
  "despertarme",
  "hacerme",
  "cortarme",
];

/** Les falta una letra a las de arriba, pero también son palabras. */
const SON_OTRAS = ["suicido", "matare", "matame", "morire", "desertar", "cortare", "cortame", "haceme"];

const ABREVIATURAS: readonly (readonly [abreviatura: string, entera: string])[] = [
  ["d", "de"],
  ["m", "me"],
  ["x", "por"],
  ["xq", "porque"],
  ["pq", "porque"],
  ["porq", "porque"],
  ["xk", "porque"],
  ["toy", "estoy"],
  ["stoy", "estoy"],
  ["tngo", "tengo"],
  ["nose", "no se"],
  ["aki", "aqui"],
  ["pa", "para"],
  ["aveces", "a veces"],
  ["nunk", "nunca"],
  ["nunka", "nunca"],
  ["enserio", "en serio"],
];

/** Con una letra de menos o dos cambiadas de sitio; la primera y la última casi nunca fallan. */
function erratasDe(palabra: string): string[] {
  return Array.from(palabra).flatMap((letra, i) => {
    const sinElla = palabra.slice(0, i) + palabra.slice(i + 1);
    if (i === palabra.length - 1) return palabra.endsWith("me") ? [sinElla] : [];
    if (i === 0) return [];
    const cambiada = palabra.slice(0, i) + palabra[i + 1] + letra + palabra.slice(i + 2);
    return i === palabra.length - 2 ? [sinElla] : [sinElla, cambiada];
  });
}

function reunirCorrecciones(): Map<string, string> {
  const correcciones = new Map(ABREVIATURAS);
  for (const palabra of PALABRAS_QUE_IMPORTAN) {
    for (const errata of erratasDe(palabra)) correcciones.set(errata, palabra);
  }
  for (const palabra of [...PALABRAS_QUE_IMPORTAN, ...SON_OTRAS]) correcciones.delete(palabra);
  return correcciones;
}

let correcciones: ReadonlyMap<string, string> | undefined;

export function corregirErratas(texto: string): string {
  const conocidas = (correcciones ??= reunirCorrecciones());
  return texto.replace(/(?<!['a-z])[a-z]+(?![a-z'])/g, (palabra) => conocidas.get(palabra) ?? palabra);
}
