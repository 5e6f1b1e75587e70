/** Las letras en las que todos los signos ocupan lo mismo, que son las del código y las órdenes. */
export const ANCHO_FIJO =
  /Courier|Consolas|Mono(?!type)|Menlo|Monaco|Typewriter|Fira ?Code|Lucida ?Console|Source ?Code|Inconsolata|Cumberland|Cousine|Cascadia|Letter ?Gothic/i;
