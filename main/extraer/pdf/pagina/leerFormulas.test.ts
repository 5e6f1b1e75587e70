/*
 * Feeds hand-placed pieces of text, and in some tests painted lines, to the PDF reader and
 * compares the result with a linear notation such as x^2, a/b or ∑_(i=1)^n. Pieces written as
 * tuples go through situar, which groups them into lines, and then to paginaPdfAMarkdown or to the
 * functions that handle note calls. Web page tests give explicit widths and call lineasDePaginaPdf
 * directly. Note functions take arrays of pages, since one page can change how another is read;
 * where ponerLlamadas and llamarALasQueFaltan are both used, ponerLlamadas goes first. Tests share
 * helpers but no mutable state.
 */
import { expect, test } from "vitest";
import { type LineaDePdf, lineasDePaginaPdf } from "../renglones/lineas.ts";
import { llamarALasQueFaltan, ponerLlamadas, quitarLlamadas } from "../renglones/llamadas.ts";
import { llamarConLetra } from "../renglones/llamadasConLetra.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { leer, situar, type Trozo } from "./leerDePrueba.ts";

// A character is painted half its size wide, so «3·10» in 10 points runs from 50 to 70, and the 8
// placed at 70, four points up and in 7 points, touches it. New cases have to keep this
// arithmetic, because a gap can become a space and an overlap can change what belongs to what.
// Width comes from the string length in UTF-16 units, so «𝐾𝑒» counts as four characters and takes
// 20 points.
test("una fórmula de un PDF se lee en su orden, con sus potencias, sus fracciones y sus límites", () => {
  // The expected text goes first and the pieces follow in the order they are painted, which need
  // not be the order they are read: the first case paints the 5 at 86 before the P at 50 and still
  // expects «P(3) = 5». A letter such as «x14» gives the piece a height of its own: a ∑ at 9 with
  // «x14» occupies from 9 down to −5. With «y9», a bar at −2 goes from 5 down to −4 instead.
  const casos: readonly (readonly [string, ...Trozo[]])[] = [
    ["P(3) = 5", ["5", 86, 0], [")", 66, 0], ["3", 61, 0], ["(", 56, 0], ["=", 76, 0], ["P", 50, 0]],
    ["3·10^8 m/s", ["3·10", 50, 0], ["8", 70, 4, 7], ["m/s", 76, 0]],
    ["Ke^(x^2)", ["𝐾𝑒", 50, 0], ["𝑥", 70, 4, 8], ["2", 78, 7, 6]],
    ["√2^(log_2(n))", ["√2", 50, 0], ["log", 60, 7.3, 8], ["2", 72, 6.5, 6], ["(n)", 75, 7.3, 8]],
    ["e^(−∑x)", ["e", 50, 0], ["−", 55, 4.5, 8], ["∑", 60, 11.5, 10, "x10"], ["x", 66, 4.5, 8]],
    ["SO4^(2−)", ["SO", 50, 0], ["4", 60, -2, 7], ["2−", 64, 4, 7]],
    ["x = (a+b)/2 + 1", ["x =", 50, 0], ["a+b", 70, 7], ["2", 75, -7], ["+ 1", 90, 0]],
    ["1/2 m", ["1", 50, 7], ["2", 50, -7], ["m", 59, 0]],
    // Lo que no cabe en la celda de una tabla sigue debajo.
    ["giro = (v - u) / t", ["giro ", 50, 0], ["= (v -", 75, 6], ["u) / t", 75, -6]],
    ["1/2 h", ["1", 50, 4, 7], ["/", 53.5, 0], ["2", 57, -1, 7], ["h", 64, 0]],
    ["1 N ≙ 1 cm", ["1 N", 50, 0], ["∧", 69.5, 6.2, 7], ["= 1 cm", 68, 0]],
    // El asterisco de una orden cuelga, y no es un subíndice.
    [
      "el entorno figure* ocupa",
      ["el entorno", 50, 0],
      ["figure", 105, 0, 9, "f"],
      ["*", 132, -1.8, 9, "f"],
      ["ocupa", 145, 0],
    ],
    // El compás de una canción, que no lleva raya.
    ["es de 3/4 en", ["es de", 50, 0], ["3", 80, 3.6, 6], ["4", 80, -1.2, 6], ["en", 88, 0]],
    ["el vector x1^2 en", ["el vector x", 50, 0], ["2", 105, 3.6, 6], ["1", 105, -1.2, 6], ["en", 114, 0]],
    // Con unicode-math, la raya de la flecha llega con la letra de delante.
    ["a ⟶ b", ["a −", 50, 0], ["→", 60.5, 0], ["b", 74, 0]],
    ["P(∪_(i=1)^n A)", ["P(∪", 50, 0], ["n", 66, 4, 7], ["i=1", 66, -3, 7], ["A)", 79, 0]],
    ["y ∑_(i=1)^n i", ["y", 50, 0], ["∑", 62, 0], ["n", 65, 12, 7], ["i=1", 61, -12, 7], ["i", 75, 0]],
    [
      "∑_(i=1)^n (∑_(j=1)^m a)",
      ["n", 53, 12, 7],
      ["∑", 50, 9, 10, "x14"],
      ...["i", "=", "1"].map((signo, i): Trozo => [signo, 49 + 4 * i, -12, 7]),
      ["(", 61, 0],
      ["m", 69, 12, 7],
      ["∑", 66, 9, 10, "x14"],
      ...["j", "=", "1"].map((signo, i): Trozo => [signo, 65 + 4 * i, -12, 7]),
      ["a", 78, 0],
      [")", 83, 0],
    ],
    // Hay barras que casi crecen, pero están en el renglón de su subíndice.
    [
      "s_(|s|−1) + t",
      ["s", 50, 0],
      ["|", 55.2, -2, 7.3, "y9"],
      ["s", 59, -2, 7],
      ["|−", 62.7, -2, 7.3],
      ["1", 70.2, -2, 7],
      ["+ t", 77, 0],
    ],
    ["a = máx_(n, dada k) n", ["a = máx", 50, 0], ["n, dada", 85, -2, 7], ["k", 112.8, -2, 7], ["n", 119, 0]],
    [
      "a) 2F1 (z) y H2O",
      ["a)", 50, 0],
      ["2", 63.5, -1.7, 7],
      ["F", 67.5, 0],
      ["1", 72.5, -1.7, 7],
      ["(z) y H2O", 78, 0],
    ],
    // El «min» de un subíndice no es el mínimo de nada.
    [
      "es ∫_(x_min)^(∞) x",
      ["es", 50, 0],
      ["∫", 62, 13.6, 10, "x22"],
      ["∞", 72, 10.7, 7],
      ["x", 67.5, -9, 7],
      ["min", 71, -10.2, 5],
      ["x", 82, 0],
    ],
    // Un exponente muy alto, con su integral, sube más que los demás.
    [
      "x = ke^(−∫x) en",
      ["x = ke", 50, 0, 9],
      ["−", 77, 9.2, 6],
      ["∫", 80.5, 14, 6, "x7"],
      ["x", 84, 9.2, 6],
      ["en", 90, 0, 9],
    ],
    // Con «\\mbox», los límites salen del tamaño del texto.
    ["= ∫_a^b exp x", ["=", 44, 0], ["∫", 54, 8.3, 10, "x11"], ["b", 61.2, 5.3], ["a", 59.3, -3.6], ["exp x", 69, 0]],
    // Con palabras debajo.
    [
      "a ∑_(casos en x_j) b",
      ["a", 50, 0],
      ["∑", 78, 9, 10, "x14"],
      ["casos en", 65, -12, 7],
      ["x", 96, -12, 7],
      ["j", 99.5, -13, 5],
      ["b", 96, 0],
    ],
    ["∫_3^(∞) x", ["∞", 54.5, 12.4, 7], ["∫", 50, 10, 10, "x23"], ["3", 51, -21, 7], ["x", 62, -3.5]],
    // Lo de «máx» casi toca lo de la suma.
    [
      "máx_(x:y=11) ∑_(i=1)^n ∑_(j=1)^n a",
      ["máx", 50, 0],
      ...Array.from("x:y=11", (signo, i): Trozo => [signo, 48 + 3.5 * i, -7.3, 7]),
      ["n", 73.7, 10.6, 7],
      ["∑", 71, -2.2, 14.3],
      ...Array.from("i=1", (signo, i): Trozo => [signo, 70 + 3.5 * i, -10.3, 7]),
      ["n", 86.7, 10.6, 7],
      ["∑", 84, -2.2, 14.3],
      ...Array.from("j=1", (signo, i): Trozo => [signo, 83 + 3.5 * i, -10.3, 7]),
      ["a", 95, 0],
    ],
    // La fila de en medio de una función a trozos puede ser la más larga, y llevar subíndices.
    [
      "F = {0; f_j = N; 1}",
      ["F =", 50, 0],
      ["{", 68, 25, 10, "x45"],
      ["0", 76, 18],
      ["f", 76, 0],
      ["j", 81, -1.5, 7],
      ["= N", 88, 0],
      ["1", 76, -18],
    ],
    // Y decir con muchas palabras cuándo vale cada cosa.
    [
      "F = {1 si va; 0 si el alumno no se ha presentado a la prueba}",
      ["F =", 50, 0],
      ["{", 68, 15, 10, "x28"],
      ["1", 76, 7],
      ["si va", 90, 7],
      ["0", 76, -7],
      ["si el alumno no se ha presentado a la prueba", 90, -7],
    ],
    // Que baja de renglón si no cabe detrás de lo que vale.
    [
      "F = {x + y + z si x < 0; 1 si x > 0}",
      ["F =", 50, 0],
      ["{", 68, 25, 10, "x45"],
      ["x + y + z", 76, 18],
      ["si x < 0", 130, 0],
      ["1", 76, -18],
      ["si x > 0", 130, -18],
    ],
    // Sin el «si», lo que vale y su condición parecerían un producto; y una llave hecha a trozos no cuelga del igual.
    [
      "F = {x, x < 0; 1, x > 0}",
      ["F =", 50, 0],
      ["{", 68, 12, 10, "x28"],
      ["x", 76, 7],
      ["x < 0", 95, 7],
      ["1", 76, -7],
      ["x > 0", 95, -7],
    ],
    // También si las condiciones van centradas.
    [
      "F = {x, x < 0; 1, 0 < x < 1}",
      ["F =", 50, 0],
      ["{", 68, 12, 10, "x28"],
      ["x", 76, 7],
      ["x < 0", 105, 7],
      ["1", 76, -7],
      ["0 < x < 1", 95, -7],
    ],
    // Y sin la llave, lo que vale parecería un quebrado; pero un quebrado sin su raya no lleva condiciones.
    [
      "I(x) = {1 si 0 < x; 0 en otro caso}.",
      ["I(x) =", 50, 0],
      [".", 159.5, 0],
      ["1", 84, 6],
      ["0", 84, -6],
      ["si 0 < x", 110, 6],
      ["en otro caso", 100, -6],
    ],
    [
      "f(x) = {x, x ≥ 0; −x, x < 0} y",
      ["f(x) =", 45, 0],
      ["x", 81, 6],
      ["x ≥ 0", 100, 6],
      ["−x", 78, -6],
      ["x < 0", 100, -6],
      ["y", 130, 0],
    ],
    ["x = 1/2 si x < 0", ["x =", 50, 0], ["1", 70, 7], ["2", 70, -7], ["si x < 0", 80, 0]],
    [
      "F = {2x, x < 1; 0 en otro caso}",
      ["F =", 50, 0],
      ["{", 68, 12, 10, "x28"],
      ["2x", 76, 7],
      ["x < 1", 98, 7],
      ["0", 76, -7],
      ["en otro caso", 98, -7],
    ],
    // Ninguna prima se divide.
    ["y_j′ + 1", ["y", 50, 0], ["′", 56.5, 4, 7], ["j", 56.5, -3, 7], ["+ 1", 64, 0]],
    ["∫_(tapa superior) E ds", ["∫", 50, 0], ["tapa superior", 54, -10, 7], ["E ds", 101, 0]],
    ["∯_S x dx", ["∯", 50, 0], ["S", 59, -10, 7], ["x dx", 68, 0]],
    ["= ∫_0^(2x) x dx", ["= ∫", 50, 0], ["2x", 66, 12.6, 7], ["0", 59, -10, 7], ["x dx", 76, 0]],
    [
      "[x]_0^1 + 2",
      ["[", 50, 14, 10, "x24"],
      ["x", 55, 0],
      ["]", 60, 14, 10, "x24"],
      ["1", 66, 12.6, 7],
      ["0", 66, -10, 7],
      ["+ 2", 73, 0],
    ],
    ["x∣_0^2 = 2", ["x", 50, 0], ["∣", 55, 14, 10, "x24"], ["2", 60, 12.6, 7], ["0", 60, -11, 7], ["= 2", 67, 0]],
    [
      "x^2|_0^1",
      ["x", 50, 0],
      ["2", 55.1, 3.8, 8.1],
      ["|", 59.7, 9, 10.9, "x13"],
      ["1", 62, 6.4, 8.1],
      ["0", 62, -4.8, 8.1],
    ],
    // Una barra puede ser la de una letra mayor: ni se sube ella ni baja lo que la sigue.
    ["f∣_0^1 = 2", ["f", 50, 0], ["∣", 55, 0, 21], ["1", 61, 12, 7], ["0", 61, -4, 7], ["= 2", 68, 0]],
    ["{x|x > 0}", ["{x", 50, 0], ["|", 60, 0, 14.4], ["x > 0}", 64, 0]],
    ["^235_92 U", ["235", 50, 4, 6], ["92", 53, -3, 6], ["U", 59, 0]],
    // Una página web pone los dos números seguidos, y no uno encima del otro.
    ["^14_6 C y N", ["14", 50, 4.3, 8], ["6", 58, -3, 8], ["C y N", 62, 0]],
    ["a + ^(A−4)_(Z−2) Y", ["a +", 40, 0], ["A−4", 55, 4, 7], ["Z−2", 55, -3, 7], ["Y", 66.5, 0]],
    ["el ^A_Z X", ["el", 50, 0], ["A", 62.5, 4, 7], ["Z", 62.2, -3, 7], ["X", 67.7, 0]],
    ["= P1^(12)x", ["= P", 50, 0], ["(12)", 66.6, 5.5, 7], ["1", 66.6, -2.7, 7], ["x", 81, 0]],
    ["a + ^234_90 T h", ["a +", 40, 0], ["234", 57, 4, 7], ["90", 57, -3, 7], ["T h", 68, 0]],
    ["→ ^(A−4)_(Z−2) Y", ["→", 50, 0], ["A−4", 63, 4, 7], ["Z−2", 63, -3, 7], ["Y", 74, 0]],
    ["= ^0_(−1) e", ["=", 50, 0], ["0", 67.5, 4, 7], ["– 1", 60.5, -3, 7], ["e", 71, 0]],
    ["N + ^0_(−1) e", ["N +", 50, 0], ["0", 76, 4, 7], ["– ", 69.2, -3, 7], ["1", 76, -3, 7], ["e", 79.5, 0]],
    ["→ ^0_(−1) β", ["→", 50, 0], ["−1", 63, -3, 7], ["0", 66.5, 4, 7], ["β", 70.5, 0]],
    ["de ^235_92 U", ["de", 50, 0], ["92", 66.5, -3, 7], ["235", 63, 5.2, 7], ["U", 73.5, 0]],
    ["→ ^10_5 B", ["→", 50, 0], ["10", 55, 4, 7], ["5", 55, -3, 7], ["B", 65, 0]],
    ["e^(λ_n^2 t)", ["e", 50, 0], ["λ", 55, 4, 8], ["2", 59, 6.8, 6], ["n", 59, 1.9, 6], ["t", 62.5, 4, 8]],
    ["Z_(p^e) + 1", ["Z", 50, 0], ["p", 55, -1.5, 7], ["e", 58.5, 0.5, 5], ["+ 1", 66, 0]],
    // La flecha cubre también el subíndice, y no lo que va debajo de la de una reacción.
    // En letra pequeña, los paréntesis muy altos no encogen: lo que los sigue multiplica.
    [
      "(1; r)e^k",
      ["(", 50, 14, 10, "x24"],
      ["1", 55, 5, 8],
      ["r", 55, -5, 8],
      [")", 60, 14, 10, "x24"],
      ["e", 65, 0, 8],
      ["k", 69, 3.5, 6],
    ],
    ["u⃗_OP = a", ["−→", 50.5, 5], ["u", 50, 0], ["OP", 55, -1.5, 7], ["= a", 66, 0]],
    ["i ∉ F", ["i", 50, 0], ["∈", 58, 0], ["/", 59, 0], ["F", 68, 0]],
    ["a =^(L’H) b", ["a", 50, 0], ["L’H", 58.7, 6, 7], ["= b", 60, 0]],
    [
      "A ⟶^(x=1, y=2) B",
      ["A", 50, 0],
      ["x=1", 62, 13, 7],
      ["y=2", 62, 6, 7],
      ["−", 60, 0],
      ["−", 63, 0],
      ["→ B", 66, 0],
    ],
    ["a ⟶^d N(0, 1)", ["a", 50, 0], ["d", 64, 6, 7], ["−→ N(0, 1)", 60, 0]],
    [
      "([a; b]^T [c; d])",
      ["(", 45, 14, 10, "x28"],
      ...["ab", "cd"].flatMap((letras, i): Trozo[] => [
        ["[", 50 + 22 * i, 14, 10, "x28"],
        [letras[0]!, 55 + 22 * i, 7],
        [letras[1]!, 55 + 22 * i, -7],
        ["]", 60 + 22 * i, 14, 10, "x28"],
        ...(i === 0 ? [["T", 65, 11, 7] as const] : []),
      ]),
      [")", 87, 14, 10, "x28"],
    ],
    [
      "A ⟹^teor B",
      ["A", 50, 0],
      ["teor", 60.8, 6, 7],
      ...[60, 63.5, 67].map((x): Trozo => ["=", x, 0]),
      ["⇒", 70.5, 0],
      ["B", 79, 0],
    ],
    ["A ⟺^def B", ["A", 50, 0], ["def", 61, 6, 7], ["⇐", 60, 0], ["=", 63.5, 0], ["⇒", 67, 0], ["B", 76, 0]],
    ["A ⟹^(0,1)", ["A", 50, 0], ["0,1", 58.9, 6, 7], ["=", 60, 0], ["⇒", 63.6, 0]],
    [
      "CH2=CH2",
      ["CH", 50, 0],
      ["2", 60, -2, 7],
      ["−", 63.5, 1],
      ["−", 63.5, -0.9],
      ["CH", 68.5, 0],
      ["2", 78.5, -2, 7],
    ],
    ["Erdős", ["Erd˝", 50, 0], ["os", 65, 0]],
    ["amīcus y R ⋈ S", ["am¯", 50, 0], ["ıcus y", 60, 0], ["R", 94, 0], ["⋊", 102, 0], ["⋉", 105, 0], ["S", 113, 0]],
    // La tilde de «É», que abre el renglón, va más alta que él.
    ["Ésta va de A a B", ["´", 50, 2.6], ["Esta va de", 50, 0], ["A", 103, 0], ["a", 111, 0], ["B", 119, 0]],
    ["a =_(def. de g) b", ["a", 50, 0], ["====", 58, 0], ["def. de g", 53, -7, 7], ["b", 81, 0]],
    ["a =^(por hipótesis) b", ["a", 50, 0], ["por hipótesis", 57.5, 6, 7], ["=", 77.5, 0], ["b", 105, 0]],
    ["−μ^∗(y + 1)", ["−μ", 50, 0], ["∗", 60, 4, 7], ["(y + 1)", 64, 0]],
    ["v_(∗)(s)", ["v", 50, 0], ["∗", 55, -1.5, 7], ["(s)", 59, 0]],
    ["de A∗ y B", ["de A", 50, 0], ["∗", 70, 4, 7], ["y B", 77, 0]],
    ["Y[n − k]^∗ y B", ["Y[n − k]", 50, 0], ["∗", 90, 4, 7], ["y B", 97, 0]],
    ["Ana (UPM)∗ y B", ["Ana (UPM)", 50, 0], ["∗", 95, 4, 7], ["y B", 102, 0]],
    ["q_ij^2 Z", ["q", 50, 0], ["2", 55, 4, 7], ["ij", 55, -2.5, 7], ["Z", 63, 0]],
    // Una letra inclinada aparta lo que la sigue.
    [
      "x^(NW), y (1 − x^W)",
      ["x", 50, 0],
      ["NW", 55, 4, 7],
      [", y (1 − x", 63.6, 0],
      ["W", 113.6, 4, 7],
      [")", 118.7, 0],
    ],
    [
      "x^(x^(x^(...x))) = h",
      ["x", 50, 0],
      ["x", 55, 3.6, 7],
      ["x", 58.5, 6.7, 5],
      [".", 61, 8.7, 5],
      [".", 63.5, 10.7, 5],
      [".", 66, 12.7, 5],
      ["x", 68.5, 14.7, 5],
      ["= h", 75, 0],
    ],
    ["a + 1 =^HI b", ["a + 1", 50, 0], ["HI", 77.5, 5.6], ["=", 80, 0], ["b", 90, 0]],
    // Una página web pinta primero el subíndice.
    [
      "{fn}_(n = 1)^(∞) x",
      ["{fn}", 50, 0],
      ["n", 70, -4.3, 7],
      ["=", 76, -4.3, 7],
      ["1", 83.5, -4.3, 7],
      ["∞", 70, 5, 7],
      ["x", 88, 0],
    ],
    ["N≡N", ["N", 50, 0], ["−", 55, 1.9], ["−", 55, 0], ["−", 55, -1.9], ["N", 60, 0]],
    ["HC ≡ CH", ["HC –", 50, 0], ["–", 65, 0], ["– CH", 65, -1.9]],
    ["A ⇄ B", ["A", 50, 0], ["−", 60, 2], ["→", 63, 2], ["←", 60, -2], ["−", 63, -2], ["B", 72, 0]],
    ["A ⇌ B", ["A", 50, 0], ["↽", 63, -1], ["−", 60, 1], ["⇀", 63, 1], ["B", 72, 0]],
    // La de una página web se alarga, y son dos flechas con su raya.
    ["A ⇌ B", ["A", 50, 0], ["−", 60, 2.4], ["↽", 60, 0], ["⇀", 63, 2.4], ["−", 63, 0], ["B", 75, 0]],
    [
      "|0 1; 1 0| y [x]_0^1",
      ["|", 50, 0],
      ["0 1", 56, 3.3, 7],
      ["1 0", 56, -2.9, 7],
      ["| y [x]", 67, 0],
      ["1", 102, 4, 7],
      ["0", 102, -3, 7],
    ],
    ["[x]_0^4 y", ["[x]", 50, 0], ["4", 66.2, 6.3, 7], ["0", 66.2, -4.2, 7], ["y", 73, 0]],
    ["AB\u20d7 = 2", ["A\u20d7B = 2", 50, 0]],
    ["A = (3 1; 1 3) y", ["A = (", 50, 0], ["3 1", 76, 3.3, 7], ["1 3", 76, -2.9, 7], [") y", 88.5, 0]],
    ["A ≅ B", ["A", 50, 0], ["∼", 58, 2.7], ["=", 58, -0.5], ["B", 70, 0]],
    ["A ↪ ∅", ["A ,", 50, 0], ["→", 63, 0], ["/", 78, 0], ["0", 77, 0]],
    ["18/08/21h", ["18/08/21", 50, 0], ["h", 88, 0]],
    ["f(x) ⟹ B", ["f(x) =", 50, 0], ["⇒", 78, 0], ["B", 92, 0]],
    ["de ^14 C", ["de", 50, 0], ["14", 62.5, 4, 6], ["C", 68.5, 0]],
    ["de ^3 Σ y x^2Σ", ["de", 50, 0], ["3", 63.3, 4, 7], ["Σ y x", 67.3, 0], ["2", 92.3, 4, 7], ["Σ", 96.3, 0]],
    ["^1 Γ^+ y", ["1", 50, 4, 7], ["Γ", 54, 0], ["+", 60, 4, 7], ["y", 70, 0]],
    ["[1] Γ y Σ", ["1", 50, 4, 7], ["Γ y Σ", 54, 0]],
    // Detrás de una «V» inclinada, lo suyo queda más lejos.
    ["es V_a^T + x", ["es V", 50, 0], ["T", 72.7, 4, 7], ["a", 72.7, -3, 7], ["+ x", 79, 0]],
    // Lo que una letra lleva delante no es de la palabra de antes ni llama a una nota.
    ["vale _n E y e^t A", ["vale", 50, 0], ["n", 73.3, -1.7, 7], ["E y e", 77.3, 0], ["t", 102.3, 4, 7], ["A", 108, 0]],
    [
      "de ^5 C2 y de ^t A",
      ["de", 50, 0],
      ["5", 63.3, 4, 7],
      ["C", 67.3, 0],
      ["2", 72.3, -1.7, 7],
      ["y de", 79, 0],
      ["t", 102.3, 4, 7],
      ["A", 106.3, 0],
    ],
    ["f_n(x)", ["f", 50, 0], ["n", 57.4, -2.5, 7], ["(x)", 61.6, 0]],
    ["nota^b A es", ["nota", 50, 0], ["b", 70, 4, 7], ["A es", 77, 0]],
    ["x\u0304 + o\u0301", ["x", 50, 0], ["ˉ", 50, 0], ["+", 58, 0], ["o", 66, 0], ["ˊ", 66, 0]],
    ["φ\u0302 + 1", ["φ", 50, 0], ["^", 50.3, 0], ["+ 1", 58, 0]],
    ["z\u0304 − 0\u20d7", ["–", 50, 4], ["z", 50, 0], ["−", 58, 0], ["\u20d7", 66, 2], ["0", 66, 0]],
    ["I^(–) + 1", ["I", 50, 0], ["–", 54, 4, 7], ["+ 1", 61, 0]],
    ["es 0,16\u0302 m", ["es 0,1", 50, 0], ["ˆ", 80, 2.2], ["6 m", 80, 0]],
    [
      "83,3\u0302 m y 0,1\u03022\u0302",
      ["83,", 50, 0],
      ["⌢", 65, 2.6],
      ["3 m y 0,", 65, 0],
      ["^", 107, 2.6],
      ["12", 105, 0],
    ],
    [
      "y = 1,25 (0,42) + 0,6 (0,1) x",
      ["y = 1", 50, 0],
      [",25", 75, 0],
      ["+ 0,6", 95, 0],
      ["x", 125, 0],
      ["(0", 71, -9, 7],
      [",42)", 78, -9, 7],
      ["(0,1)", 103, -9, 7],
    ],
    ["L(q, q\u0307, t)", ["L(q, ˙", 50, 0], ["q, t)", 75, 0]],
    [
      "∏_(j=0, j≠i)^n a",
      ["∏", 50, 7.5, 10, "x10"],
      ["n", 60, 4.1, 7],
      ["j=0", 60, -2.4, 7],
      ["j≠i", 60, -8.2, 7],
      ["a", 75, 0],
    ],
    ["2h\u0304 = h\u0304/2", ["2¯", 50, 0], ["h =", 55, 0], ["¯", 75, 0], ["h/", 75, 0], ["2", 85, 0]],
    ["[i] θ\u0303 t", ["[i]", 50, 0], ["~", 68, 2.6], ["θ t", 68, 0]],
    ["MnO4^(–) + 8", ["MnO", 50, 0], ["–", 65, 4, 7], ["4", 65, -2.5, 7], ["+ 8", 71, 0]],
    ["(x\u0304)", ["(¯", 50, 0], ["x", 55, 0], [")", 60, 0]],
    ["[^a-z] y ˆfoo", ["[ˆa-z] y ˆfoo", 50, 0]],
    ["[:^upper:]", ["[:ˆupper:]", 50, 0]],
    ["2,35\u0304 = 1", ["2,3", 50, 0], ["–", 65, 7], ["5 = 1", 65, 0]],
    ["Es −4^2 k(x + 4)", ["Es", 50, 0, 11], ["−4", 66, 0, 8], ["2", 74, 3.6, 5.5], ["k(x + 4)", 77.2, 0, 8]],
    ["e^(lim_(x→0) x)", ["e", 50, 0, 11], ["x→0", 55, 2.2, 6], ["lim", 57, 7.1, 8], ["x", 70, 7.1, 8]],
    ["2σ^2", ["2", 50, 0, 6], ["σ", 53, 0, 6], ["2", 56.6, 1.5, 6]],
    ["v0^2 + 1", ["v", 50, 0], ["2", 55, 4, 7], ["0", 55, -3, 7], ["+ 1", 61, 0]],
    ["u^n v", ["u", 50, 0], ["n", 55, 4, 7], ["v", 59, 0]],
    ["z_(α/2) = 2_(30°)", ["z", 50, 0], ["α/2", 55, -2, 7], ["= 2", 68, 0], ["30°", 83.5, -2, 7]],
    ["c1 1^n", ["c", 50, 0], ["1", 55, -2, 7], ["1", 59, 0], ["n", 64, 4, 7]],
    ["τ_xy = 0", ["τ", 50, 0], ["x y", 55, -2, 7], ["= 0", 70, 0]],
    ["μ_y 1", ["μ", 50, 0], ["y", 55, -2, 7], ["1", 59, 0]],
    ["log_2 x = A_(3×3)", ["log", 50, 0], ["2", 65, -2, 7], ["x = A", 70.5, 0], ["3×3", 95.5, -2, 7]],
    ["LATEX", ["L", 50, 0], ["A", 53.4, 2.5, 7], ["TEX", 55.4, 0]],
    ["en BachoTEX", ["en BachoT", 50, 0], ["E", 95, -3.2], ["X", 100, 0]],
    ["P(X, Y)", ["P", 50, 0], ["(", 55, 0], ["X", 60, 0], [",", 65, 0], ["Y", 72, 0], [")", 79.2, 0]],
    ["en ]0, 1[", ["en", 50, 0], ["]0", 62.2, 0], [",", 72.2, 0], ["1[", 79, 0]],
    ["en XELATEX", ["en X", 50, 0], ["E", 71, -2], ["L", 77, 0], ["A", 80.4, 2.5, 7], ["TEX", 82.4, 0]],
    ["el ‘*’ va", ["el ‘", 50, 0], ["*", 70, -2, 9], ["’ va", 75, 0]],
    ["CrO4^(2−)", ["CrO", 50, 0], ["2−", 66.8, 4, 7], ["4", 66.8, -2, 7]],
    ["∑_(0≤i≤m, 0<j<n) P", ["∑", 56, 9, 10, "x14"], ["0≤i≤m", 50, -12, 7], ["0<j<n", 50, -19, 7], ["P", 72, 0]],
    [
      "∫_a^b [x",
      ["∫", 50, 13.6, 10, "x22"],
      ["b", 61, 10.7, 7],
      ["a", 55.5, -9, 7],
      ["[", 68, 14, 10, "x24"],
      ["x", 73, 0],
    ],
    ["re^(iθ)", ["re", 50, 0], ["iθ", 60, 4, 7]],
    ["x_(n_k) → a", ["x", 50, 0], ["n", 55, -1.5, 7], ["k", 58.5, -2.5, 5], ["→ a", 63, 0]],
    // Los sitios en blanco de una matriz.
    [
      "(1 2 _; 3 4 5; _ 6 7)",
      ["(", 50, 20, 10, "x38"],
      ...[
        ["1", "2"],
        ["3", "4", "5"],
        ["", "6", "7"],
      ].flatMap((fila, i) => fila.flatMap((texto, j): Trozo[] => (texto ? [[texto, 56 + 15 * j, 12 - 12 * i]] : []))),
      [")", 93, 20, 10, "x38"],
    ],
    // Dos barras iguales con sus límites no son las de un determinante.
    [
      "F|_0^1 + G|_0^1",
      ["F", 50, 0],
      ...[55, 82].flatMap((x): Trozo[] => [
        ["|", x, 14, 10, "x24"],
        ["1", x + 4, 10.7, 7],
        ["0", x + 4, -9, 7],
      ]),
      ["+ G", 67, 0],
    ],
    ["p_n e^(kx)", ["p", 50, 0], ["n", 55, -2, 7], ["e", 58.5, 0], ["kx", 63.5, 4, 7]],
    ["ae^(t_n)", ["ae", 50, 0], ["t", 60, 4, 7], ["n", 63.5, 3, 5]],
    ["= ∑_(i=1)^n i", ["=", 50, 0], ["n", 63, 14, 7], ["∑", 60, 9, 10, "x14"], ["i=1", 59, -12, 7], ["i", 72, 0]],
    [
      "= (∑_(i=1)^(n−1) i)",
      ["= ", 45, 0],
      ["(", 56, 0],
      ["n", 59.5, 14, 7],
      ["−", 63, 14, 7],
      ["1", 66.5, 14, 7],
      ["∑", 62, 9, 10, "x14"],
      ["i=1", 60, -12, 7],
      ["i)", 74, 0],
    ],
    [
      "I = ∫_0^(2π) x dx",
      ["I =", 50, 0],
      ["∫", 69, 13.6, 10, "x22"],
      ["2π", 80, 13.1, 7],
      ["0", 74.5, -9, 7],
      ["x dx", 89, 0],
    ],
    [
      "S = ∑_(i=0)^((a+b)n−1) i",
      ["S =", 50, 0],
      ["(a+b)", 68, 14, 7],
      ["n−1", 85.5, 14, 7],
      ["∑", 79.5, 9, 10, "x14"],
      ["i=0", 76.75, -12, 7],
      ["i", 100, 0],
    ],
    ["∫_0^(∞) x", ["∞", 52, 14, 7], ["∫", 50, 13, 10, "x22"], ["0", 48, -14, 7], ["x", 60, 0]],
    ["(a; b) + 1", ["(", 50, 14, 10, "x24"], ["a", 60, 7], ["b", 60, -7], [")", 70, 14, 10, "x24"], ["+ 1", 80, 0]],
    ["∑_(i=1)^n", ["∑", 50, 9, 10, "x14"], ["i=1", 49, -12, 7], ["n", 53, 14, 7]],
    ["e^(∑ i) + 1", ["e", 50, 0], ["∑", 55, 9, 7], ["i", 62, 4, 7], ["+ 1", 68, 0]],
    [
      "a^(n−∑_(i=1)^k x_i)",
      ["a", 50, 0],
      ["n−", 55, 4, 8],
      ["k", 66, 13.5, 6],
      ["∑", 63, 11.5, 10, "x10"],
      ["i=1", 62, -4.5, 6],
      ["x", 70, 4, 8],
      ["i", 74, 2.8, 6],
    ],
    [
      "= ∑ p ce^(r1 x)",
      ["=", 50, 0],
      ["∑", 60, 8.2, 11, "x11"],
      ["p", 72, 0, 11],
      ["ce", 45, -13.6, 11],
      ["r", 56, -9.6, 8],
      ["1", 60, -10.7, 6],
      ["x", 63.2, -9.6, 8],
    ],
    [
      "y = ⌊x/2⌋ + 1",
      ["y =", 50, 0],
      ["⌊", 68, 14, 10, "x24"],
      ["x", 73, 7],
      ["2", 73, -7],
      ["⌋", 78, 14, 10, "x24"],
      ["+ 1", 86, 0],
    ],
    ["min_(i=1)^n {z}", ["min", 50, 0], ["n", 65, 4, 7], ["i=1", 65, -3, 7], ["{z}", 77, 0]],
    ["T : A → B\n\nf ↦ 2f", ["T : A → B", 50, 17], ["f ↦ 2f", 60, 0]],
    ["f(a) + f(b)\n\nf(a) + f(c)", ["f(a) + f(b)", 50, 17], ["f(a) + f(c)", 50, 0]],
    ["∇f = u⃗\n\n∇ × u = v⃗", ["∇f = u⃗", 50, 17], ["∇ × u = v⃗", 50, 0]],
    ["a = b^2\n\nc = d^2", ["a = b", 50, 12], ["2", 75, 16, 7], ["c = d", 50, 0], ["2", 75, 4, 7]],
    ["x ∈ R^(d_t) y", ["x ∈ R", 50, 0], ["d", 75, 3.6, 7], ["t", 78.5, 2.6, 5], ["y", 84, 0]],
    ["E^(i(k·x)) y R^(d×n)", ["E", 50, 0], ["i(k·x)", 55, 4, 7], ["y R", 79, 0], ["d×n", 94, 4, 7]],
    [
      "X̂^(−1) = x⃗ + b_(k−1)",
      ["̂", 53, 3],
      ["X", 50, 0],
      ["−1", 55, 4, 7],
      ["=", 66, 0],
      ["−", 73.4, 5],
      ["→", 73, 5],
      ["x", 75, 0],
      ["+ b", 84, 0],
      ["k−1", 99, -2, 7],
    ],
    [
      "[PQ⃗, u]",
      ["[", 45, 0],
      ...[50, 53.4].map((x): Trozo => ["−", x, 7.5]),
      ["→", 56.8, 7.5],
      ["PQ,", 50, 0],
      ["u]", 67, 0],
    ],
    ["a|B⃗|^2", ["a|", 45, 0], ["⃗", 55, 8], ["B", 55, 0], ["|", 60, 0], ["2", 65, 10, 8]],
    ["n⃗ Q = 0", ["−", 48, 5], ["→", 50, 5], ["n Q", 50, 0], ["= 0", 68, 0]],
    ["(a+b)^grado y E_(x=1)", ["(a+b)", 50, 0], ["grado", 75, 4, 7], ["y E", 95, 0], ["x=1", 110, -2, 7]],
    // Con newtx, los de una letra inclinada se apartan de ella.
    ["S0^N x", ["S", 50, 0], ["N", 56.7, 4, 7], ["0", 56.4, -4, 7], ["x", 63, 0]],
    ["mín_S w", ["mın", 50, 0], ["S", 55, -7, 7], ["w", 72, 0]],
    ["lím_((x,y)→0) f", ["l´", 56, 0], ["ım", 59, 0], ["(x,y)", 50, -8, 7], ["→0", 68, -8, 7], ["f", 85, 0]],
    ["lím_(x→0) f", ["l´", 56, 0], ["ı", 59, 0], ["m", 64, 0], ["x→0", 52, -8, 7], ["f", 80, 0]],
    ["(F(x)|_a^b)", ["(", 50, 0], ["F(x)", 54, 0], ["|", 74, 0], ["b", 77, 4.1, 7], ["a", 77, -2.5, 7], [")", 81, 0]],
    ["por n/2 al", ["por", 50, 0], ["n", 69, 2.7, 7], ["/", 73, 0], ["2", 77, 0, 7], ["al", 84, 0]],
    ["x ⇔ a = 1; b = 2", ["x ⇔", 50, 0], ["a = 1", 70, 5, 8], ["b = 2", 70, -4, 8]],
    ["p ⟺ q", ["p", 50, 0], ["⇐⇒", 60, 0], ["q", 82, 0]],
    ["A ⟺^def ∀x", ["A", 50, 0], ["def", 64, 5.6, 7], ["⇐⇒ ∀x", 60, 0]],
    ["x = 0 ⟺^(a+b≠0) y", ["x = 0", 30, 0], ["a+b≠0", 56.3, 5.6, 7], ["⇐⇒", 60, 0], ["y", 82, 0]],
    ["es 0̄, ya que 1̄1̄", ["es ¯", 50, 0], ["0, ya que", 63, 0], ["¯", 114, 2], ["11", 112, 0]],
    ["[1̄1̄0]", ["[", 50, 0], ["¯", 53, 2], ["1", 53, 0], ["¯", 58, 2], ["10]", 58, 0]],
    ["fn ⇉ f", ["fn", 50, 0], ["−", 64, 4], ["→", 66, 4], ["→", 66, 0], ["f", 80, 0]],
    ["lím_(x→0^+) f", ["lím", 50, 0], ["x→0", 48, -7.5, 7], ["+", 58.6, -3.9, 5], ["f", 72, 0]],
    // Las flechas que se alargan no encogen en un subíndice.
    [
      "F|_(q⟶0) = 1",
      ["F", 50, 0],
      ["|", 55, 9, 10, "x16"],
      ["q", 59, -6, 7],
      ["−", 62.5, -6],
      ["→", 65, -6],
      ["0", 70.5, -6, 7],
      ["= 1", 78, 0],
    ],
    ["a ⟶^(n→∞) L", ["a", 50, 0], ["n→∞", 62, 6, 7], ["−", 60, 0], ["−", 63, 0], ["→", 66, 0], ["L", 80, 0]],
    [
      "X_(a′,1)^(x,t) + 1",
      ["X", 50, 0],
      ["x,t", 55, 5, 8],
      ["a", 55, -4.8, 8],
      ["′", 59, -0.8, 6],
      [",1", 61, -4.8, 8],
      ["+ 1", 75, 0],
    ],
    ["= D̃u + 1", ["=", 50, 0], ["˜", 61, 3], ["Du", 60, 0], ["+ 1", 74, 0]],
    [
      "ln |a| + C",
      ["ln", 50, 0, 8],
      ["|", 61, 9, 10, "x16"],
      ["a", 66, 0, 8],
      ["|", 70, 9, 10, "x16"],
      ["+ C", 78, 0, 8],
    ],
    [
      "∫ u du ∫_0^2 v dv",
      ["∫", 50, 16],
      ["u du", 60, 16],
      ["∫", 50, 0],
      ["2", 56, 8, 7],
      ["0", 54, -4, 7],
      ["v dv", 62, 0],
    ],
    ["3 1/2 puntos", ["3", 50, 0], ["1", 55, 2.6, 7], ["/", 57, 0], ["2", 60, -2.2, 7], ["puntos", 67, 0]],
    ["8 1/2 cm", ["8", 50, 0], ["1", 55, 2, 7], ["/", 57.9, 0], ["2", 62.4, 0, 7], ["cm", 68, 0]],
    ["(n; k)p", ["(", 50, 0], ["n", 55, 4.9, 7], ["k", 55, -3.7, 7], [")p", 60, 0]],
    ["lim_(x→2^+) g", ["lim", 50, 0], ["x→2", 64, -1.5, 7], ["+", 75, 0.4, 5], ["g", 80, 0]],
    // Con unicode-math, dos llaves seguidas casi se tocan, y su rótulo va más alto.
    // Los rótulos caben en el paréntesis, y no son otra fila.
    [
      "((a)_N + 1)",
      ["(", 45, 14, 10, "x28"],
      ["⏟", 50, -4],
      ["a", 50, 0],
      ["N", 51, -10, 7],
      ["+ 1", 57, 0],
      [")", 73, 14, 10, "x28"],
    ],
    [
      "(a)⏞^1 ·(b)⏞^2",
      ["1", 51, 15, 7],
      ["⏞", 50, 3],
      ["a", 50, 0],
      ["·", 57, 0],
      ["2", 61.5, 15, 7],
      ["⏞", 61, 3],
      ["b", 61, 0],
    ],
    // La de al lado casi la toca, y sus rótulos también.
    [
      "(a + b)_p(c + d)_q",
      ["a + b", 50, 0],
      ["⏟⎴⏟⎴⏟", 50, -4],
      ["p", 61, -14, 7],
      ["c + d", 76.5, 0],
      ["⏟⎴⏟⎴⏟", 76.5, -4],
      ["q", 87, -14, 7],
    ],
    [
      "(mc)_reposo(γ)_factor",
      ["mc", 50, 0],
      ["⏟⏟", 50, -4],
      ["reposo", 44.5, -14, 7],
      ["γ", 74, 0],
      ["⏟⏟", 71.5, -4],
      ["factor", 66, -14, 7],
    ],
    // Lo que abarca puede venir con lo que lo sigue, y tocarla con sus exponentes.
    ["(a + b)⏞^0 + c", ["0", 60, 15, 7], ["⏞⏞⏞⏞⏞", 50, 3], ["a + b + c", 50, 0]],
    ["(x^n + y)⏞^0", ["0", 60, 17, 7], ["⏞⏞⏞⏞⏞", 50, 9], ["x", 50, 0], ["n", 55, 5.8, 7], ["+ y", 61, 0]],
    // Sin rótulo, lo que hay debajo es el renglón siguiente, que sigue más allá.
    [
      "a + b + c = x^2+ y^3",
      ["a + b", 50, 0],
      ["⏟⎴⏟⎴⏟", 50, -4],
      ["+ c", 77, 0],
      ["= x", 50, -16],
      ["2", 65, -12, 7],
      ["+ y", 70, -16],
      ["3", 85, -12, 7],
    ],
    // En otras fuentes cuelga de la altura de lo que abarca.
    ["(1 + 1)_n", ["1 + 1", 50, 0], ["⏟⏟⏟⏟⏟", 50, 0, 10, "x9"], ["n", 60, -15, 7]],
    [
      "Es (1 + 1 + 1)_(n veces) = n",
      ["Es 1 +", 50, 0],
      ["1 + 1", 85, 0],
      ["︸", 65, -5],
      ["︷︷", 80, -5],
      ["︸", 105, -5],
      ["n veces", 76, -14, 7],
      ["= n", 115, 0],
    ],
    [
      "(1)_(while i) + n",
      ["1", 62, 0],
      ["︸", 58, -5],
      ["︷︷", 61, -5],
      ["︸", 66, -5],
      ["whil", 44, -14, 7],
      ["e i", 58.5, -14, 7],
      ["+ n", 82, 0],
    ],
    [
      "(1 + 1)_(tantos como n) + a",
      ["1 + 1", 50, 0],
      ["︸", 50, -5],
      ["︷︷", 57, -5],
      ["︸", 70, -5],
      ["tantos", 52, -14, 7],
      ["como n", 52, -21, 7],
      ["+ a", 82, 0],
    ],
    [
      "(e^(a + b^2) · c)_n",
      ["e", 50, 0],
      ["a + b", 55, 7.9],
      ["2", 80, 11.9, 7],
      ["· c", 86, 0],
      ["︸", 50, -10],
      ["︷︷", 70, -10],
      ["︸", 96, -10],
      ["n", 74, -19, 7],
    ],
    // El rótulo puede ser del tamaño del texto, y la frase de debajo no lo es.
    ["(R + S)_media · a", ["R + S", 50, 0], ["︸︷︷︸", 50, -5, 12.5], ["media", 50, -17], ["· a", 82, 0]],
    // Con Latin Modern, la llave va tan pegada a la matriz que parece otra de sus filas.
    [
      "((a; b))_n = x",
      ["(", 50, 14, 10, "x24"],
      ["a", 56, 7, 12],
      ["b", 56, -6, 12],
      [")", 63, 14, 10, "x24"],
      ["︸", 50, -12],
      ["︷︷", 54, -12],
      ["︸", 63, -12],
      ["n", 57, -22, 8],
      ["= x", 72, 0, 12],
    ],
    ["la célula[1] es", ["la célula", 50, 0], ["1", 95, 4, 6], ["es", 101, 0]],
    ["r⃗̇ = v", ["˙", 52, 3], ["r⃗", 50, 0], ["= v", 64, 0]],
    ["a = x\u0308i⃗ + y\u0307j⃗", ["a = ¨", 50, 0], ["xi⃗", 70, 0], ["+ ˙", 90, 0], ["yj⃗", 100, 0]],
    ["θ\u0307, ω", ["\u0307", 52, 2.3], ["θ,", 50, 0], ["ω", 64, 0]],
    ["n⃗ = 1", ["n\u20d6\u20d7 = 1", 50, 0]],
    ["E[X̄] = 1", ["E[", 50, 0], ["X̄", 62, 0], ["] = 1", 72, 0]],
    ["∂_x F_y", ["∂", 50, 0], ["x", 55, -1.5, 7], ["F", 58.5, 0], ["y", 63.5, -1.5, 7]],
    ["n̂dx", ["ˆ", 50, 0, 10], ["ndx", 50, 0]],
    ["que ocurre[2] en", ["que ocurre ", 50, 0], ["2", 106, 4, 6], ["en", 113, 0]],
    ["PRÁCTICA", ["PR", 50, 0], ["´", 60, 2.5], ["ACTICA", 59, 0]],
    ["MARCO TEÓRICO", ["MARCO TE", 50, 0], ["´", 92, 1], ["ORICO", 90.4, 0]],
    ["FABIA\u0301N ÁLVAREZ", ["FABI", 50, 0], ["´", 71, 2.4], ["AN", 70, 0], ["´", 86, 2.4], ["ALVAREZ", 84.5, 0]],
    ["GUÍA DE CLASE", ["GU", 50, 0], ["´", 60, 2.7], ["IA DE CLASE", 61, 0]],
    ["de X és mesurable", ["de X", 50, 0], ["´", 73.5, 0], ["es mesurable", 73.5, 0]],
    ["Zdeněk Petrášek", ["Zdenˇ", 50, 0], ["ek Petr´", 71, 0], ["aˇ", 107, 0], ["sek", 113, 0]],
    ["∃^nc xA", ["∃", 50, 0], ["nc", 55, 4, 7], ["xA", 62, 0]],
    ["F⃗_b = I", ["F⃗", 50, 0], ["b", 58, -2, 7], ["= I", 64, 0]],
    ["∀x⃗, y⃗. A", ["∀", 50, 0], ["⃗", 55.2, 0], ["x, ⃗", 55, 0], ["y. A", 70.2, 0]],
    [
      "HA ⇌ H + A ⟷ B",
      ["HA", 50, 0],
      ["−", 64, 1],
      ["⇀", 66, 1],
      ["↽", 64, -1],
      ["−", 66, -1],
      ["H + A", 75, 0],
      ["←", 104, 0],
      ["−", 106, 0],
      ["→", 108, 0],
      ["B", 117, 0],
    ],
    ["difusión y Līva útil", ["difusi ´on y Lı\u0304va ´util", 50, 0]],
    ["tamaño y v\u0303", ["tama~", 50, 0], ["no y", 70, 0], ["~", 95, 0], ["v", 95, 0]],
    ["ẋ = x log x", ["˙", 51, 0], ["x", 50, 0], ["= x", 59, 0], ["log", 75.1, 0], ["x", 91.2, 0]],
    ["X_(1) ≤ E_(g(t))", ["X", 50, 0], ["(1)", 55, -2, 7], ["≤ E", 75, 0], ["g(t)", 90, -2, 7]],
    ["entre longitud^lc", ["entre longitud", 50, 0], ["lc", 120, 4, 7]],
    ["1 + e^(α_u)", ["1 + e", 50, 0], ["α", 75, 3, 7], ["u", 78.5, 1.8, 5]],
    ["el vector x̂, 2ˆn y −θ̂", ["el vector ˆ", 50, 0], ["x, 2ˆn y −ˆθ", 100, 0]],
    ["paràmetres à", ["par`", 50, 0], ["ametres `", 66, 0], ["a", 107, 0]],
    ["même façon", ["m^", 50, 0], ["eme fa¸", 55, 0], ["con", 85, 0]],
    ["这在第二节", ["这 在 第 二 节", 50, 0]],
    ["25 Å, a 30˚ arriba", ["25", 50, 0], ["˚", 64, 2], ["A, a 30˚ arriba", 64, 0]],
    // El de «\\hat{X_{n+1}}» va en medio de todo.
    [
      "X̂_(n+1) = u_n̂",
      ["ˆ", 56, 0],
      ["X", 50, 0],
      ["n+1", 57, -2, 7],
      ["= u", 75, 0],
      ["ˆ", 91, -2, 7],
      ["n", 91, -2, 7],
    ],
    ["mide 1,13 Å", ["mide 1,13 A", 50, 0], ["˚", 99, 2]],
    ["con ^FNC1", ["con ˆ", 50, 0], ["FNC1", 75, 0]],
    ["con ^C, o ^O y ^X", ["con ˆC, o ˆO y ˆX", 50, 0]],
    ["el operador ~ une dos", ["el operador", 50, 0], ["˜ une dos", 110, 0]],
    // En newtx, el punto de una letra llega con lo que tiene delante; en STIX, la flecha de «CD», entre las dos.
    ["z + x\u0307 = 0", ["z +\u0020\u0307", 50, 0, 10], ["x", 66, 0], ["= 0", 75, 0]],
    ["= CD\u20d7", ["= C\u20d6\u20d7D", 50, 0]],
    // Una página web no usa el mismo círculo que LaTeX, ni tiene «í» en sus fórmulas.
    ["E_mín°", ["E", 50, 0], ["∘", 56, 4, 7], ["mı\u0301n", 56, -3, 7]],
    // Los índices de un tensor, uno un poco más allá que el otro, no se dividen.
    ["T_j^m", ["T", 50, 0], ["m", 56, 4.2, 8], ["j", 57.6, -4.5, 8]],
    ["(T_CA T_CB)", ["(T", 50, 0], ["CA", 60, -2, 7], ["T", 67, 0], ["CB", 72, -2, 7], [")", 79, 0]],
    ["\\`ls` es una orden y citàs no", ["`ls` es una orden y cit`as no", 50, 0]],
    ["de tipo\\`mi_ruta` es una", ["de tipo`mi_ruta` es una", 50, 0]],
    ["It’s, you’re y Ramón", ["It´s, you´re y Ram´on", 50, 0]],
    ["la palabra 'register' está", ["la palabra ´register´ est´a", 50, 0]],
    ["www.uni.es/~ana y señal", ["www.uni.es/", 50, 0], ["˜ana y se", 105, 0], ["˜nal", 150, 0]],
  ];
  // The comparison is exact, spaces and blank lines included, so a «\n\n» in an expected text
  // requires the pieces to end in separate paragraphs. No painted line takes part in these cases:
  // fractions, matrices and limits have to come out of sizes and positions alone. A mismatch
  // throws, and the cases after it are then not run.
  for (const [leido, ...trozos] of casos) expect(leer(...trozos)).toBe(leido);
});

