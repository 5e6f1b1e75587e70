/*
 * Checks that numbered titles take their level from their number across pages, and that code
 * blocks and unnumbered titles stay as they were.
 */
import { expect, test } from "vitest";
import { nivelarPorSuNumero } from "./nivelesPorNumero.ts";

test("«8.6.1» va un nivel más adentro que «8.6» en todo el documento, y el comentario de un programa no es un título", () => {
  const paginas = ["# 8.6 Productos\n\n# 8.6.1 Jabones\n\n```\n# 8.6.1 suma\n```", "# 8.7.1 Aceites\n\n# Anexo"];
  expect(nivelarPorSuNumero(paginas)).toEqual([
    "# 8.6 Productos\n\n## 8.6.1 Jabones\n\n```\n# 8.6.1 suma\n```",
    "## 8.7.1 Aceites\n\n# Anexo",
  ]);
  // «4» follows a «3» of two marks, so it loses one of its three; «1 Un paso» is too low a number
  // to be moved.
  const seguidos = ["## 1 Uno\n\n## 2 Dos\n\n## 3 Tres\n\n### 4 Cuatro", "# 1 Uno\n\n### 1 Un paso\n\n# 2 Dos"];
  expect(nivelarPorSuNumero(seguidos)).toEqual([seguidos[0]!.replace("###", "##"), seguidos[1]]);
  const distintos = ["# 1 Uno\n\n## 1.1 Dos\n\n### 1.1.1 Tres"];
  expect(nivelarPorSuNumero(distintos)).toEqual(distintos);
});
