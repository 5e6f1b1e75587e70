import { expect, test } from "vitest";
import { juntarDirecciones } from "./direcciones.ts";

test("la dirección que no cabía en su renglón vuelve a ser una si el enlace la dice entera", () => {
  const enlaces = [
    "https://www.ine.es/datos/poblacion_2024.htm",
    "https://es.wikipedia.org/wiki/A%C3%B1o/",
    "https://es.wikipedia.org/w",
    "https://doi.org/10.1016/j.compedu.2024.105",
    ...["libre-y-gratis.html", "ab", "a-b"].map((hoja) => `http://www.fundacion.org/${hoja}`),
  ];
  const casos = [
    [
      "Véase https://www.ine.es/datos/pobla cion\\_20 24.htm. Y",
      "Véase https://www.ine.es/datos/poblacion\\_2024.htm. Y",
    ],
    ["(www.ine.es/datos/ poblacion_2024.htm) y", "(www.ine.es/datos/poblacion_2024.htm) y"],
    ["| https://es.wikipedia.org/ wiki/Año | 3 |", "| https://es.wikipedia.org/wiki/Año | 3 |"],
    ["https://es.wikipedia.org/wiki/Año bisiesto", "https://es.wikipedia.org/wiki/Año bisiesto"],
    ["https://doi . org/ 10. 1016/j.compedu.2024.105", "https://doi.org/10.1016/j.compedu.2024.105"],
    ["DOI: 10. 1016/j.compedu.2024. 105. Madrid", "DOI: 10.1016/j.compedu.2024.105. Madrid"],
    ["En http://www.fun-dacion.org/libre-y-gratis.html", "En http://www.fundacion.org/libre-y-gratis.html"],
    ["En www.fundacion.org/a-b, o www.fundacion.org/ab", "En www.fundacion.org/a-b, o www.fundacion.org/ab"],
    ["https://www.ine.es/ datos", "https://www.ine.es/ datos"],
    ["https://es.wikipedia.org/ wikis", "https://es.wikipedia.org/ wikis"],
    ["de http : //ine.es, o con http:// delante", "de http://ine.es, o con http:// delante"],
    [
      "url: http : / / www . ine . es / datos / poblacion \\_2024 . htm (visitada)",
      "url: http://www.ine.es/datos/poblacion\\_2024.htm (visitada)",
    ],
  ] as const;
  for (const [escrito, leido] of casos) expect(juntarDirecciones(escrito, enlaces)).toBe(leido);
});