// What is raised can mean two things, and the same 7-point digit four points above its line serves
// for both. What changes between the checks is the rest of the page: whether a note has that
// number, whether something else already calls it, and what the digit is attached to.
test("una potencia con el número de una nota de su página, a la que nada más llama, es su llamada; sin notas, es una potencia", () => {
  // Stops at the lines and never reaches the markdown, so an index into the result is a line
  // counted from the top of the page. Notes are lines too and come last, because they are placed
  // at the lowest heights.
  const texto = (...trozos: Trozo[]) => ponerLlamadas(situar(trozos)).map((linea) => linea.texto);
  // Both digits touch what they follow: «cv + R» has six characters and ends at 80, and «y x»
  // starts at 90 and ends at 105. One sentence thus holds two candidates, a 1 over R and a 2 over
  // x.
  const frase: Trozo[] = [
    ["cv + R", 50, 90],
    ["1", 80, 94, 7],
    ["y x", 90, 90],
    ["2", 105, 94, 7],
  ];
  // Each note is a pair of pieces, its number in 5 points and its text in 8, with the number three
  // points higher: 13 against 10, and 3 against 0. Later checks cut this array by position, so the
  // two pieces of a note must stay together and note 1 must stay first.
  const notas: Trozo[] = [
    ["1", 50, 13, 5],
    ["Una nota.", 55, 10, 8],
    ["2", 50, 3, 5],
    ["Otra.", 55, 0, 8],
  ];
  // Having a note with its number does not suffice to make a digit a call: the 1 over R becomes
  // [1], while the 2 over x stays a power although note 2 is on the page. The raised numbers of
  // the notes themselves turn into a bracketed prefix.
  expect(texto(...frase, ...notas)).toEqual(["cv + R[1] y x^2", "[1] Una nota.", "[2] Otra."]);
  // A second raised 1, right after «La nota.», which ends at 90, is now the call to note 1. The
  // one over R goes back to being a power, so the reading of a line depends on the lines below it
  // too.
  expect(texto(...frase, ["La nota.", 50, 70], ["1", 90, 74, 7], ...notas)[0]).toBe("cv + R^1 y x^2");
  // With no notes on the page, the same two digits are left as powers. This is the control for the
  // two checks above it.
  expect(texto(...frase)).toEqual(["cv + R^1 y x^2"]);
  // Here the call did not fit at the end of its line and fell to the start of the next one: the 1
  // stands by itself at the left margin, ten points below the sentence that it closes.
  const noCupo: Trozo[] = [
    ["son como el bronce al lado del oro”.", 50, 110],
    ["1", 50, 100, 7],
  ];
  // Two digits compete for note 1: the one that fell to its own line and the one over «y 10»,
  // which ends at 70 where the digit starts. ponerLlamadas runs first, and its lines are what the
  // next step receives as a document of a single page.
  const conLaQueBaja = ponerLlamadas(situar([...noCupo, ["y 10", 50, 70], ["1", 70, 74, 7], ...notas]));
  // The fallen digit is taken back to the end of the sentence above and stops being a line, which
  // is why «y 10^1» is now the second one. The slice leaves the notes out of the comparison.
  // Taking the 1 over the 10 as the call would lose a power and leave a stray line.
  expect(
    llamarALasQueFaltan([conLaQueBaja])[0]!
      .map((linea) => linea.texto)
      .slice(0, 2),
  ).toEqual(["son como el bronce al lado del oro”.[1]", "y 10^1"]);
  // Once «la célula» calls note 1, the digit alone on its line is no longer needed as a call. It
  // must stay as it was, a line of its own with the text «1», and not be joined to the sentence
  // above.
  expect(texto(...noCupo, ["la célula", 50, 90], ["1", 95, 94, 7], ...notas)[1]).toBe("1");
  // «el código en » takes 13 characters with its final space, so the digit starts exactly where
  // the word ends: for «C», at 50 + 5 · 14 = 120. The continuation is fixed at 130, so it follows
  // a short word with a gap but falls inside a long one. That is why some checks below compare the
  // whole line and others look for a part of it.
  const deUnaPalabra = (letra: string): Trozo[] => [
    [`el código en ${letra}`, 50, 90],
    ["2", 50 + 5 * (letra.length + 13), 94, 7],
    ["se compila.", 130, 90],
  ];
  // Drops the two pieces of note 1 and leaves those of note 2. A raised 2 is then the one digit
  // that can be calling something.
  const laSegunda = notas.slice(2);
  // A single capital letter does not make the 2 a power here: after «C» it is expected as a call.
  // Compare it with «m» below, in the same sentence and at the same coordinates.
  expect(texto(...deUnaPalabra("C"), ...laSegunda)[0]).toBe("el código en C[2] se compila.");
  // The number is ten characters long and ends at 165, beyond the 130 where «se compila.» starts.
  // The expected first line therefore finishes with the call and does not include the
  // continuation.
  expect(texto(...deUnaPalabra("83.190.556"), ...laSegunda)[0]).toBe("el código en 83.190.556[2]");
  // Six characters end at 145, again past the continuation at 130, so the check looks for the word
  // with its call inside the line and leaves the rest open. A Greek letter right before the digit
  // does not turn it into a power.
  expect(texto(...deUnaPalabra("TEX 2ε"), ...laSegunda)[0]).toContain("TEX 2ε[2]");
  // «m» is the counterexample to «C»: same length, same positions, same note, but the 2 is a
  // square and note 2 is left without a call. A rule that looked at the length of the word alone
  // would fail one of the two.
  expect(texto(...deUnaPalabra("m"), ...laSegunda)[0]).toBe("el código en m^2 se compila.");
  // En la página no hay otro 2 en alto que la llame; si lo hay, cualquiera de los dos puede ser el cuadrado.
  for (const unidad of ["metros (m)", "50 kbps", "|V |"]) {
    // Units and symbols are unclear by themselves, since «50 kbps» could carry a square. With a
    // note 2 that nothing else on the page calls, the digit is expected to be its call.
    expect(texto(...deUnaPalabra(unidad), ...laSegunda)[0]).toContain(`${unidad}[2]`);
    // The added «y x» runs from 50 to 65 and carries its own raised 2, twenty points lower. That
    // second candidate is enough to flip the first line to a power, with nothing changed in the
    // line itself.
    expect(texto(...deUnaPalabra(unidad), ["y x", 50, 70], ["2", 65, 74, 7], ...laSegunda)[0]).toContain(`${unidad}^2`);
  }
  // A las notas del final de un documento las llaman otras páginas, y la de «[1,2]» ya está llamada.
  const conR: Trozo[] = [
    ["con R", 50, 70],
    ["2", 75, 74, 7],
  ];
  // Note 2 is on this page and this is the only raised 2, yet it stays a power: a document can
  // keep its notes together at the end, so one without a call on its own page proves little.
  expect(texto(...conR, ...notas)[0]).toBe("con R^2");
  // «la célula» has nine characters and ends at 95, where the call starts. The call is a string
  // and not a number so that it can also be «1,2», a single raised piece that names two notes.
  const deOtra = (llamada: string, y: number): Trozo[] => [
    ["la célula", 50, y],
    [llamada, 95, y + 4, 7],
  ];
  // Continues the list of notes downwards with the same ten-point step: its text is at −10, below
  // the 0 of note 2, and its number three points above that.
  const laTercera: Trozo[] = [
    ["3", 50, -7, 5],
    ["La última.", 55, -10, 8],
  ];
  // Builds a document of three pages: one that carries a call to note 1, an empty one, and the one
  // with the notes. Only the last goes through ponerLlamadas beforehand, and its lines are the
  // ones returned. The page with no lines has to be accepted and must not shift the index of the
  // others.
  const enLaUltima = (...trozos: Trozo[]) =>
    llamarALasQueFaltan([situar(deOtra("1", 90)), [], ponerLlamadas(situar(trozos))])[2]!.map((linea) => linea.texto);
  // The last page calls note 3 and has notes 1, 2 and 3, so note 2 is left without a visible call.
  // Even so, the 2 over R is not given to it. Index 1 is the line at 70, because the call to note
  // 3 is at 90.
  expect(enLaUltima(...deOtra("3", 90), ...conR, ...notas, ...laTercera)[1]).toBe("con R^2");
  // A call that names two notes counts for both. «1,2» becomes «[1,2]», note 2 is already called,
  // and the 2 over R has to remain a power. The slice skips the line at 110, which calls note 1 by
  // itself.
  expect(enLaUltima(...deOtra("1", 110), ...deOtra("1,2", 90), ...conR, ...notas).slice(1, 3)).toEqual([
    "la célula[1,2]",
    "con R^2",
  ]);
  // Each sentence carries a raised 2 and is read on a page with note 2 and no other. When two
  // raised pieces follow each other, the first is the exponent and the second the call: «E = mc»
  // ends at 80, its square fills 80 to 83.5, and the other 2 starts there. In the last case the 2
  // is the numerator of a fraction with its bar and its 3, and no call comes out of it.
  const casos: readonly (readonly [string, ...Trozo[]])[] = [
    ["en CTAN[2] e incluidos", ["en CTAN", 50, 90], ["2", 85, 94, 7], ["e incluidos", 95, 90]],
    ["la de OpenGIS®[2] dice", ["la de OpenGIS®", 50, 90], ["2", 120, 94, 7], ["dice", 130, 90]],
    ["el ‘Unicode’[2], que", ["el ‘Unicode’", 50, 90], ["2", 110, 94, 7], [", que", 113.5, 90]],
    ["en el <nombre>[2], que", ["en el <nombre>", 50, 90], ["2", 120, 94, 7], [", que", 123.5, 90]],
    ["sí: ✓[2]", ["sí:", 50, 90], ["✓", 68, 90], ["2", 74, 94, 7]],
    ["los 2 de p/q[2] son", ["los 2 de p/q", 50, 90], ["2", 114, 94, 7], ["son", 120, 90]],
    ["E = mc^2[2] es", ["E = mc", 50, 90], ["2", 80, 94, 7], ["2", 83.5, 94, 7], ["es", 90, 90]],
    ["los 10^(−3)[2] m", ["los 10", 50, 90], ["−3", 80, 94, 7], ["2", 87.5, 94, 7], ["m", 96, 90]],
    ["son 5 2/3 de", ["son 5", 50, 90], ["2", 77, 94, 7], ["/", 81, 90], ["3", 85, 88, 7], ["de", 95, 90]],
  ];
  // The note is added after the sentence and only the first line is compared, so these cases say
  // what happens to the call and nothing about the text of the note.
  for (const [leido, ...trozos] of casos) expect(texto(...trozos, ...laSegunda)[0]).toBe(leido);
  // A digit on the baseline is text, even inside a note that has that same number. Only the small
  // one in front becomes the label; turning the other into [2] would make the note call itself.
  expect(texto(["2", 50, 14, 5], ["Otra de las 2 que hay.", 55, 10, 8])).toEqual(["[2] Otra de las 2 que hay."]);
  // A line of body text in 10 points, against the 8 of the notes. The checks that use it also
  // expect it back unchanged, through its first element, which is the text of the tuple.
  const cuerpo: Trozo = ["Un renglón del texto, que va en letra mayor que sus notas.", 50, 70];
  // Two calls come in one raised piece with a space between them. «puede cambiar» ends at 115, the
  // three characters «1 2» take 10.5 points, and the full stop at 126 follows them almost at once.
  const dos: Trozo[] = [["puede cambiar", 50, 90], ["1 2", 115, 94, 7], [".", 126, 90], cuerpo];
  // The piece «1 2» has to be split into «[1][2]», with no space before the full stop. Note 1
  // begins with «N. del T.:», so an abbreviation at the start of the text does not stop the number
  // in front from being its label.
  expect(texto(...dos, ["1", 50, 13, 5], ["N. del T.: así.", 53, 10, 8], ...laSegunda)).toEqual([
    "puede cambiar[1][2].",
    cuerpo[0],
    "[1] N. del T.: así.",
    "[2] Otra.",
  ]);
  // The call is a 9 with no smaller numbers around it, so nothing here requires the numbering of a
  // page to start at 1. «la orden {...}» has 14 characters and ends at 120, where the digit
  // begins.
  const llamada: Trozo[] = [["la orden {...}", 50, 90], ["9", 120, 94, 7], ["va", 130, 90], cuerpo];
  // In these two forms the number is written in the same piece and the same size as the note, not
  // raised in front of it. With or without its full stop, it has to give the same label.
  for (const enSuLetra of ["9 Véanse esas dos.", "9. Véanse esas dos."]) {
    // The note is the last piece, twenty points or more below the body and in a smaller letter.
    // Those positions matter: the same text higher up or among its neighbours is treated as a list
    // item in the checks that follow.
    const leida = texto(...llamada, [enSuLetra, 50, 10, 8]);
    // Both forms lose their own punctuation: «9 » and «9. » become «[9] ». The body line between
    // the call and the note stays as it was.
    expect(leida).toEqual(["la orden {...}[9] va", cuerpo[0], "[9] Véanse esas dos."]);
  }
  // Si ya hay una con su número, ésta es un punto de una lista.
  const lista: Trozo = ["9. Se abre la caja.", 50, 40, 8];
  // Two lines begin with a 9 on this page, one with the number in the text and one with it raised
  // in 5 points. The raised one is the note, and the line at 40, third from the top, keeps its «9.
  // » untouched.
  expect(texto(...llamada, lista, ["9", 50, 13, 5], ["Véanse.", 55, 10, 8])[2]).toBe(lista[0]);
  // Y si a la de encima no la llama nadie, también, y lo de arriba es una potencia.
  const normas: Trozo[] = [
    ["8. Sin calculadora.", 50, 22, 8],
    ["9. Véanse esas dos.", 50, 10, 8],
  ];
  // The two numbered lines, at 22 and 10, go in sequence and nothing calls the 8. The pair is then
  // a list, the 9 in it cannot be a note, and with no note left the raised 9 above is written as a
  // power.
  expect(texto(...llamada, ...normas)[0]).toBe("la orden {...}^9 va");
  // There are no notes on this page, just a phrase of 14 characters that ends at 120 and a raised
  // 2. It is the shape of a square unit and also that of a call whose note is somewhere else.
  const unidades = situar([
    ["es length time", 50, 90],
    ["2", 120, 94, 7],
  ]);
  // A page whose raised 1 follows an ordinary word, with no note either. It serves as evidence
  // about the document and is not itself checked.
  const conNotas = situar([
    ["la célula", 50, 90],
    ["1", 95, 94, 7],
  ]);
  // Takes the pages as separate arguments and returns the first line of the first one. The whole
  // document has to be passed in one call, since the answer for page one may come from page two.
  const leidas = (...paginas: LineaDePdf[][]) => quitarLlamadas(paginas)[0]![0]!.texto;
  // The same page gives two results. Alone, its 2 is a power; next to a page where «la célula»
  // carries a raised 1, it is a call. Reading pages one at a time would lose the second result.
  expect([leidas(unidades), leidas(unidades, conNotas)]).toEqual(["es length time^2", "es length time[2]"]);
});

