import type { PreguntasDeUnNivel } from "./tipos.ts";

export const A1: PreguntasDeUnNivel = {
  gramatica: [
    {
      enunciado: "I ___ eighteen years old.",
      opciones: ["have", "am", "has", "is"],
      correcta: 1,
      porque: "La edad se dice con “be”, y con “I” es “am”: “I am eighteen years old”. “Have” es para lo que tienes.",
    },
    {
      enunciado: "How many students ___ in your class?",
      opciones: ["there are", "is there", "are there", "there is"],
      correcta: 2,
      porque:
        "“Students” es plural, así que es “are”. Y en una pregunta “are” se pone delante de “there”: “are there”.",
    },
    {
      enunciado: "My sister ___ in a hospital.",
      opciones: ["works", "work", "working", "to work"],
      correcta: 0,
      porque: "“My sister” es “she”, y con “he”, “she” o “it” el verbo lleva una “s” al final: “she works”.",
    },
  ],
  vocabulario: [
    {
      enunciado: "I have ___ at seven in the morning, before school.",
      opciones: ["lunch", "dinner", "dessert", "breakfast"],
      correcta: 3,
      porque:
        "“Breakfast” es el desayuno. “Lunch” es la comida de mediodía; “dinner”, la cena, y “dessert”, el postre.",
    },
    {
      enunciado: "My mother's brother is my ___.",
      opciones: ["uncle", "aunt", "cousin", "nephew"],
      correcta: 0,
      porque: "El hermano de tu madre es tu tío: “uncle”. “Aunt” es tía; “cousin”, primo, y “nephew”, sobrino.",
    },
    {
      enunciado: "I'm very thirsty. Can I have some ___, please?",
      opciones: ["bread", "cheese", "water", "meat"],
      correcta: 2,
      porque: "“Thirsty” es que tienes sed, así que pides agua: “water”. Si tuvieras hambre dirías “hungry”.",
    },
  ],
  lectura: [
    {
      texto: "My name is Anna. I go to school by bus. On Fridays my father takes me in his car.",
      enunciado: "How does Anna go to school on Mondays?",
      opciones: ["By car", "By bus", "By bike", "By train"],
      correcta: 1,
      porque: "Va en autobús: “I go to school by bus”. En el coche de su padre va sólo los viernes.",
    },
    {
      texto: "The shop opens at nine and closes at six. On Saturdays it closes at two. It does not open on Sundays.",
      enunciado: "When does the shop close on Saturdays?",
      opciones: ["At nine", "At six", "At ten", "At two"],
      correcta: 3,
      porque: "Lo dice la segunda frase: “On Saturdays it closes at two”. A las seis cierra los demás días.",
    },
    {
      texto: "Tom has a black dog and two white cats. The dog sleeps in the kitchen. The cats sleep on Tom's bed.",
      enunciado: "Where do the white animals sleep?",
      opciones: ["In the kitchen", "In the garden", "On the bed", "On the chair"],
      correcta: 2,
      porque: "Los blancos son los gatos, “two white cats”, y duermen en la cama de Tom: “on Tom's bed”.",
    },
  ],
};
