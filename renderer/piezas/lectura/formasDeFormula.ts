/** Un «$» suelto es dinero: la fórmula va pegada a sus signos y después no sigue una cifra. */
export const FORMAS_DE_FORMULA = [
  { forma: /\$\$([^$]+)\$\$/, aparte: true },
  { forma: /\\\[([\s\S]+?)\\\]/, aparte: true },
  { forma: /\\\(([\s\S]+?)\\\)/, aparte: false },
  { forma: /\$(?![\s$])((?:\\.|[^\\$\n])+?)(?<!\s)\$(?!\d)/, aparte: false },
] as const;