// Letters are harder than digits, because an i, a b or an iv in the air is also an ordinary
// exponent. So each page contains the same mark twice, once after a unit and once after an x, and
// just one of the two may become a call.
test("una nota numerada con letras o en romanos se lee aparte, y la llama lo que va en alto como ella", () => {
  // Positions grow with the length of the mark so that nothing overlaps. A raised character takes
  // 3.5 points: with «iv», the first one fills 95 to 102, «, con x» goes from 102 to 137, and the
  // second starts at 137. The number of the note is in 5 points, so its text is moved by 2.5 for
  // each character.
  const pagina = (nota: string): LineaDePdf[] =>
    situar([
      ["a 50 kbps", 50, 90],
      [nota, 95, 94, 7],
      [", con x", 95 + 3.5 * nota.length, 90],
      [nota, 130 + 3.5 * nota.length, 94, 7],
      [nota, 50, 13, 5],
      ["Una nota.", 50 + 2.5 * nota.length, 10, 8],
    ]);
  // Covers a one-letter roman numeral, a longer one, a plain letter and capitals. «i» could be
  // either a letter or a numeral, and the expected reading is the same.
  for (const nota of ["i", "iv", "b", "II"]) {
    // llamarConLetra receives and returns pages, so a single page goes in inside an array and
    // comes out at index 0. It works on the lines as situar leaves them, with no previous pass of
    // ponerLlamadas.
    const leida = llamarConLetra([pagina(nota)])[0]!.map(({ texto }) => texto);
    // The first mark is written as a call and the second as an exponent, though both are the same
    // size and rise the same four points. Replacing the mark wherever it is raised would spoil the
    // x.
    expect(leida).toEqual([`a 50 kbps[${nota}], con x^${nota}`, `[${nota}] Una nota.`]);
  }
  // Las del final de un documento de Word están en otra página.
  const lineas = pagina("iv");
  // The same lines are cut into two pages: the sentence on one and the note on the other. The call
  // has to be found across that boundary and give the same text as when they were together.
  expect(llamarConLetra([lineas.slice(0, 1), lineas.slice(1)])[0]![0]!.texto).toBe("a 50 kbps[iv], con x^iv");
  // Without the page of the note, there is nothing to call. The check looks for the absence of a
  // bracket and does not fix how the raised marks are written.
  expect(llamarConLetra([lineas.slice(0, 1)])[0]![0]!.texto).not.toContain("[");
});

