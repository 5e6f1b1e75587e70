import { expect, test } from "vitest";
import { escaparLinea, escaparSignos } from "./markdown.ts";
import { pulirTexto } from "./resultado.ts";

test("las letras que un documento llama por otras se leen como se ven", () => {
  const casos = [
    ["La informaƟon y la aƩenƟon del soŌware", "La information y la attention del software"],
    ["Tōkyō y Ōsaka", "Tōkyō y Ōsaka"],
    ["⼭东", "山东"],
    ["£Qué vale £20? £Y eso?", "¿Qué vale £20? ¿Y eso?"],
    ["un ángulo \uf071 \uf0b3 90\uf0b0", "un ángulo θ ≥ 90°"],
    ["𝑥 ∈ 𝒴 en 𝒪(𝑛), 𝔤", "x ∈ 𝒴 en O(n), 𝔤"],
    ["𝔼[𝑋] y los ángulos 𝜙 y 𝜑, 𝟏𝟚𝓁", "𝔼[X] y los ángulos ϕ y φ, 1𝟚ℓ"],
    ["\uf0a8 Sí \uf0fe No \uf0e0 sigue", "□ Sí ☑ No → sigue"],
    ["🞎 Sí 🗹 No 🡪 sigue", "□ Sí ☑ No → sigue"],
    ["\uf0e1 presión, \uf0e2 volumen", "↑ presión, ↓ volumen"],
    ["\uf0e1x\uf0f1", "⟨x⟩"],
    [
      "el signo \u0300, è; las secciones \\` main’ y ` non-free’, y el ` de d’Arc",
      "el signo `, è; las secciones ‘main’ y ‘non-free’, y el ` de d’Arc",
    ],
    ["Vídeos\n\n\ue112\n\nUna fuga en México \ue112\n\n\ue113 uno", "Vídeos\n\nUna fuga en México\n\n\ue113 uno"],
    ["c○ 2020: \u20dd Sí ○ No, el 1\u20dd", "© 2020: ○ Sí ○ No, el 1\u20dd"],
    ["R○ y c○; a○ b○ c○ d○ | Q○ | R○", "® y ©; a○ b○ c○ d○ | Q○ | R○"],
    ["MatLab r○, c\u20dd 1995; p○ q○ r○, Mujer○", "MatLab®, © 1995; p○ q○ r○, Mujer○"],
    ["\u{fe4eb} España, \u{fe82f} dos, \u{fe837} cero", "🇪🇸 España, 2️⃣ dos, 0️⃣ cero"],
  ] as const;
  for (const [escrito, leido] of casos) expect(pulirTexto(escrito)).toBe(leido);
});

test("una raya larguísima de asteriscos o de acentos se escapa en un momento", () => {
  for (const signo of ["*", "`"]) {
    const raya = signo.repeat(200_000);
    expect(escaparSignos(raya)).toBe(raya);
  }
});

test("lo que sigue a un corchete no es un enlace, que se lo callaría", () => {
  expect(escaparSignos("la sangría[7](\\parindent) de f[x](a b)")).toBe(
    String.raw`la sangría[7]\(\parindent) de f[x](a b)`,
  );
});

test("la pareja de un asterisco puede ir en otro renglón de su párrafo", () => {
  expect(escaparSignos("a = 2*(3)/4\nb = 5*c")).toBe(String.raw`a = 2\*(3)/4` + "\nb = 5*c");
});

test("un dólar suelto no hace fórmula con los de otra pareja de su renglón", () => {
  expect(escaparSignos("Entre 5$ y 10$.\nCon $. Por ejemplo, como $2x = 5$.")).toBe(
    "Entre 5$ y 10$.\n" + String.raw`Con \$. Por ejemplo, como \$2x = 5\$.`,
  );
});

test("el hueco de una palabra se lee como está aunque lleve su primera letra, y «__init__» sigue escapado", () => {
  expect(escaparSignos("a ___g___, y el ______. Con __init__ y ___ojo___")).toBe(
    String.raw`a ___g___, y el ______. Con \_\_init__ y \_\_\_ojo___`,
  );
});

test("una barra invertida no se pierde delante de otro signo, como la de la diferencia de dos conjuntos", () => {
  expect(escaparSignos(String.raw`A\{0}, \\ y \alfa`)).toBe(String.raw`A\\{0}, \\\ y \alfa`);
});

test("un módulo con el que empieza un renglón se queda como está, y la raya de una tabla no la hace", () => {
  expect(["|x| = 2", "|---|:-:|"].map(escaparLinea)).toEqual(["|x| = 2", String.raw`\|---|:-:|`]);
});
