import type { PreguntasDeUnNivel } from "./tipos.ts";

export const A2: PreguntasDeUnNivel = {
  gramatica: [
    {
      enunciado: "We ___ a very good film last night.",
      opciones: ["saw", "have seen", "see", "seen"],
      correcta: 0,
      porque:
        "“Last night” ya pasó y se acabó: eso pide el pasado, “saw”. “Have seen” no se junta con un momento pasado como “last night”.",
    },
    {
      enunciado: "My room is ___ than yours.",
      opciones: ["more big", "more bigger", "biggest", "bigger"],
      correcta: 3,
      porque:
        "Los adjetivos cortos se comparan con “-er”, sin “more”: “bigger than”. “More” es para los largos: “more expensive”.",
    },
    {
      enunciado: "Look at those black clouds! It ___ rain.",
      opciones: ["goes to", "is going to", "is going", "will to"],
      correcta: 1,
      porque: "“Va a llover” es “it is going to rain”: “be”, “going” y “to”, los tres. Detrás de “will” no va “to”.",
    },
  ],
  vocabulario: [
    {
      enunciado: "I don't buy many books. I take them home from the ___ and give them back two weeks later.",
      opciones: ["bookshop", "post office", "library", "town hall"],
      correcta: 2,
      porque: "“Library” es la biblioteca, donde los libros se prestan. La librería, donde se compran, es “bookshop”.",
    },
    {
      enunciado: "I don't have a pen. Can I ___ yours for a minute?",
      opciones: ["lend", "borrow", "leave", "let"],
      correcta: 1,
      porque: "“Borrow” es pedir prestado, lo que hace quien lo recibe. “Lend” es prestar, lo que hace quien lo da.",
    },
    {
      enunciado: "The film was so ___ that I fell asleep.",
      opciones: ["bored", "annoyed", "excited", "boring"],
      correcta: 3,
      porque: "La película es aburrida: “boring”. “Bored” es cómo te sientes tú: “I was bored”.",
    },
  ],
  lectura: [
    {
      texto:
        "Dear Ben, thank you for the jacket. I love it, but it is too small for me. Can you tell me where you bought it? I want to change it.",
      enunciado: "What does the writer want?",
      opciones: ["A bigger jacket", "A cheaper jacket", "A warmer jacket", "A blue jacket"],
      correcta: 0,
      porque:
        "La chaqueta le queda pequeña, “it is too small for me”, y la quiere cambiar: busca una más grande, “bigger”.",
    },
    {
      texto:
        "We wanted to go to the beach, but the train was full. We went by car. It rained all afternoon, so we came home early.",
      enunciado: "Why did they go by car?",
      opciones: [
        "It was raining a lot.",
        "They had to be home early.",
        "There was no room on the train.",
        "The train was too expensive.",
      ],
      correcta: 2,
      porque:
        "El tren iba lleno, “the train was full”: no cabían, “there was no room”. La lluvia vino después, por la tarde.",
    },
    {
      texto:
        "Please do not give your food to the animals. It can make them ill. Come at twelve o'clock and you can help us to feed them.",
      enunciado: "What can visitors do at twelve o'clock?",
      opciones: [
        "Have lunch near the animals",
        "Give the animals their food",
        "See the animals' doctor",
        "Buy food for the animals",
      ],
      correcta: 1,
      porque:
        "“Feed” es dar de comer: a las doce puedes ayudar a hacerlo. Lo que no se puede es darles tu propia comida.",
    },
  ],
};