// One page by itself cannot settle whether a 2 over R is a power. The other pages can: if the
// document usually puts raised numbers after words to call its notes, a note left without a call
// points to the one candidate that remains.
test("en un documento que llama así a sus notas, la única potencia con el número de una que no llama nadie es su llamada", () => {
  // Computes where the text ends, five points for each character, and puts the number there, four
  // points up and in 7 points. Texts of different lengths can then be tried without working out
  // coordinates by hand.
  const frase = (texto: string, numero: string, y: number): Trozo[] => [
    [texto, 50, y],
    [numero, 50 + 5 * texto.length, y + 4, 7],
  ];
  // The same shape as the notes of the earlier test: number in 5 points, three above a text in 8.
  // The text is the same for each note, so just the number can link it to its call.
  const nota = (numero: string, y: number): Trozo[] => [
    [numero, 50, y + 3, 5],
    ["Véase el manual.", 55, y, 8],
  ];
  // A page that shows the habit: notes 4, 5 and 6, each called once after an ordinary word. The
  // sentences go at 700, 680 and 660 and the notes at 90, 80 and 70, far enough apart not to
  // touch. Its numbers avoid the 2 and the 25 of most cases, so that it does not call their notes.
  const deSiempre = situar(
    ["4", "5", "6"].flatMap((numero, i) => [...frase("el manual", numero, 700 - 20 * i), ...nota(numero, 90 - 10 * i)]),
  );
  // Returns the first line of the first page, so in each case the doubtful sentence must be the
  // highest one on the page that goes first.
  const leidas = (...paginas: LineaDePdf[][]) => llamarALasQueFaltan(paginas)[0]![0]!.texto;
  // «para R» with a 2 appears three times. With the page that shows the habit it is a call;
  // without that page it is a power; and with a second raised 2 on its own page it is again a
  // power. «x» and «km» resist even with the habit shown. A note may be on the following page, as
  // the 25 is, and a «[6]» written in the text does not count as having called note 6.
  const casos: readonly (readonly [leido: string, ...LineaDePdf[][]])[] = [
    ["para R[2]", situar([...frase("para R", "2", 700), ...nota("2", 50)]), deSiempre],
    ["las figuras 1 y 2[2]", situar([...frase("las figuras 1 y 2", "2", 700), ...nota("2", 50)]), deSiempre],
    ["figura 15[25]", situar(frase("figura 15", "25", 100)), situar(nota("25", 50)), deSiempre],
    ["para R^2", situar([...frase("para R", "2", 700), ...nota("2", 50)])],
    ["para R^2", situar([...frase("para R", "2", 700), ...frase("el manual", "2", 600), ...nota("2", 50)]), deSiempre],
    ["para x^2", situar([...frase("para x", "2", 700), ...nota("2", 50)]), deSiempre],
    ["son 30 km^2", situar([...frase("son 30 km", "2", 700), ...nota("2", 50)]), deSiempre],
    [
      "un paquete[6]",
      situar([...frase("un paquete", "6", 700), ["de Lewis [6].", 50, 680], ...nota("6", 50)]),
      deSiempre,
    ],
  ];
  // The pages are spread as separate arguments in document order. The cases differ in how many
  // they have, from one to three, and the page that shows the habit is last wherever it appears.
  for (const [leido, ...paginas] of casos) expect(leidas(...paginas)).toBe(leido);
});

