export const paletasDeColor = [
  { clave: "ciruela", nombre: "Ciruela", pie: "Rosa y ciruela. La de siempre." },
  { clave: "oliva", nombre: "Oliva", pie: "Verde salvia y tierra. Serena." },
  { clave: "indigo", nombre: "Índigo", pie: "Azul de noche. La más fría." },
  { clave: "ambar", nombre: "Ámbar", pie: "Ocre y madera. Cálida." },
] as const;

export type Paleta = (typeof paletasDeColor)[number]["clave"];