test("la raya pintada de un quebrado o de una raíz dice qué es suyo, y la de una tabla o un subrayado no lo es", () => {
  // A root sign made of seven pieces at the same x, three points apart, from 12 down to −6. None
  // of them has a height of its own, so the sign has to be recognised from the column they form.
  const raizATrozos = [12, 9, 6, 3, 0, -3, -6].map((y): Trozo => ["√", 55, y]);
  // A horizontal line with no thickness: bottom and top are the same height. Cases that need more
  // spread the result and add fields such as «cubre» or «sigue». It hides the function of the same
  // name declared later in the module, which takes one more argument.
  const raya = (x: number, fin: number, y: number): Raya => ({ x, fin, abajo: y, arriba: y });
  // The lines of the page go between the expected text and the pieces, and can be an empty array.
  // In «1 1/2 h» the line covers 56 to 61, so the 1 that ends at 55 stays outside and is the whole
  // number. In «____/12» nothing lies above the line, and the empty side is written with four
  // underscores. Many expected texts add parentheses that were never painted, as in «PV/(nRT)»,
  // because a linear fraction would otherwise divide by the n alone.
  const casos: readonly (readonly [string, readonly Raya[], ...Trozo[]])[] = [
    ["d/dx f", [raya(50, 60, 2.5)], ["d", 52.5, 7], ["dx", 50, -7], ["f", 63, 0]],
    ["1 1/2 h", [raya(56, 61, 2.5)], ["1", 50, 0], ["1", 56.7, 4, 7], ["2", 56.7, -3.5, 7], ["h", 65, 0]],
    ["(e^(z_i))/3", [raya(50, 60, 2.5)], ["e", 50, 4.5, 8], ["z", 54, 7.3, 6], ["i", 57, 5.4, 6], ["3", 53, -4, 8]],
    // En un exponente de unicode-math, el subíndice de una letra que además va al cuadrado mide lo que ella, y baja muy poco.
    [
      "e^((σ_x^2 t^2)/2)",
      [raya(56, 72.5, 6.3)],
      ["e", 50, 0, 10.9],
      ["σ", 56, 7.7, 5.5],
      ["2", 60.4, 9.7, 5.5],
      ["x", 60.4, 6.4, 5.5],
      ["t", 65, 7.7, 5.5],
      ["2", 68.7, 9.7, 5.5],
      ["2", 62.5, 1.3, 5.5],
    ],
    // Y en el de Latin Modern baja más; en Charter, las cifras son mayores que las letras, y en Utopia, él va más lejos de la «e».
    ...(
      [
        [5, 10, 55],
        [5.5, 9.2, 55.2],
      ] as const
    ).map(([cifra, letra, x]): readonly [string, readonly Raya[], ...Trozo[]] => [
      "e^(−1/(2σ_i^2))",
      [raya(59, 68, 9.7)],
      ["e", 50, 0, letra],
      ["−", x, 8.8, 7],
      ["1", 62, 11.9, cifra],
      ["2", 60, 4.3, cifra],
      ["σ", 62.6, 4.3, 5],
      ["2", 65.2, 6, cifra],
      ["i", 65.1, 1.1, 5],
    ]),
    // El paréntesis de un exponente muy pequeño puede ser de una letra mayor.
    [
      "(e^(−(x1−x2)))/p",
      [raya(50, 82.6, 2.8)],
      ["e", 50, 4.3, 8],
      ["−", 54.5, 7.2, 6],
      ["(", 58, 6.7, 8],
      ["x", 61.9, 7.2, 6],
      ["1", 65.2, 5.3, 6],
      ["−", 69, 7.2, 6],
      ["x", 72.2, 7.2, 6],
      ["2", 75.4, 5.3, 6],
      [")", 78.6, 6.7, 8],
      ["p", 64.3, -4.5, 8],
    ],
    // Con Latin Modern a 12 puntos, las integrales son de 10, también la de un exponente.
    [
      "e^(∫ dx/x)",
      [raya(67, 75, 6.6)],
      ["e", 50, 0, 12],
      ["∫", 56, 12.4, 10, "x11"],
      ["dx", 67, 8.1, 6],
      ["x", 69, 1.7, 6],
    ],
    [
      "∫_(π/2)^y (cos r)/(sin r) dr",
      [raya(57, 62, -7), raya(69, 99, 3)],
      ["∫", 50, 14.1, 10, "x22"],
      ["y", 60, 11, 8],
      ["π", 57, -5.3, 6],
      ["2", 57.5, -11.7, 6],
      ["cos r", 69, 8.1, 12],
      ["sin r", 69, -8.2, 12],
      ["dr", 101, 0, 12],
    ],
    ["PV/(nRT)", [raya(50, 65, 2.5)], ["PV", 52.5, 7], ["nRT", 50, -7]],
    // La raya de detrás de un «=» no subraya lo que tiene encima, por poco que se aparte de ello.
    ["δ := masa/peso.", [raya(75, 95, 2.5)], ["δ := ", 50, 0], ["masa", 75, 3.9], ["peso", 75, -4.8], [".", 96, 0]],
    [
      "((a + b)_m · c)/d",
      [raya(50, 92, 2.5)],
      ["a + b", 50, 14],
      ["︸︷︷︸", 50, 10, 12.5],
      ["m", 61, 4, 5],
      ["· c", 77, 14],
      ["d", 68, -7],
    ],
    [
      "((a + b)_m)/d",
      [raya(50, 75, 2.5)],
      ["a + b", 50, 14],
      ["︸︷︷︸", 50, 10, 12.5],
      ["m", 60, 4, 5],
      ["d", 60, -7],
    ],
    // Un quebrado con la letra del texto baja tanto que lo que lo multiplica parecería de otro renglón.
    [
      "(a + b + c)_(2 x/y) · d",
      [raya(75, 80, -20.5)],
      ["a + b + c", 50, 0],
      ["︸︷︷︸", 50, -5, 22.5],
      ["2", 70, -23, 7],
      ["x", 75, -16],
      ["y", 75, -30],
      ["· d", 101, 0],
    ],
    // Las puntas de la llave de debajo no son lo que divide, aunque sean más que sus letras.
    [
      "(ab/(cd))_m",
      [raya(50, 60, 2.5)],
      ["ab", 50, 7],
      ["cd", 50, -7],
      ["︸", 48, -13, 4],
      ["︷︷", 53, -13, 4],
      ["︸", 60, -13, 4],
      ["m", 53, -22, 7],
    ],
    // Y queda muy lejos de la letra en la que empieza, que puede venir con lo de delante.
    [
      "E = (m 1/2)_p",
      [raya(77, 82, 2.5)],
      ["E = m", 50, 0],
      ["1", 77, 7],
      ["2", 77, -7],
      ["⏟⏟⏟", 69, -13],
      ["p", 74, -23, 7],
    ],
    // Las premisas de una regla van separadas, y su raya puede medir algo más que ellas; en un árbol, no se sabe de cuál es cada una,
    // y la última de una columna no es la única.
    ["(A; A → B)/B", [raya(50, 100, 2.5)], ["A", 50, 7], ["A → B", 75, 7], ["B", 72.5, -7]],
    ["(x ∈ L)/(xa ∈ L)", [raya(46, 84, 2.5)], ["x ∈ L", 52.5, 7], ["xa ∈ L", 50, -7]],
    ["p → q V F", [raya(46, 79, 2.5)], ["p → q", 50, 7], ["V", 60, -7], ["F", 60, -19]],
    [
      "A A → B B\n\nB ∨ C",
      [raya(50, 100, 2.5), raya(59, 91, -11.5)],
      ["A", 50, 7],
      ["A → B", 75, 7],
      ["B", 72.5, -7],
      ["B ∨ C", 62.5, -21],
    ],
    ["p → q\n\nq → r\n\np → r", [raya(45.8, 79.2, 2.5)], ["p → q", 50, 19], ["q → r", 50, 7], ["p → r", 50, -7]],
    // El nombre de un dato, subrayado encima de él, no se divide.
    ["MAG VAR 5W", [raya(50, 78, -1)], ["MAG VAR", 50, 0, 8], ["5W", 60, -9, 8]],
    // La raya de una respuesta la subraya.
    ["Es x de", [raya(65, 70, -1.6)], ["Es", 50, 0], ["x", 65, 0], ["de", 75, 0]],
    ["x = 34 a", [raya(65, 75, -1.5)], ["x", 47, 0], ["= 34", 55, 0], ["a", 68, -11, 8]],
    [
      "a/q_(i′j′)",
      [raya(50, 69, 2.5)],
      ["a", 57, 7],
      ["q", 50, -7],
      ["i", 55, -9, 7],
      ["′", 58.5, -6.9, 5.2],
      ["j", 61.5, -9, 7],
      ["′", 65, -6.9, 5.2],
    ],
    [
      "(N_A^α1)/V",
      [raya(50, 71, 2.5)],
      ["N", 50, 7],
      ["α", 59, 11.4, 7],
      ["1", 64.2, 10.4, 5],
      ["A", 58, 4, 7],
      ["V", 57, -7],
    ],
    ["P_total/V", [raya(50, 75, 2.5)], ["P", 50, 7], ["total", 56.5, 5.5, 7], ["V", 59, -7]],
    [
      "a/(f_θ̂^2(y))",
      [raya(50, 76, 2.5)],
      ["a", 60.5, 7],
      ["f", 50, -7],
      ["2", 56, -3.5, 7],
      ["ˆ", 55.6, -10, 7],
      ["θ", 55, -11.8, 7],
      ["(y)", 60.5, -7],
    ],
    // El extremo de la suma, que empieza encima de la raya, no es el exponente del quebrado.
    [
      "1/N2 ∑_(i=1)^N2 x",
      [raya(50, 59, 2.8)],
      ["1", 52, 8],
      ["N", 50, -7.5],
      ["2", 55, -9.2, 7],
      ["N", 60, 12.3, 7],
      ["2", 63.5, 11.3, 5],
      ["∑", 59, 9.2, 10, "x14"],
      ["i=1", 59, -12, 7],
      ["x", 74, 0],
    ],
    ["ln (n/(πe))", [raya(65, 75, 2.5)], ["ln", 50, 0], ["n", 67.5, 7], ["πe", 65, -7]],
    [
      "∑_(k=0)^(n/2) k",
      [raya(50, 55, 17)],
      ["n", 51, 18.5, 5],
      ["2", 51, 13, 5],
      ["∑", 50, 9, 10, "x14"],
      ["k=0", 47.25, -12, 7],
      ["k", 62, 0],
    ],
    ["(a sinh x)/b", [raya(50, 95, 2.5)], ["a sinh x", 52.5, 7], ["b", 70, -7]],
    [
      "(AB)̄/(CD)̄ = 2",
      [{ ...raya(50.4, 60.4, 15), cubre: true }, raya(50, 61, 2.5), { ...raya(50, 61, 0.5), cubre: true }],
      ["AB", 50.4, 6.8],
      ["CD", 50.5, -7.7],
      ["= 2", 64, 0],
    ],
    ["1/(∆t)̄", [raya(50, 60, 2.5), raya(50, 60, 0.5)], ["1", 52.5, 7], ["∆", 50, -8], ["t", 55, -8]],
    [
      "(2 x/y)/(√b)",
      [raya(60, 65, 14), raya(52, 67, 2.5), raya(62, 67, 0.5)],
      ["2", 53, 11.5],
      ["x", 60, 18.5],
      ["y", 60, 4.5],
      ["√", 57, -0.5, 10, "x10"],
      ["b", 62, -8],
    ],
    [
      "x = (−b ± √D)/(2a)",
      [raya(95, 100, 15.5), raya(68, 100, 2.5)],
      ["x =", 50, 0],
      ["−b ±", 68, 7],
      ["√", 90, 16, 10, "x10"],
      ["D", 95, 7],
      ["2a", 78, -7],
    ],
    // Con unicode-math, el signo de una raíz no dice lo que mide, y la raya del quebrado empieza casi donde la suya.
    ["x + √(a/b)", [raya(71, 76, 3.5), raya(70, 77, 11)], ["x + √", 45, 0], ["a", 71.5, 5, 7], ["b", 71.5, -3.5, 7]],
    ["× √, sen", [raya(65, 68, 7)], ["×", 50, 0], ["√", 60, 0], [",", 65, 0, 6], ["sen", 72, 0]],
    ["t^(1/4)", [raya(55, 58.5, 6.1)], ["t", 50, 0], ["1", 55, 7, 7], ["4", 55, 1.1, 7]],
    // Con letra de 14 puntos, los exponentes de un exponente miden 8.
    ["n^(1/4)", [raya(55, 59, 7.1)], ["n", 50, 0], ["1", 55, 8.3, 8], ["4", 55, 1.1, 8]],
    ["(t^4)/c", [raya(50, 58, 2.5)], ["t", 50, 6.5, 8], ["4", 54, 8.8, 8], ["c", 52, -5, 8]],
    ["n^(3/2)", [raya(55, 57.5, 5.4)], ["n", 50, 0], ["3", 55, 6.25, 5], ["2", 55, 1.4, 5]],
    [
      "a/(e^((1/2)))",
      [raya(52, 66, 20), raya(59, 62, 12)],
      ["a", 57, 23, 7],
      ["e", 52, 3, 7],
      ["(", 56, 17, 5, "x10"],
      ["1", 59, 13.5, 5],
      ["2", 59, 8, 5],
      [")", 62, 17, 5, "x10"],
    ],
    // En letra tan pequeña, un subíndice mide lo mismo, y está más cerca de la raya de fuera.
    [
      "(8/(b1+y))/(2a)",
      [raya(50, 62, 7), raya(49, 63, -1.5)],
      ["8", 54.5, 8.3, 6],
      ["b", 50, 1.9, 6],
      ["1", 53, 0, 6],
      ["+y", 56, 1.9, 6],
      ["2a", 52, -8, 8],
    ],
    // La raya de la «z» cae justo debajo del menos.
    ["−8 z̄ = 1", [{ ...raya(50, 55, -6), cubre: true }], ["−", 50, 0], ["8", 55, 0], ["z", 50, -13], ["= 1", 58, -13]],
    // En una página web va a la altura de una mayúscula.
    ["x̄ = 5", [{ ...raya(50, 55, 9), cubre: true }], ["x", 50, 0], ["= 5", 58, 0]],
    // En una tabla apretada, el numerador de una fila casi llega al renglón del denominador de la de encima.
    [
      "k/(s^2 + k^2)\n\ns/(s^2 + k^2)",
      [raya(50, 80, 12), raya(50, 80, -9.5)],
      ["k", 63, 14.5],
      ["s", 50, 0],
      ["2", 55, 3, 7],
      ["+", 61, 0],
      ["k", 69, 0],
      ["2", 74, 3, 7],
      ["s", 63, -5.4],
      ["s", 50, -19],
      ["2", 55, -16, 7],
      ["+", 61, -19],
      ["k", 69, -19],
      ["2", 74, -16, 7],
    ],
    [
      "1/(1 + √(1/x −1)^2)",
      [raya(50, 96, 9.5), raya(75, 93, 7), raya(75, 80, 2.5)],
      ["1", 70, 14],
      ["1 +", 50, 0],
      ["√", 70, 7, 10, "x18"],
      ["1", 76, 4, 7],
      ["x", 76, -3.4, 7],
      ["−1", 83, 0],
      ["2", 93, 6, 7],
    ],
    // El exponente y el numerador llegan en el mismo trozo.
    [
      "e^(−λ)(λ^k)/(k!)",
      [raya(69, 78, 2.5)],
      ["e", 50, 0],
      ["−", 55, 4, 8],
      ["λ λ", 60, 4, 8],
      ["k", 74, 7, 6],
      ["k!", 69.5, -4, 8],
    ],
    [
      "a^3 1/(e^(x/y) −1)",
      [raya(64, 85, 2.5), raya(68, 73, -3.1)],
      ["a", 50, 0],
      ["3", 55, 4, 8],
      ["1", 72, 4, 8],
      ["e", 64, -9, 8],
      ["x", 69, -2.3, 6],
      ["y", 69, -7.7, 6],
      ["−1", 75, -9, 8],
    ],
    // El límite del renglón de encima no es del numerador, ni el subíndice, de la suma que tiene debajo.
    [
      "= lim_(x→0) x y = (a−b+c)/d",
      [raya(62, 84, 2.5)],
      ["=", 54, 17],
      ["lim", 61, 17],
      ["x→0", 76, 15, 8],
      ["x", 92, 17],
      ["y =", 43, 0],
      ["a−b+c", 63, 4.5, 8],
      ["d", 71, -4, 8],
    ],
    [
      "V_(m,n) y x = (∑ a)/N",
      [raya(70, 90, 2.5)],
      ["V", 60, 17],
      ["m", 65, 15, 8],
      [",n", 69, 15, 8],
      ["y", 84, 17],
      ["x =", 50, 0],
      ["∑", 70, 11.5, 10, "x10"],
      ["a", 83, 4.5, 8],
      ["N", 78, -4, 8],
    ],
    [
      "y = g/(2v0cos)\n\nx = (2πr)/t",
      [raya(55, 80, 20.7), raya(54, 74, 2.5)],
      ["y =", 38, 18],
      ["g", 65, 22.9, 8],
      ["2v", 56, 13.5, 8],
      ["0", 64, 10.8, 6],
      ["cos", 67.5, 13.5, 8],
      ["x =", 37, 0],
      ["2π", 57, 4.5, 8],
      ["r", 66, 4.5, 8],
      ["t", 62, -4, 8],
    ],
    ["x^((1−n)/n)", [raya(55, 62.5, 4.3)], ["x", 50, 0], ["1−n", 55, 6.2, 5], ["n", 57.5, 1.2, 5]],
    ["x̄ − y", [raya(50, 55, 5.7)], ["x", 50, 0], ["− y", 57, 0]],
    // Dos renglones de una celda: la raya de la media de debajo no divide a la de encima.
    ["x̄ · z̄", [raya(50, 55, 18.4), raya(50, 55, 5.9)], ["x", 50, 12.5], ["·", 57, 12.5], ["z", 50, 0]],
    // Ni la de un conjugado a lo que se iguala en el renglón de encima.
    ["= a + b = (c + d)̄", [raya(64, 89, 7.9)], ["=", 54, 14], ["a + b", 64, 14], ["=", 54, 0], ["c + d", 64, 0]],
    // Ni la de lo subrayado en una frase lo divide entre lo que tiene debajo.
    ["a x + y b c d", [raya(65, 90, 9.3)], ["a", 55, 12.5], ["x + y", 65, 12.5], ["b", 93, 12.5], ["c d", 70, 0]],
    // Ni la de un nombre, con un espacio de máquina de escribir detrás.
    ["x2 a2 y2 b2", [raya(50, 60, 9.3)], ["x2", 50, 11.1], ["a2", 66, 11.1], ["y2", 50, 0], ["b2", 66, 0]],
    // Ni la parte por su relación, aunque la cubra.
    ["a < b c < b\u0304", [raya(70, 75, 7.9)], ["a < b", 50, 12.5], ["c <", 50, 0], ["b", 70, 0]],
    ["k = X̄/p", [raya(50, 55, 14.9), raya(50, 55, 2.5)], ["k =", 33, 0], ["X", 50, 7.2], ["p", 50, -6.8]],
    ["nx̄ = 2", [raya(55, 60, 5.7)], ["nx", 50, 0], ["= 2", 63, 0]],
    ["su media es x̄", [], ["su media es ¯", 50, 0], ["x", 110.5, 0]],
    [
      "(q̃−p)/(e−r)",
      [raya(55, 70, 2.5)],
      ["˜", 55.3, 5.5],
      ["q", 55, 5.5],
      ["−p", 60, 5.5],
      ["e", 55, -5.5],
      ["−r", 60, -5.5],
    ],
    [
      "z/(d_E^3)\n\ny/(d_E^3)",
      [raya(50, 70, 23.3), raya(58, 75, 0)],
      ["z", 57, 27.5],
      ["d", 52, 13.4],
      ["E", 57, 11.9, 7],
      ["3", 63, 17.7, 7],
      ["y", 64, 4.2],
      ["d", 59, -9.9],
      ["E", 64, -11.4, 7],
      ["3", 69, -5.6, 7],
    ],
    [
      "∛2 + √x",
      [raya(56, 61, 8), raya(79, 84, 8)],
      ["3", 52, 4.5, 5],
      ["√", 50, 7, 10, "x10"],
      ["2 +", 56, 0],
      ["√", 74, 7, 10, "x10"],
      ["x", 79, 0],
    ],
    // En la letra más pequeña, un exponente y un subíndice miden lo mismo que aquello de lo que cuelgan.
    ["(s1^2)/n", [raya(50, 56, 2.5)], ["s", 50, 6.5, 6], ["2", 53, 8.6, 6], ["1", 53, 3.6, 6], ["n", 51.5, -2.1, 6]],
    // La raíz de la fila de debajo de una matriz puede ser tan larga como el quebrado, y casi tocarlo.
    [
      "1/2 √3",
      [raya(50, 55, 2.5), raya(50, 55, -8.5)],
      ["1", 50, 7],
      ["2", 50, -7.5],
      ["√", 45, -9.5, 10, "x10"],
      ["3", 50, -17],
    ],
    ["∛2", [raya(55, 58, 5.6)], ["3", 52, 2.8, 5], ["√", 52, 5.6, 6, "x6"], ["2", 55, 0, 6]],
    // En una tabla apretada, el exponente de una fila queda justo debajo de la raíz de la de encima.
    // La raya que toca a la de la raíz es la del numerador.
    [
      "(1/2)/(√x)",
      [raya(55, 59, 19), raya(54.5, 60, 8), raya(50, 61, 10)],
      ["1", 55, 20.5, 7],
      ["2", 55, 12.5, 7],
      ["√x", 50, 0],
    ],
    // Un índice más ancho que el signo empieza antes que él.
    [
      "x ^(n+2)√3",
      [raya(70, 75, 8)],
      ["x", 50, 0],
      ["n", 61, 4, 5],
      ["+", 63.5, 4, 5],
      ["2", 66, 4, 5],
      ["√", 65, 7, 10, "x10"],
      ["3", 70, 0],
    ],
    ["√x e^a", [raya(55, 60, 8)], ["√", 50, 7, 10, "x10"], ["x", 55, 0], ["e", 46, -10.5], ["a", 51, -6.5, 7]],
    // En una tabla apretada, el numerador de una fila llega a la altura del denominador de la de encima.
    [
      "abc/n s/t",
      [raya(50, 62, 2.7), raya(53, 59.5, -11)],
      ["abc", 50, 6.5, 8],
      ["n", 54, -3.8, 8],
      ["s", 54.2, -7.6, 8],
      ["t", 54.2, -17.5, 8],
    ],
    // El quebrado de un renglón empieza donde la raíz del de debajo.
    [
      "a/b\n\n= √(c+d)",
      [raya(70, 75, 2.5), raya(70, 85, -21)],
      ["a", 70, 7],
      ["b", 70, -7],
      ["=", 55, -30],
      ["√", 65, -22, 10, "x10"],
      ["c+d", 70, -30],
    ],
    ["√(6) + 1", [raya(55, 60, 8)], ["√", 50, 7, 10, "x10"], ["(", 55, 0], ["6) + 1", 60, 0]],
    // La de «newtx» son trozos que cuelgan de su sitio, cada uno más bajo que una letra.
    ["√(a/b)", [raya(60, 70, 12), raya(61, 69, 2.5)], ...raizATrozos, ["a", 62.5, 4.5], ["b", 62.5, -7]],
    // En una página web, el signo de la raíz va más alto que su renglón.
    [
      "√(1/N (x)^2)",
      [raya(60, 92, 13), raya(62, 68, 3)],
      ["√", 55, 1.5],
      ["1", 63, 5.2, 7],
      ["N", 63, -4.5, 7],
      ["(x)", 71, 0],
      ["2", 86, 3.6, 7],
    ],
    ["√(x + 1) − 2", [raya(55, 80, 9)], ["√", 50, 8, 10, "x10"], ["x +", 55, 0], ["1 − 2", 75, 0]],
    [
      "√((a + b)/2)",
      [raya(55.6, 79.4, 2.5), raya(55, 80, 17)],
      ["√", 50, 17, 10, "x28"],
      ["a + b", 55.6, 7],
      ["2", 65, -7],
    ],
    [
      "√(9/x + 1)",
      [raya(55, 80, 18), raya(56, 61, 2.5)],
      ["√", 50, 18, 10, "x28"],
      ["9", 56, 7],
      ["x", 56, -7],
      ["+ 1", 64, 0],
    ],
    [
      "1/(√(1 − x^2))",
      [raya(50, 85, 2.5), raya(55, 85, 0.5)],
      ["1", 65, 7],
      ["√", 50, 0, 10, "x10"],
      ["1 − x", 55, -8],
      ["2", 81, -4.5, 7],
    ],
    [
      "1/(|x|√(x^2 − 1))",
      [raya(50, 95, 4), raya(69, 95, 1)],
      ["1", 70, 8],
      ["|x|√x", 50, -8.5],
      ["2", 75, -7, 7],
      ["− 1", 81, -8.5],
    ],
    [
      "√(a/b)",
      [raya(60, 73, 14), raya(61.5, 70, 2.5)],
      ["√", 55, 14, 10, "x10"],
      ["√", 55, 7, 10, "x10"],
      ["√", 55, 0, 10, "x10"],
      ["a", 62, 6],
      ["b", 62, -8],
    ],
    [
      "V = (a/b)′ + c",
      [raya(50, 60, 2.5)],
      ["V =", 20, 0],
      ["(", 45, 15, 10, "x25"],
      ["a", 52, 7],
      ["b", 52, -7],
      [")", 60, 15, 10, "x25"],
      ["′", 65, 12, 7],
      ["+ c", 74, 0],
    ],
    [
      "D = 1/(∑_i^S p)",
      [raya(70, 95, 2.5)],
      ["D =", 50, 0],
      ["1", 80, 7],
      ["∑", 70, -1.2, 10, "x10"],
      ["S", 75, -3.6, 7],
      ["i", 75, -11.6, 7],
      ["p", 90, -8.7],
    ],
    // Los límites de una barra delgada caen donde iría el exponente del quebrado.
    [
      "1/2|_0^1",
      [raya(50, 56, 2.5)],
      ["1", 50.5, 7],
      ["2", 50.5, -7],
      ["|", 56, 14, 10, "x24"],
      ["0", 58.3, -10, 7],
      ["1", 58.3, 11.5, 7],
    ],
    [
      "κ =|T/s|",
      [raya(69, 74, 2.5)],
      ["κ =", 50, 0],
      ["|", 64, 12, 10, "x19"],
      ["T", 69, 7],
      ["s", 69, -7],
      ["|", 74, 12, 10, "x19"],
    ],
    [
      "(a | 1; b | 2)",
      [2, -12].map((y) => ({ x: 64, fin: 64, abajo: y, arriba: y + 14 })),
      ["(", 50, 14, 10, "x24"],
      ["a", 55, 7],
      ["1", 68, 7],
      ["b", 55, -7],
      ["2", 68, -7],
      [")", 73, 14, 10, "x24"],
    ],
    [
      "(1/2 1/3; 1/4 1/5)",
      [50, 80].flatMap((x) => [raya(x + 5, x + 8.5, 9.5), raya(x + 5, x + 8.5, -4.5)]),
      ["(", 50, 16, 10, "x28"],
      ...[55, 85].flatMap((x, i): Trozo[] => [
        [`${i + 1 + 1}`, x, 4, 7],
        ["1", x, 11, 7],
        ["1", x, -3, 7],
        [`${i + 4}`, x, -10, 7],
      ]),
      [")", 93, 16, 10, "x28"],
    ],
    [
      "∫̅_a f = ∫̲_a f ∫̅_a f",
      [raya(50, 60, 16), raya(80, 90, -12), raya(110, 120, 16)],
      ...[50, 80, 110].flatMap((x): Trozo[] => [
        ["∫", x, 14, 10, "x24"],
        ["a", x + 5.5, -9, 7],
        ["f", x + 12, 0],
      ]),
      ["=", 70, 0],
    ],
    // La del conjugado de algo alto cubre todo lo que lleva debajo.
    ["(∫_a f)\u0304", [raya(50, 67, 16)], ["∫", 50, 14, 10, "x24"], ["a", 55.5, -9, 7], ["f", 62, 0]],
    [
      "(a/b)\u0304^(−1) = a\u0304/b\u0304",
      [raya(49, 56, 15), raya(50, 55, 2.5), raya(80, 85, 13), raya(80, 85, 2.5), raya(80, 85, -1)],
      ["a", 50, 7],
      ["b", 50, -7],
      ["−1", 56.5, 12, 7],
      ["=", 68, 0],
      ["a", 80, 7],
      ["b", 80, -7],
    ],
    [
      "((1/z))\u0304^(−1)",
      [raya(50, 66, 19), raya(55.5, 60.5, 2.5)],
      ["(", 50, 17, 10, "x29"],
      ["1", 55.5, 7],
      ["z", 55.5, -7],
      [")", 61, 17, 10, "x29"],
      ["−", 66.5, 15.5, 7],
      ["1", 70, 15.5, 7],
    ],
    // La de un quebrado de otros no cubre lo que divide, aunque no se sepa qué es.
    [
      "1/2 i\n\n1000/3",
      [
        { ...raya(50, 72, 1.5), sigue: [51, -7] },
        { ...raya(51, 56, 18.5), sigue: [51, 9] },
        { ...raya(51, 71, -11.5), sigue: [58, -21] },
      ],
      ["1", 51, 23],
      ["2", 51, 9],
      ["i", 68, 8.5, 7],
      ["1000", 51, -7],
      ["3", 58, -21],
    ],
    ["f(1/z\u0304)", [raya(65, 70, 6)], ["f(1", 45, 0], ["/z", 60, 0], [")", 70, 0]],
    ["0,3̅ y (AB)̄", [raya(60, 65, 8), raya(75, 85, 8)], ["0,", 50, 0], ["3", 60, 0], ["y", 68, 0], ["AB", 75, 0]],
    // La de una palabra que se subraya toca casi el renglón de debajo.
    [
      "Nota: sea A − B − C",
      [{ ...raya(50, 75, 8.3), hueco: -25, sigue: [80, 12] }],
      ["Nota: sea", 50, 12],
      ["A − B", 50, 0],
      ["− C", 80, 0],
    ],
    ["Pista: A − B", [raya(50, 80, 8)], ["Pista:", 50, 10], ["A − B", 50, 0]],
    // El techo de un árbol sintáctico.
    ["the cat", [raya(50, 85, 8)], ["the cat", 50, 0]],
    ["U ⊆ (Aisl(U))̄", [raya(75, 110, 8)], ["U ⊆", 50, 0], ["Aisl(U)", 75, 0]],
    ["A P(Ā)", [{ ...raya(60, 65, 8), cubre: true }], ["A", 60, 14], ["P(", 50, 0], ["A", 60, 0], [")", 65, 0]],
    // En newtx, el exponente sube más la raya.
    ["(v^2)̄ = 3", [{ ...raya(50, 58.5, 9.8), cubre: true }], ["v", 50, 0], ["2", 55, 3, 7], ["= 3", 62, 0]],
    [
      "(x^2)̄ − x̄^2",
      [raya(50, 58.5, 8.5), raya(75, 80, 6)],
      ["x", 50, 0],
      ["2", 55, 3, 7],
      ["−", 65, 0],
      ["x", 75, 0],
      ["2", 80, 3.6, 7],
    ],
    [
      "((K; k)(N; n))/2",
      [raya(50, 84, 2.5)],
      ["(", 50, 8],
      ["K", 55, 11.5, 5],
      ["k", 55, 5.5, 5],
      [")(", 60, 8],
      ["N", 70.5, 11.5, 5],
      ["n", 70.5, 5.5, 5],
      [")", 75, 8],
      ["2", 64.5, -7],
    ],
    [
      "((A+B)\u0304 + C\u0304)\u0304",
      [raya(50, 65, 8), raya(75, 80, 8), raya(50, 80, 11)],
      ["A+B", 50, 0],
      ["+", 67.5, 0],
      ["C", 75, 0],
    ],
    ["lím_((x,y)→a) f", [], ["l´", 70, 0], ["ım", 73, 0], ["(x,y)→a", 62, -8, 7], ["f", 90, 0]],
    ["(|x| − cota)/S", [raya(50, 105, -4.5)], ["|x| − cota", 50, 0], ["S", 75, -14]],
    [
      "((x − μ)^2)/(σ^2)",
      [raya(50, 90, 2.5)],
      ["(", 50, 8, 12],
      ["x − μ", 56, 8, 10],
      [")", 80, 8, 12],
      ["2", 86, 14, 6],
      ["σ", 66, -10.4, 10],
      ["2", 71, -5, 6],
    ],
    // La prima del renglón de debajo, muy junto, queda a la altura de un subíndice del denominador.
    [
      "x = a/(vt) y = u′",
      [raya(70, 85, 2.5)],
      ["x =", 50, 0],
      ["a", 75, 7],
      ["vt", 72, -6.8],
      ["y =", 50, -16.5],
      ["u", 72, -16.5],
      ["′", 77, -11.7, 6.7],
    ],
    ["(1/2)^9 + 1", [raya(50, 55, 2.5)], ["1", 50, 7], ["2", 50, -7], ["9", 56, 11, 7], ["+ 1", 64, 0]],
    [
      "2 = ____/12 = 10/____",
      [raya(65, 75, 2.5), raya(90, 100, 2.5)],
      ["2 =", 47, 0],
      ["12", 65, -7],
      ["=", 80, 0],
      ["10", 90, 7],
    ],
    [
      "(a + b)_n = 1",
      [raya(55, 65, -5), raya(75, 85, -5)],
      ["a", 50, 0],
      ["+", 57.5, 0],
      ["b", 80, 0],
      ["︸", 50, -5],
      ["︷︷", 65, -5],
      ["︸", 85, -5],
      ["n", 58, -14, 7],
      ["= 1", 95, 0],
    ],
    ["arctan (x/a)", [raya(85, 90, 2.5)], ["arctan", 50, 0], ["x", 85, 7], ["a", 85, -7]],
    [
      "J = |a/b c/d; e/f g/h| + 1",
      [67, 83].flatMap((x) => [raya(x, x + 3.5, 8.6), raya(x, x + 3.5, -4)]),
      ["J =", 45, 0],
      ["|", 62, 15, 10, "x25"],
      ...["ab", "cd"].flatMap(([a, b], i): Trozo[] => [
        [a!, 67 + 16 * i, 10.5, 7],
        [b!, 67 + 16 * i, 2.9, 7],
      ]),
      ...["ef", "gh"].flatMap(([a, b], i): Trozo[] => [
        [a!, 67 + 16 * i, -2.1, 7],
        [b!, 67 + 16 * i, -9.7, 7],
      ]),
      ["|", 90, 15, 10, "x25"],
      ["+ 1", 97, 0],
    ],
    ["log_2(8/2)", [raya(75, 80, 2.5)], ["log", 50, 0], ["2  2", 66, -3, 7], ["8", 75, 5.5, 7]],
    ["= (a+b)/(c+d)", [raya(58, 83, 2.5)], ["=", 50, 0], ["a+b", 63, 7], ["c+d", 63, -7]],
    ["P = W/t", [raya(70, 73.5, 2.5)], ["P =", 50, 0], ["W", 70, 5.5, 7], ["t", 70, -6.3, 7]],
    ["1/2 mv", [raya(50, 55, 2.5)], ["1", 50, 7], ["2", 50, -7], ["mv", 55.5, 0]],
    ["1/2 ∂Q", [raya(50, 55, 2.5)], ["1", 50, 7], ["2", 50, -7], ["∂Q", 55.5, 0]],
    ["‖1/2‖", [raya(55, 60, 2.5)], ["‖", 50, 0], ["1", 55, 7], ["2", 55, -7], ["‖", 60.5, 0]],
    ["v = espacio/tiempo", [raya(70, 105, 2.5)], ["v =", 50, 0], ["espacio", 70, 7], ["tiempo", 72.5, -7]],
    ["Nota 7,5", [raya(50, 70, 2.5), raya(50, 70, 16)], ["Nota", 50, 6], ["7,5", 52, -7]],
    [
      "a/b / (c/d)",
      [raya(50, 55, 2.5), raya(70, 75, 2.5)],
      ["a", 50, 7],
      ["b", 50, -7],
      ["/", 61, 0],
      ["c", 70, 7],
      ["d", 70, -7],
    ],
    ["Tema uno", [raya(50, 70, 2.5)], ["Tema", 50, 4], ["uno", 52.5, -8]],
    // El borde de un recuadro con su rótulo, debajo de una frase que llega más allá.
    [
      "el valor de fin Así: x := b(cd)",
      [raya(50, 105, 2.5)],
      ["el valor de", 50, 10],
      ["fin", 109, 10],
      ["Así:", 108, 0],
      ["x := b(cd)", 52.5, -8],
    ],
    // Una página web pinta la raya de una fila celda a celda: «Reacciona» no se divide entre «Equilibrio».
    [
      "x = 1 y = 2\n\nx = 3 y = 4",
      [raya(50, 76.5, 9), raya(76.5, 103, 9)],
      ["x = 1", 50, 14],
      ["y = 2", 78, 14],
      ["x = 3", 50, 0],
      ["y = 4", 78, 0],
    ],
    // Y la de una suma, tan larga como sus números; el rótulo de lo subrayado va en letra menor.
    ["3456 + 789\n\n4245", [raya(45, 75, 9.5)], ["3456", 55, 28], ["+", 45, 14], ["789", 60, 14], ["4245", 55, 0]],
    ["El niño\n\nSujeto", [raya(50, 85, 11)], ["El niño", 50, 14], ["Sujeto", 57, 3, 7]],
    // Un quebrado dentro de un extremo.
    [
      "∫_(ln (1/2))^2 x",
      [raya(64, 68, -7)],
      ["∫", 50, 13, 10, "x22"],
      ["2", 60, 10.7, 7],
      ["ln", 55, -9, 7],
      ["1", 64.5, -6, 5],
      ["2", 64.5, -12, 5],
      ["x", 72, 0],
    ],
    // Y encima de la raíz que integra, que cuelga de su sitio.
    [
      "L = ∫_0^(3/2) √x",
      [raya(73.2, 76.6, 12.8), raya(90, 97, 9.9)],
      ["L =", 42, 0],
      ["∫", 62, 13.5, 10, "x22"],
      ["3", 73.2, 13.7, 5],
      ["2", 73.2, 8.7, 5],
      ["0", 68, -9, 7],
      ["√", 85, 9.7, 10, "x12"],
      ["x", 90, 0],
    ],
  ];
  // Takes the lines apart from the pieces before spreading the rest. Their order within a case is
  // free of the order of the pieces: several cases list the outer fraction first and others the
  // inner one.
  for (const [leido, rayas, ...trozos] of casos) {
    // Goes to paginaPdfAMarkdown directly because «leer» has no way to receive lines. The Map is
    // new for each case, so nothing put in it while reading one page can reach the next.
    expect(paginaPdfAMarkdown(situar(trozos, rayas), new Map(), null).markdown).toBe(leido);
  }
});

/**
 * The optional fourth argument is a position, and in the cases below it matches, exactly or within
 * half a point, the piece painted under the line: [50, −6.8] is where «s + w» begins. When it is
 * left out, the spread adds nothing and the field is absent instead of undefined.
 */
const raya = (x: number, fin: number, y: number, sigue?: readonly [number, number]): Raya => ({
  x,
  fin,
  abajo: y,
  arriba: y,
  ...(sigue && { sigue }),
});

// Closeness is misleading in these pages. In the first case the denominator of one fraction is at
// −6.8 and the numerator of the next at −12, barely five points apart and in the same columns, so
// the order of painting has to decide what position cannot.
test("en una tabla apretada, cada quebrado, raíz o suma lleva lo que se pintó con él, y no lo de otra fila que le cae al lado", () => {
  // The order of the pieces is part of each case and must not be rearranged. In «κ_u^((n−1)/2) b»
  // the line is at 8 and points to the 2 at 3.8. The u is painted after it, lower and slightly to
  // the left, and has to remain the subscript of κ instead of joining what is divided.
  const casos: readonly (readonly [string, readonly Raya[], ...Trozo[]])[] = [
    [
      "w/(s + w) s/(s + w)",
      [raya(50, 75, 2.5, [50, -6.8]), raya(50, 75, -16.2, [50, -25.5])],
      ["w", 60, 6.7],
      ["s + w", 50, -6.8],
      ["s", 60, -12],
      ["s + w", 50, -25.5],
    ],
    // El subíndice de un paréntesis cuelga tanto como lo que encierra.
    [
      "1/(− (V; p)_T) (V; T)_p",
      [raya(351, 392, 566.7, [351, 553.8])],
      ["1", 369, 570.9],
      ["−", 351, 553.8],
      ["(", 360.6, 565.3, 10, "x18"],
      ["V", 369, 557.8, 7],
      ["p", 369, 550.4, 7],
      [")", 381, 565.3, 10, "x18"],
      ["T", 386, 546.9, 7],
      ["(", 395, 578.2, 10, "x24"],
      ["V", 408, 570.9],
      ["T", 408, 557.4],
      [")", 421, 578.2, 10, "x24"],
      ["p", 426, 554.2, 7],
    ],
    // El subíndice se pinta detrás del exponente, y no es lo que éste divide.
    [
      "κ_u^((n−1)/2) b",
      [raya(56.5, 66.5, 8, [60, 3.8])],
      ["κ", 50, 0],
      ["n−1", 57, 10.2, 6],
      ["2", 60, 3.8, 6],
      ["u", 55.5, -1.4, 8],
      ["b", 72, 0],
    ],
    [
      "√(1 − x) u′",
      [raya(55, 80, 8, [55, 0])],
      ["√", 50, 7, 10, "x10"],
      ["1 − x", 55, 0],
      ["u", 63, -11],
      ["′", 68, -6.5, 7],
    ],
    [
      "∑_(i=1) a ∑b",
      [],
      ["∑", 50, 9.5, 10, "x14"],
      ["i=1", 50, -10, 7],
      ["a", 62, 0],
      ["∑", 50, -12, 10, "x10"],
      ["b", 56, -19.5],
    ],
    [
      "∑_(i=1) a (b)^n",
      [],
      ["∑", 50, 9.5, 10, "x14"],
      ["i=1", 50, -10, 7],
      ["a", 62, 0],
      ["(", 35, -11, 10, "x24"],
      ["b", 40, -25],
      [")", 45, -11, 10, "x24"],
      ["n", 50.5, -18, 7],
    ],
  ];
  // The lines may be an empty array: the two cases with a sum have none, and there the order of
  // painting and the heights are all there is to go by.
  for (const [leido, rayas, ...trozos] of casos) {
    // The same call as in the test above, with the lines passed through situar. The result is kept
    // apart because its white space is changed before comparing it.
    const { markdown } = paginaPdfAMarkdown(situar(trozos, rayas), new Map(), null);
    // Runs of spaces and line breaks become one space. What is checked is that each fraction, root
    // or sum keeps its own pieces; whether the next row starts a new paragraph is left open.
    expect(markdown.replace(/\s+/g, " ")).toBe(leido);
  }
});

// Unlike in the previous test, where one line of text ends and the next begins is part of the
// expected result here. An exponent or a sum that reaches up into the line above has to stay in
// its own.
test("en un texto con muchas fórmulas, lo de un renglón llega a tocar las del siguiente, y cada una lleva sólo lo suyo", () => {
  // A « / » with spaces separates lines of text and a «/» without them is a fraction. In the first
  // case «295» is at −3.8 and fills 50 to 62, exactly the width of its line, while the ∑ of the
  // next line hangs from −6 to −16 just below it. It has to go with the b at −13.5 and not into
  // the denominator.
  const casos: readonly (readonly [string, readonly Raya[], ...Trozo[]])[] = [
    [
      "a/295 es / ∑ b",
      [raya(50, 62, 2.5, [50, -3.8])],
      ["a", 54, 5, 8],
      ["295", 50, -3.8, 8],
      ["es", 66, 0],
      ["∑", 51, -6, 10, "x10"],
      ["b", 58, -13.5],
    ],
    [
      "y ∫_0^2 p / a/b v",
      [raya(50, 56, -14, [51, -20.5])],
      ["y", 42, 0],
      ["∫", 50, 8, 10, "x11"],
      ["2", 54.5, 4.5, 7],
      ["0", 53, -3.6, 7],
      ["p", 62, 0],
      ["a", 51, -12.5, 7],
      ["b", 51, -20.5, 7],
      ["v", 59, -16.5],
    ],
    [
      "χ_β†(p) / = ∫ 3",
      [],
      ["χ", 50, 0],
      ["†", 55, 4.5, 7],
      ["β", 55, -4.7, 7],
      ["(p)", 60, 0],
      ["=", 46, -16],
      ["∫", 57, -8.5, 10, "x11"],
      ["3", 65, -16],
    ],
    [
      "k (a/b − 5) / es 10°a",
      [raya(60, 65, 2.5, [60, -3.8])],
      ["k", 45, 0],
      ["(", 55, 9, 10, "x18"],
      ["a", 60.5, 5, 7],
      ["b", 60.5, -3.8, 7],
      ["− 5", 67, 0],
      [")", 82, 9, 10, "x18"],
      ["es 10", 50, -13.5],
      ["◦", 75, -9.5, 7],
      ["a", 80, -13.5],
    ],
    [
      "es lím_(x→a) v / todo ℝ^m si",
      [],
      ["es lím", 50, 0],
      ["x", 80, -1.5, 7],
      ["→", 83.5, -1.5, 7],
      ["a", 87, -1.5, 7],
      ["v", 93, 0],
      ["todo ℝ", 50, -12],
      ["m", 82, -8.4, 7],
      ["si", 88, -12],
    ],
    [
      "C_ij^A es / a = 1",
      [],
      ["C", 50, 0],
      ["A", 55, 4.5, 7],
      ["ij", 55, -3.2, 7],
      ["es", 65, 0],
      ["a", 46, -12],
      ["=", 56, -12],
      ["1", 66, -12],
    ],
    // Lo que cierra detrás de un quebrado muy pequeño no es de él, aunque esté a su altura.
    [
      "P[Z ≤ z_(1−α/2)] = 1",
      [raya(75.4, 79.7, 0.1, [76, -5.2])],
      ["P[Z ≤ z", 22, 0, 12],
      ["1−", 66, -2.2, 8.8],
      ["α", 75.6, 1.3, 6.6],
      ["2", 75.8, -5.2, 6.6],
      ["]", 81, 0, 12],
      ["= 1", 89, 0, 12],
    ],
    // La de arriba de un recuadro no divide nada.
    [
      "x ∈ B / a = b",
      [raya(50, 78, -6), raya(50, 78, -32), ...[50, 78].map((x) => ({ x, fin: x, abajo: -32, arriba: -6 }))],
      ["x ∈ B", 51, 0],
      ["a = b", 51.5, -17],
    ],
    // En el quebrado de un quebrado, los subíndices son tan grandes como sus letras.
    [
      "z = F/(G_dm/R P)",
      [raya(70, 88, 2.5, [70, -2.2]), raya(70, 79, -4.8, [73, -9.9])],
      ["z =", 50, 0],
      ["F", 77, 4.5, 8],
      ["G", 70, -2.2, 6],
      ["dm", 73, -4.3, 6],
      ["R", 73, -9.9, 6],
      ["P", 83, -6.8, 8],
    ],
    // El exponente que va delante de un quebrado puede venir con lo que se divide.
    [
      "la e^x dy/dx se",
      [raya(75, 81.2, 2.2, [75, -3])],
      ["la e", 50, 0, 9],
      ["x dy", 68, 3.8, 6],
      ["dx", 75, -3, 6],
      ["se", 87, 0, 9],
    ],
  ];
  // Cases without painted lines pass an empty array, as «C_ij^A es / a = 1» does. There the
  // subscripts at −3.2 are between a line at 0 and another at −12.
  for (const [leido, rayas, ...trozos] of casos) {
    // Joins the lines of situar without making markdown, so the separator shows each boundary. The
    // markdown could hide it, since it may write two lines as one paragraph.
    expect(
      situar(trozos, rayas)
        .map(({ texto }) => texto)
        .join(" / "),
    ).toBe(leido);
  }
});

// The rows of a matrix are on baselines of their own, above and below that of the formula. They
// have to come back to a single line, with a semicolon between rows, instead of becoming two lines
// with the formula cut in the middle.
test("las filas de una matriz, de un determinante o de un sistema quedan en su renglón de la fórmula", () => {
  // A block of two rows by two columns, at 7 and −7 and with 15 points from one column to the
  // other. A digit takes 5, so the gap within a row is 10. The whole block is 20 wide, and what
  // closes it is expected from x + 20 on.
  const filas = (x: number): Trozo[] => [
    ["1", x, 7],
    ["2", x + 15, 7],
    ["3", x, -7],
    ["4", x + 15, -7],
  ];
  // «A =» ends at 65, the parenthesis takes 68 to 73 and, with «x24», goes from 14 down to −10, so
  // it embraces both rows. Cells are separated by a space when they are simple and by a comma when
  // one of them contains spaces or a sign, as in «(cos t, −sin t; …)». Side by side relations also
  // get a semicolon, but a wide gap is not enough: «Nuevo» and «Proyecto > Java», twenty points
  // apart, are joined by a plain space.
  const casos: readonly (readonly [string, ...Trozo[]])[] = [
    [
      "(cos t, −sin t; sin t, cos t)",
      ["(", 50, 14, 10, "x24"],
      ["cos t", 55, 7],
      ["−sin t", 90, 7],
      ["sin t", 55, -7],
      ["cos t", 90, -7],
      [")", 121, 14, 10, "x24"],
    ],
    [
      "(v_inicial; a b + c d)",
      ["(", 50, 14, 10, "x24"],
      ["v", 55, 7],
      ["inicial", 60, 5, 7],
      ["a b", 55, -7],
      ["+ c d", 76, -7],
      [")", 121, 14, 10, "x24"],
    ],
    [
      "(a, −b; −b, a + diag(c))",
      ["(", 50, 14, 10, "x24"],
      ["a", 70, 7],
      ["−b", 110, 7],
      ["−b", 67, -7],
      ["a + diag(c)", 90, -7],
      [")", 148, 14, 10, "x24"],
    ],
    ["A = (1 2; 3 4).", ["A =", 50, 0], ["(", 68, 14, 10, "x24"], ...filas(73), [")", 93, 14, 10, "x24"], [".", 98, 0]],
    [
      "det A = |1 2; 3 4| = −2",
      ["det A =", 50, 0],
      ["|", 87, 14, 10, "x24"],
      ...filas(90),
      ["|", 110, 14, 10, "x24"],
      ["= −2", 117, 0],
    ],
    [
      "(1 2 | 5; 3 4 | 6) = |1 2; 3 4|",
      ["(", 50, 14, 10, "x24"],
      ...filas(55),
      ["|", 77, 14, 10, "x24"],
      ["5", 84, 7],
      ["6", 84, -7],
      [")", 89, 14, 10, "x24"],
      ["=", 97, 0],
      ["|", 105, 14, 10, "x24"],
      ...filas(110),
      ["|", 130, 14, 10, "x24"],
    ],
    [
      "(1 2 | 3; 4 5 | 6; 7 8 | 9)",
      ["(", 50, 22, 10, "x40"],
      ...[13, 0, -13].flatMap((y, i): Trozo[] => [
        [String(3 * i + 1), 55, y],
        [String(3 * i + 2), 70, y],
        [String(3 * i + 3), 90, y],
      ]),
      ["|", 80, 22, 10, "x40"],
      [")", 95, 22, 10, "x40"],
    ],
    [
      "(1 …; … 2)",
      ["(", 50, 14, 10, "x24"],
      ["1", 60, 7],
      [". . .", 75, 7],
      [". . .", 55, -7],
      ["2", 85, -7],
      [")", 102, 14, 10, "x24"],
    ],
    // Con letra grande, dos puntos de la diagonal llegan juntos.
    [
      "(1 0; ⋱; 0 1)",
      ["(", 50, 20, 12, "x40"],
      ["1", 56, 13, 12],
      ["0", 80, 13, 12],
      [".", 66, 4, 12],
      [". .", 70, 1, 12],
      ["0", 56, -13, 12],
      ["1", 80, -13, 12],
      [")", 87, 20, 12, "x40"],
    ],
    [
      "(x |a; b)",
      ["(", 50, 14, 10, "x24"],
      ["x", 55, 0],
      ["|", 62, 14, 10, "x24"],
      ["a", 67, 7],
      ["b", 67, -7],
      [")", 72, 14, 10, "x24"],
    ],
    // La barra de la primera no abre un determinante que cierre la otra.
    [
      "x|_0^n − y|_0^n",
      ["x", 50, 0],
      ["|", 55, 9.9, 10, "x13"],
      ["n", 60, 6, 7],
      ["0", 60, -5, 7],
      ["− y", 70, 0],
      ["|", 85, 9.9, 10, "x13"],
      ["n", 90, 6, 7],
      ["0", 90, -5, 7],
    ],
    ["(n; k) = 1", ["(", 50, 14, 10, "x24"], ["n", 55, 7], ["k", 55, -7], [")", 60, 14, 10, "x24"], ["= 1", 68, 0]],
    [
      "Da (n; k).",
      ["Da", 30, 0],
      ["(", 50, 11, 10, "x18"],
      ["n", 55, 5.8],
      ["k", 55, -3.1],
      [")", 60, 11, 10, "x18"],
      [".", 65, 0],
    ],
    ["[a1; b1; z]", ["[", 50, 14, 10, "x24"], ["a1", 55, 7], ["b1", 55, -7], ["; z", 67, 0], ["]", 84, 14, 10, "x24"]],
    // Con «unicode-math», los paréntesis de «\\choose» no llegan arriba del todo.
    ["(n; k)", ["(", 50, 10, 10, "x14"], ["n", 56.2, 7], ["k", 56.2, -7], [")", 62.4, 10, 10, "x14"]],
    ["(1/2)", ["(", 50, 0], ["1", 56.2, 7], ["2", 56.2, -7], [")", 62.4, 0]],
    ["{x + y = 2; x − y = 0}", ["{", 50, 14, 10, "x24"], ["x + y = 2", 56, 7], ["x − y = 0", 56, -7]],
    ["{y′ = y; y(0)= 3}", ["{", 50, 14, 10, "x24"], ["y′ = y", 56, 7], ["y", 56, -7], ["(0)", 61, -7], ["= 3", 77, -7]],
    [
      "a) {x + y = 2; x − y = 0}",
      ["a)", 40, 0],
      ["x + y = 2", 56, 7],
      ["x − y = 0", 56, -7],
      ["}", 101, 14, 10, "x24"],
    ],
    // Los números de la gráfica de al lado no son de sus filas.
    ["{a b; c d} 0.5 0.9", ["{", 50, 14, 10, "x24"], ["a b", 56, 7], ["c d", 56, -7], ["0.5 0.9", 120, 2, 5]],
    // Una página web pinta cada columna entera, y en ella las barras que lleva encima y debajo, o las sumas.
    [
      "[∣ ∣; a b; ∣ ∣]",
      ["[", 50, 20, 10, "x36"],
      ...[57, 75].flatMap((x, i): Trozo[] => [
        ["∣", x, 20.8, 10, "x12"],
        ["∣", x, -3.2, 10, "x12"],
        ["ab".charAt(i), x, 0],
      ]),
      ["]", 85, 20, 10, "x36"],
    ],
    [
      "[∑_(i=1)^n a; ∑_(i=1)^n b; ∑_(i=1)^n c]",
      ["[", 50, 22, 10, "x40"],
      ...[13, 0, -13].flatMap((y): Trozo[] => [
        ["∑", 55, y],
        ["i", 65, y - 3, 7],
        ["=", 68.5, y - 3, 7],
        ["1", 72, y - 3, 7],
        ["n", 65, y + 5, 7],
      ]),
      ...[13, 0, -13].map((y, i): Trozo => ["abc".charAt(i), 77, y]),
      ["]", 83, 22, 10, "x40"],
    ],
    [
      "Queda despejar la salida que da el amplificador (a_o)\n\na_o = b/c",
      ["Queda despejar la salida que da el amplificador (a_o)", 50, 100],
      ["a_o = b/c", 50, 72],
    ],
    ["f(s, v) = 2′; g(s, v) = 3", ["f(s, v) = 2′", 50, 0], ["g(s, v) = 3", 135, 0]],
    ["Q_a > 1/2; Q_b > 1/2", ["Q_a > 1/2", 50, 0], ["Q_b > 1/2", 115, 0]],
    ["r : x + y = 1; s : 2x = y", ["r : x + y = 1", 50, 0], ["s : 2x = y", 135, 0]],
    ["f : A → B; g : B → C", ["f : A → B", 50, 0], ["g : B → C", 115, 0]],
    ["x + y ≤ 4; 0 ≤ x; y ≥ 0", ["x + y ≤ 4", 50, 0], ["0 ≤ x", 115, 0], ["y ≥ 0", 160, 0]],
    ["y = a (x_(i) ≥ 0)", ["y = a", 50, 0], ["(x_(i) ≥ 0)", 100, 0]],
    ["∀ε > 0 |x| < ε", ["∀ε > 0", 50, 0], ["|x| < ε", 100, 0]],
    ["v > 0 en t ∈ I", ["v > 0 en", 50, 0], ["t ∈ I", 105, 0]],
    ["{z ∈ ℝ | z = 2}", ["{z ∈ ℝ |", 50, 0], ["z = 2}", 105, 0]],
    ["Elige Archivo > Nuevo Proyecto > Java", ["Elige Archivo > Nuevo", 50, 0], ["Proyecto > Java", 175, 0]],
    ["∫ a da = 2; ∫ b db = 3", ["∫ a da = 2", 50, 0], ["∫ b db = 3", 125, 0]],
    [
      "{x = 1; y = 2; z = 3}; d^2 = 7",
      ["{", 50, 21, 10, "x38"],
      ["x = 1", 56, 14],
      ["y = 2", 56, 0],
      ["d", 101, 0],
      ["2", 106, 4, 7],
      ["= 7", 112, 0],
      ["z = 3", 56, -14],
    ],
    [
      "{x = 1; y = 2; z = 0} {r = 3; s = 4; t = 5}",
      ["{", 50, 21, 10, "x38"],
      ["x = 1", 56, 14],
      ["y = 2", 56, 0],
      ["z = 0", 56, -14],
      ["{", 83, 21, 10, "x38"],
      ["r = 3", 89, 14],
      ["s = 4", 89, 0],
      ["t = 5", 89, -14],
    ],
  ];
  // No painted lines are given here. Even «(1/2)», with parentheses of normal height, is told from
  // the tall «(n; k)» by its pieces alone.
  for (const [leido, ...trozos] of casos) expect(leer(...trozos)).toBe(leido);
});

// A hat covers a stretch of text and not one letter, so its width is what matters here. The result
// is a combining mark after a parenthesis that closes all it covers.
test("un gorro ancho es de todo lo que cubre", () => {
  // Replaces the usual painter, which derives the width from the number of characters: a single
  // «ˆ» would always be five points wide. Here the width is given by hand, and the baseline is the
  // same for letters and hats, 700.
  const trozo = (str: string, x: number, width: number) => ({ str, width, transform: [10, 0, 0, 10, x, 700] });
  // The hat is painted first and covers 56 to 78. The v starts at 55, the × is inside and the w
  // ends at 79, so the three are taken even though the first and the last stick out by a point. «+
  // u» starts at 81 and stays out.
  const trozos = [trozo("ˆ", 56, 22), trozo("v", 55, 5), trozo("×", 62, 8), trozo("w", 72, 7), trozo("+ u", 81, 15)];
  // The parentheses are not on the page; they are added to show how far the hat reaches. Without
  // them, a mark after the w would look like a hat on that letter.
  expect(lineasDePaginaPdf(trozos)[0]?.texto).toBe("(v × w)̂ + u");
  // Here the formula brings its own parentheses, split between two pieces that run from 50 to 75.
  // The hat goes from 52 to 72 and leaves the outer edges of both uncovered.
  const angulo = [trozo("^", 52, 20), trozo("(v", 50, 10), trozo(", w)", 60, 15)];
  // The existing parentheses are reused and not doubled, so the expected text has one pair.
  expect(lineasDePaginaPdf(angulo)[0]?.texto).toBe("(v, w)̂");
  // The name of the function ends at 48 and the hat starts at 52. The letters under it, from 50 to
  // 63, come in one piece.
  const deDos = [trozo("sin", 35, 13), trozo("ˆ", 52, 10), trozo("vB", 50, 13)];
  // The hat takes «vB» and leaves «sin» out. The space between them has to survive even though a
  // parenthesis has been inserted there.
  expect(lineasDePaginaPdf(deDos)[0]?.texto).toBe("sin (vB)̂");
  // Puede ser lo último de su fórmula, venir en un solo trozo con lo que lo sigue, o pintarse detrás de la primera letra.
  const debajo = { ...trozo("Y más", 50, 25), transform: [10, 0, 0, 10, 50, 670] };
  // Leaves out «+ u», so nothing follows the hat, and adds another line of text 30 points lower.
  // The result for the first line must be the same hat, neither lost nor carried to the line
  // below.
  expect(lineasDePaginaPdf([...trozos.slice(0, 4), debajo])[0]?.texto).toBe("(v × w)̂");
  // The piece has eight characters in 40 points, five each, and the hat covers the first 15: A, B
  // and C. Each capital gets its own mark here. The expected text is decomposed with NFD because
  // «Â» exists as a single character and as a letter plus a mark, and the two would not compare as
  // equal.
  expect(lineasDePaginaPdf([trozo("ˆ", 50, 15), trozo("ABC = 90", 50, 40)])[0]?.texto).toBe(
    "ÂB̂Ĉ = 90".normalize("NFD"),
  );
  // The hat is much narrower than the word, 14 points against 30, but both are centred on 65. That
  // is what makes it belong to the whole name and not to the letters right under it.
  const deUnNombre = [trozo("^", 58, 14), trozo("salario", 50, 30), trozo("= 2", 83, 15)];
  // The whole name is enclosed, and «= 2», which starts three points after it, stays outside.
  expect(lineasDePaginaPdf(deUnNombre)[0]?.texto).toBe("(salario)̂ = 2");
  // Reorders the first case: the v is painted first, then the hat, one point further left and six
  // points higher, and then the rest. Neither being the first piece nor sharing the baseline can
  // be required of a hat.
  const deUnaWeb = [trozos[1]!, { ...trozos[0]!, transform: [10, 0, 0, 10, 55, 706] }, ...trozos.slice(2)];
  // The same text as in the first case, whatever the order of painting and the height of the hat.
  expect(lineasDePaginaPdf(deUnaWeb)[0]?.texto).toBe("(v × w)̂ + u");
  // A hat of 9 points at the start of a phrase of 90 covers two letters of running text, and its
  // centre is far from that of the phrase. What is required is that the end of the phrase stays
  // readable; where the hat itself goes is left open.
  expect(lineasDePaginaPdf([trozo("ˆ", 50, 9), trozo("no es de una frase", 50, 90)])[0]?.texto).toContain("una frase");
});

// Signs that grow can hang from the point where they are painted, and other pieces show where
// their line really is. Here there is nothing else on the page, so the position has to be taken as
// it comes.
test("un signo de los que crecen, solo en su página, está donde se pintó", () => {
  // A delimiter and a large operator, because both change height in formulas.
  for (const str of ["(", "∑"]) {
    // Neither a font nor a height is given, just the matrix and the width. The first line is taken
    // directly, so a page that gave none would fail in the comparison below and not here.
    const [linea] = lineasDePaginaPdf([{ str, transform: [10, 0, 0, 10, 50, 700], width: 5 }]);
    // A partial comparison: text, height and size have to be those of the piece, and the other
    // fields of the line are not looked at. Moving the sign up or down by half its size would
    // change the 700.
    expect(linea).toMatchObject({ texto: str, y: 700, tam: 10 });
  }
});

// The height of a power has to be measured from its own base. In these rows the base is lower than
// the rest of the row, so against the row as a whole the exponent hardly rises at all.
test("una potencia lo es también en la celda de una tabla que no está justo a la altura de las demás", () => {
  // The 10 is 2.8 points under the name and the exponent 1.2 above it. Between the two there are 4
  // points, the usual rise; against the name the exponent would seem to be almost on the line. The
  // 10 ends at 160, where the exponent starts.
  const fila = (y: number, nombre: string, potencia: string): Trozo[] => [
    [nombre, 50, y],
    ["10", 150, y - 2.8],
    [potencia, 160, y + 1.2, 8],
  ];
  // Two rows with two cells each come out as a table, with the first as the header. The exponent
  // has to be joined to the 10 before the columns are laid out, or it would be a third cell.
  expect(leer(...fila(40, "giga", "9"), ...fila(20, "mega", "6"))).toBe(
    "| giga | 10^9 |\n| --- | --- |\n| mega | 10^6 |",
  );
});

// An arrow above a letter is how a vector is painted, so one at the end of the line above is an
// easy mistake when the next line is close.
test("la flecha que acaba un renglón no es la del vector de la letra de debajo", () => {
  // «[0, 1] →» has eight characters and ends at 90, so its arrow occupies 85 to 90. The X below
  // goes from 79 to 84, almost under it, but twelve points lower.
  const renglones = situar([
    ["[0, 1] →", 50, 712],
    ["sobre", 50, 700],
    ["X", 79, 700],
  ]);
  // Both lines stay whole. If the arrow were taken for that of a vector, the first would lose its
  // end and the X would gain a mark.
  expect(renglones.map(({ texto }) => texto)).toEqual(["[0, 1] →", "sobre X"]);
});

// The mark of a note is small and lower than the line above it, as a subscript would be. The
// danger grows when that line is short and ends just over the mark.
test("el número o el asterisco de una nota no es el subíndice de la de encima, aunque ésta acabe en pocas letras", () => {
  // The two kinds of mark are written differently: the number goes in brackets with a space after
  // it, and the asterisk stays as it is, attached to the text.
  for (const [llamada, leida] of [
    ["6", "[6] Monsiváis, Notas sobre la cultura."],
    ["∗", "∗Monsiváis, Notas sobre la cultura."],
  ] as const) {
    // «366.» in 9 points ends at 88, and the mark starts at 86, eight points lower: by its column
    // it could hang from the number. It is also 3.2 points above the text of the note that starts
    // at 90, and that is where it belongs.
    const notas = situar([
      ["366.", 70, 708.2, 9],
      [llamada, 86, 700.2, 7],
      ["Monsiváis, Notas sobre la cultura.", 90, 697, 9],
    ]);
    // Two lines are expected, the upper one with nothing attached. The comparison is made before
    // any markdown or handling of calls, so the label in brackets already comes from grouping the
    // pieces into lines.
    expect(notas.map(({ texto }) => texto)).toEqual(["366.", leida]);
  }
});

// The cell that the document declares for each piece matters more than closeness. Without it, the
// piece in the middle could be hung from the one above or from the one below.
test("en una tabla apretada, ninguna fórmula se junta con la de la celda de debajo", () => {
  // «n» and «e» both end at 55, where «(t)» starts: it is nine points under the first and six
  // above the second. It is also in 10 points, so its size does not give it away as an exponent.
  // The last element of each tuple is the cell, and the empty letter before it just fills its
  // place.
  const trozos: readonly Trozo[] = [
    ["n", 50, 0, 10, "", 1],
    ["e", 50, -15, 10, "", 2],
    ["(t)", 55, -9, 10, "", 2],
  ];
  // «(t)» goes with the letter of its cell. Its parentheses are already in the text and are not
  // doubled when it is written as an exponent.
  expect(situar(trozos).map(({ texto }) => texto)).toEqual(["n", "e^(t)"]);
});

// The subscript of one line and the charge in the next meet in the same columns, as the two limits
// of an operator would. That «max» is also the name of an operator makes the mistake easier.
test("la carga de un ion no es el extremo del «max» de «v_max», que está justo encima y casi en su renglón", () => {
  // «max» fills 56 to 68 at 98.8 and «2−» fills 66 to 74 at 88.9, so they overlap by two points.
  // The charge is 9.9 below «max» but 4.5 above «SO», its own base.
  const dosRenglones: Trozo[] = [
    ["v", 50, 100, 12],
    ["max", 56, 98.8, 8],
    ["= 3", 71, 100, 12],
    ["SO", 50, 84.4, 12],
    ["4", 62, 83.2, 8],
    ["2−", 66, 88.9, 8],
    ["+ H", 76, 84.4, 12],
  ];
  // Splits at the line breaks and drops the space around them, so the check holds with one break
  // or with a blank line between the two. The 4 is written right after «SO», with no «_», and the
  // charge as an exponent.
  expect(leer(...dosRenglones).split(/\s*\n\s*/)).toEqual(["v_max = 3", "SO4^(2−) + H"]);
});

/**
 * Takes the real width of each piece, in last place after the size, because the letters of a web
 * page do not follow the half-size rule. It also sets «cuerpo» to the same size, a field that the
 * usual painter leaves out. Pieces keep the order in which they are written.
 */
const enLaWeb = (escritas: readonly (readonly [texto: string, x: number, y: number, tam: number, ancho: number])[]) =>
  escritas.map(([str, x, y, tam, width]) => ({ str, width, transform: [tam, 0, 0, tam, x, y], cuerpo: tam }));

// On these pages sizes and heights differ even within one line of text, and limits are painted
// beside their sign and not over it. Each block here has to stay on a single line.
test("en una página web, lo que va encima y debajo de una letra, o detrás, no se va a otro renglón ni a otra letra", () => {
  // «Sea» is in 11.2 points and the formula in 13.6, on the same baseline. The limits start at
  // 273.7 and 276.4, just after the integral ends at 273.4, five points below and 7.8 above it;
  // the lower one comes first.
  const integral = enLaWeb([
    ["Sea", 245, 512, 11.2, 19],
    ["∫", 267, 512, 13.6, 6.4],
    ["−∞", 273.7, 507, 9.5, 16.9],
    ["−2", 276.4, 519.8, 9.5, 12.2],
    ["x", 295, 512, 13.6, 7],
  ]);
  // The array has one element, so no limit has gone off to a line of its own. Each limit gets
  // parentheses because it has more than one sign.
  expect(lineasDePaginaPdf(integral).map(({ texto }) => texto)).toEqual(["Sea ∫_(−∞)^(−2) x"]);
  // The arrow is 23 points wide: it starts with the u at 277.9 and reaches over the whole
  // subscript, which ends at 299.3. It is about six points above the letter, and the subscript is
  // 2.3 below it.
  const vector = enLaWeb([
    ["−", 267.3, 309.5, 13.6, 10.6],
    ["u", 277.9, 309.8, 13.6, 7.8],
    ["→", 277.9, 315.7, 13.6, 23],
    ["OP", 285.7, 307.5, 9.5, 13.6],
  ]);
  // Although the arrow covers three letters, its mark goes on the u, and «OP» is left as a plain
  // subscript. The minus sign, which ends where the arrow begins, does not take it.
  expect(lineasDePaginaPdf(vector).map(({ texto }) => texto)).toEqual(["−u⃗_OP"]);
  // El gorro de la última letra, si llegan todas juntas.
  const gorro = enLaWeb([
    ["sin", 354.1, 457.5, 13.6, 16.7],
    ["t ȷ", 373.1, 457.5, 13.6, 12.4],
    ["ˆ", 379.5, 457.5, 13.6, 6.8],
  ]);
  // «t ȷ» runs from 373.1 to 385.5 and the hat starts at 379.5, so it belongs to the second letter
  // and not to the t. The dotless ȷ comes out as an ordinary j under its hat.
  expect(lineasDePaginaPdf(gorro).map(({ texto }) => texto)).toEqual(["sin t ĵ"]);
  // Three letters in one piece from 50 to 73, and a hat from 67 to 74. By position it falls on the
  // last one, and the piece has to be looked at letter by letter to know it.
  const peso = enLaWeb([
    ["mgz", 50, 100, 14, 23],
    ["ˆ", 67, 100, 14, 7],
  ]);
  // The mark follows the z with no parentheses: the hat is that of one letter and not that of the
  // product, which a wider one would be.
  expect(lineasDePaginaPdf(peso).map(({ texto }) => texto)).toEqual(["mgz\u0302"]);
  // Y puede venir con el paréntesis que lo sigue.
  const cerrado = enLaWeb([
    ["(", 78.6, 432.8, 14.5, 5.6],
    ["z", 84.2, 432.8, 14.5, 6.7],
    ["ˆ)", 85, 432.8, 14.5, 12.2],
  ]);
  // «ˆ)» is a single piece that starts over the z. It has to be split, with the hat going to the
  // letter on its left and the parenthesis staying behind both; leaving it whole would put the
  // mark after the closing sign.
  expect(lineasDePaginaPdf(cerrado).map(({ texto }) => texto)).toEqual(["(z\u0302)"]);
  // Lo que se divide está a la altura del exponente de al lado.
  const quebrado = enLaWeb([
    ["I", 292.2, 146.3, 13.6, 6],
    ["S", 298.1, 144.8, 9.5, 13.2],
    ["∗", 312.7, 152.3, 9.5, 4.8],
    ["G", 321.8, 152.3, 9.5, 7.5],
    ["G", 319.8, 141.8, 9.5, 7.5],
    ["∗", 327.2, 144.8, 6.8, 3.4],
  ]);
  // A line with thickness, 0.75 points, unlike most of the others. It starts at 319.5, two points
  // after the asterisk of the exponent ends at 317.5, and that edge is what separates the exponent
  // from the numerator.
  const raya = { x: 319.5, fin: 331.5, abajo: 150, arriba: 150.75 };
  // The second argument is passed as undefined to reach the third, which is the lines. The
  // numerator G and the asterisk before it are at the same height, 152.3, yet the asterisk stays
  // with «I_S». The small asterisk under the line goes into the denominator, in parentheses.
  expect(lineasDePaginaPdf(quebrado, undefined, [raya]).map(({ texto }) => texto)).toEqual(["I_S^∗G/(G∗)"]);
});

// The sign belongs to the 12, but it starts exactly where «lim» ends and is painted after it. By
// order and by column it could pass for something of the operator or of what follows.
test("en una página web, el signo de «x → 12^−» no se separa del límite por quedar detrás de él", () => {
  // «→12» ends at 62.4, the same point where «lim» ends and where the minus starts. The minus is
  // two points above the limit, in 5 points against 7, and nearly five below «lim», so its base is
  // the limit.
  const trozos = enLaWeb([
    ["x", 44.4, 90, 7, 4],
    ["→12", 48.4, 90, 7, 14],
    ["lim", 48.6, 96.7, 10, 13.8],
    ["−", 62.4, 92, 5, 3.9],
    ["f(x)", 68, 96.7, 10, 16],
  ]);
  // The minus is written inside the parentheses of the limit, as an exponent of what comes before
  // it. Any other reading would leave it between the operator and «f(x)», as a subtraction.
  expect(lineasDePaginaPdf(trozos).map(({ texto }) => texto)).toEqual(["lim_(x→12^−) f(x)"]);
});

// With nothing to its right, a sum gives no hint of where its limits end. Here they are painted
// after the sign, and the lower one comes in two pieces.
test("en una página web, la suma que no va delante de nada también lleva enteros sus extremos", () => {
  // The sign ends at 317.3, and there start both the i, 4.5 points below, and the n, 7.5 above.
  // «=1» goes on from the i on the same baseline and reaches further than the n.
  const trozos = enLaWeb([
    ["∑", 302, 790.4, 14.5, 15.3],
    ["i", 317.3, 785.9, 10.2, 3.5],
    ["=1", 320.9, 785.9, 10.2, 13],
    ["n", 317.3, 797.9, 10.2, 6.1],
  ]);
  // The text is trimmed, so a space left at the end is accepted, but a second line is not. The
  // lower limit has to come before the upper one and carry its two pieces.
  expect(lineasDePaginaPdf(trozos).map(({ texto }) => texto.trim())).toEqual(["∑_(i=1)^n"]);
  // Lo de debajo puede empezar antes que ella.
  const larga = enLaWeb([
    ["k", 289.8, 289.5, 9.5, 4.9],
    ["∑", 294.7, 306, 13.6, 19.7],
    ["=−∞", 295, 289.5, 9.5, 24.4],
    ["∞", 299.8, 323.3, 9.5, 9.5],
    ["c", 321.6, 306, 13.6, 5.9],
  ]).map((trozo) => (trozo.str === "∑" ? { ...trozo, alto: { arriba: 320, abajo: 299 } } : trozo));
  // The k starts at 289.8, before the sign at 294.7, and is painted before it, so the lower limit
  // cannot be made up just of what comes after the sum. Only the ∑ is given a height, from 320
  // down to 299.
  expect(lineasDePaginaPdf(larga).map(({ texto }) => texto.trim())).toEqual(["∑_(k=−∞)^(∞) c"]);
});

// At the smallest size an exponent is no smaller than its base, so the size says nothing and just
// the rise is left. These pages make that rise very short too.
test("en una página web, el exponente más pequeño casi no sube de su letra", () => {
  // The three pieces are in 6.8 points and touch one another. «−z» is 1.5 points above the e, and
  // that is the only thing that sets it apart from a subtraction.
  const trozos = enLaWeb([
    ["1+", 50, 100, 6.8, 8.7],
    ["e", 58.7, 100, 6.8, 3.2],
    ["−z", 61.9, 101.5, 6.8, 8.5],
  ]);
  // The exponent starts with the minus sign and takes the z as well. «1+e−z» would be a different
  // formula made with the same signs.
  expect(lineasDePaginaPdf(trozos).map(({ texto }) => texto)).toEqual(["1+e^(−z)"]);
  // Here the size does help: 5 points against 7, with the same rise of 1.5. The exponent touches
  // the 10 at 112, so without its rise the number would read as «1010».
  const numero = enLaWeb([
    ["4,2∗10", 92.6, 247.4, 7, 19.4],
    ["10", 112, 248.9, 5, 5],
  ]);
  // The exponent hangs from the whole last number of the piece, and since it is also a whole
  // number it is written without parentheses.
  expect(lineasDePaginaPdf(numero).map(({ texto }) => texto)).toEqual(["4,2∗10^10"]);
});

// The words and the formula have different sizes and baselines, and in a small letter those
// differences are hardly more than the drop of a subscript.
test("en una página web de letra pequeña, el último subíndice de una fórmula no se pega a la frase que la sigue", () => {
  // Removes «cuerpo» from the two pieces of ordinary text, while those of the formula keep it. The
  // two are taken out by name so that the formula can go between them.
  const [sea, frase] = enLaWeb([
    ["Sea", 99, 191.1, 8.2, 17],
    ["lo que se busca.", 129.4, 191.1, 8.2, 60.1],
  ]).map((trozo) => ({ ...trozo, cuerpo: undefined }));
  // The v is at 191.8 and the i at 190.3, 1.5 lower, while the text that follows is at 191.1,
  // between both. The i ends at 126.8, and the phrase starts 2.6 points after it.
  const formula = enLaWeb([
    ["v", 119.4, 191.8, 9.9, 4.9],
    ["i", 124.5, 190.3, 7, 2.3],
  ]);
  // Pieces are given in reading order, with the formula in the middle. The space after «v_i» is
  // what is at stake: without it the phrase would become part of the subscript. The exclamation
  // marks are for the type checker, which cannot tell that both pieces exist.
  expect(lineasDePaginaPdf([sea!, ...formula, frase!]).map(({ texto }) => texto)).toEqual(["Sea v_i lo que se busca."]);
});

// These fonts paint the accent and a dotless ı separately, and the accent even overlaps the letter
// before. The word has to be put together again before it becomes a subscript.
test("en una página web, la «í» de un subíndice son dos signos", () => {
  // The l ends at 63.6 and the accent starts at 62.7, a little before it. The accent reaches 67.5,
  // over the «ıneas» that starts at 63.6, so the letter that takes it is the next one.
  const trozos = enLaWeb([
    ["N", 50, 100, 13.6, 10.9],
    ["l", 61, 97.8, 9.5, 2.6],
    ["ˊ", 62.7, 97.8, 9.5, 4.8],
    ["ıneas", 63.6, 97.8, 9.5, 22],
  ]);
  // The ı gets its accent as «í», and the three pieces make one subscript, 2.2 points under the N.
  // It has no parentheses because it is one word.
  expect(lineasDePaginaPdf(trozos).map(({ texto }) => texto)).toEqual(["N_líneas"]);
});

// The numerator is almost on the line, and at the same height as the exponent of the letter
// before. A minimum distance fit for other documents would leave this fraction undivided.
test("en una página web, la raya de un quebrado puede tocar casi lo que tiene encima", () => {
  // The 2 and the 1 share height and size, 104.5 and 9.5 points. Horizontally the 2 ends at 60.8
  // and the 1 starts at 63.7, with the start of the line between them.
  const trozos = enLaWeb([
    ["r", 50, 100, 13.4, 6.1],
    ["2", 56, 104.5, 9.5, 4.8],
    ["1", 63.7, 104.5, 9.5, 4.8],
    ["z", 63.9, 95.5, 9.5, 4.4],
  ]);
  // From 62.7 to 69.5, it covers the 1 and the z with about a point to spare on each side. Its
  // top, at 103.75, is 0.75 points under the baseline of the numerator.
  const raya = { x: 62.7, fin: 69.5, abajo: 103, arriba: 103.75 };
  // The exponent stays with the r and a space separates it from the fraction. If both digits went
  // together, the result would be a power of 21 or a fraction of 21 over z.
  expect(lineasDePaginaPdf(trozos, undefined, [raya]).map(({ texto }) => texto)).toEqual(["r^2 1/z"]);
});

// The text under an arrow can be wider than the arrow, so what starts before it cannot be ruled
// out. Nor can the order of painting decide, since part of this text comes before the arrow and
// part after.
test("en una página web, lo que una flecha lleva debajo es suyo entero, aunque empiece antes que su punta", () => {
  // The temperature starts at 67.5, 14.5 points before the arrow, and its C ends under it at 88.6.
  // The degree sign is in 6 points and three above the other two, so by itself it looks like an
  // exponent of the 25.
  const trozos = enLaWeb([
    ["A", 40, 0, 12, 9],
    ["25", 67.5, -8, 9, 9],
    ["∘", 78.7, -5, 6, 3],
    ["→", 82, 0, 12, 12],
    ["C", 82.2, -8, 9, 6.4],
    ["B", 98, 0, 12, 9],
  ]);
  // The lines are kept in an array and joined below, so this test does not require the reaction to
  // be on one line.
  const leido = lineasDePaginaPdf(trozos).map(({ texto }) => texto);
  // The three pieces end up in one subscript, and the small circle is written as «°» and not as a
  // power. A or B taking some of them would show here at once.
  expect(leido.join(" ")).toBe("A →_(25°C) B");
});

// Crowded drawings put hundreds of letters in a few points of height, with lines crossing them in
// all columns. The reader has to group them somehow, and what it groups may be odd, but no letter
// may disappear.
test("un dibujo con miles de rótulos y cientos de rayas se lee sin perder ninguno", () => {
  // Builds 1400 labels by formula and not at random, so that each run gives the same page and a
  // failure can be repeated.
  const rotulos = Array.from({ length: 1400 }, (_, i): Trozo => {
    // Sixty labels to a row: number 61 goes to column 1 of row 1. The last, number 1399, is in row
    // 23.
    const [columna, fila] = [i % 60, Math.floor(i / 60)];
    // Columns are ten points apart but rows only half a point, with up to 0.6 more depending on
    // the number. Label 61 is at x = 10 and height 0.5 + 0.5 = 1. All 1400 fit between 0 and 12.1,
    // so a letter of 5 points overlaps those of many rows.
    return ["ab"[i % 2]!, 10 * columna, fila / 2 + (i % 7) / 10, 5];
  });
  // The lines are also computed from their number. Each one is wide enough to pass over or under
  // about thirty columns, which gives the reader many possible fractions to consider.
  const rayas = Array.from({ length: 150 }, (_, i) => {
    const [x, abajo] = [(37 * i) % 300, (53.3 * i) % 11];
    // Each is 300 points long and 0.4 thick, so together they reach from 0 to almost 600, the same
    // width as the labels.
    return { x, fin: x + 300, abajo, arriba: abajo + 0.4 };
  });
  // Looks for the letters themselves in the text of all the lines, so added parentheses, bars or
  // spaces do not count. A line without any of them gives null when matched, and the empty array
  // takes its place.
  const letras = situar(rotulos, rayas).flatMap(({ texto }) => texto.match(/[ab]/g) ?? []);
  // As many letters have to come out as went in, wherever they have been placed. A label dropped
  // while grouping, or written twice by two fractions that both claim it, changes the count.
  expect(letras).toHaveLength(rotulos.length);
});
