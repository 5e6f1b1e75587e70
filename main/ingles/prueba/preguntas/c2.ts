import type { PreguntasDeUnNivel } from "./tipos.ts";

export const C2: PreguntasDeUnNivel = {
  gramatica: [
    {
      enunciado: "___ for her help, I would still be looking for a job.",
      opciones: ["Were it not", "Not being", "Weren't it", "If not being"],
      correcta: 0,
      porque:
        "“De no ser por” es “were it not for”, lo mismo que “if it were not for”. Con el verbo delante, “not” no se contrae: “weren't it” no vale.",
    },
    {
      enunciado: "He hid the letter ___ his mother find it.",
      opciones: ["unless", "so that", "in case", "lest"],
      correcta: 3,
      porque:
        "“Lest” es “para que no”, y detrás lleva el verbo sin “s”: “lest she find it”. Con “in case” sería “in case she found it”.",
    },
    {
      enunciado: "The doctor demanded that he ___ moved to another room at once.",
      opciones: ["to be", "be", "being", "been"],
      correcta: 1,
      porque:
        "Detrás de “demand that” va el verbo tal cual, sin “to” y sin conjugar: “that he be moved”. Es el subjuntivo inglés.",
    },
  ],
  vocabulario: [
    {
      enunciado: "The minister's apology rang ___: nobody believed a word of it.",
      opciones: ["vacant", "blank", "void", "hollow"],
      correcta: 3,
      porque:
        "Todas son vacío, pero lo que suena falso “rings hollow”. “Vacant” es un puesto o un asiento libre, y “blank”, una hoja en blanco.",
    },
    {
      enunciado: "She doesn't ___ her words: if your work is bad, she says so.",
      opciones: ["mince", "chop", "slice", "grind"],
      correcta: 0,
      porque:
        "“Not mince your words” es no andarse con rodeos. “Mince” es picar, como la carne; “chop”, “slice” y “grind” también cortan o muelen, pero no palabras.",
    },
    {
      enunciado: "He has a ___ for putting nervous people at ease.",
      opciones: ["grip", "grasp", "knack", "craft"],
      correcta: 2,
      porque:
        "“A knack for” algo es tener maña para ello, sin haberlo estudiado. “Grip” y “grasp” son agarrar o entender, y “craft”, un oficio.",
    },
  ],
  lectura: [
    {
      texto:
        "To call him modest would be to mistake silence for humility: he kept quiet about his triumphs only because he assumed that everyone had already heard of them.",
      enunciado: "What does the writer suggest about the man?",
      opciones: [
        "He had little to be proud of.",
        "He had a high opinion of himself.",
        "He was embarrassed by his success.",
        "He was humbler than people thought.",
      ],
      correcta: 1,
      porque:
        "Callaba por vanidad, no por modestia: daba por hecho que todo el mundo conocía ya sus triunfos. Por eso sería un error llamarlo “modest”.",
    },
    {
      texto:
        "The reform was hailed as a clean break with the past. In one respect it has been: nobody can now be found who remembers having supported it.",
      enunciado: "What have the people who backed the reform done?",
      opciones: [
        "They have gone on defending it.",
        "They have asked for another one.",
        "They have left the country.",
        "They have quietly disowned it.",
      ],
      correcta: 3,
      porque:
        "Es ironía: no es que lo hayan olvidado, es que ya nadie admite haberla apoyado. Eso es “disown”: no reconocer como tuyo lo que lo fue.",
    },
    {
      texto:
        "My aunt's cooking was the stuff of legend, though not of the kind one repeats in front of her. Guests who came back did so out of love.",
      enunciado: "What was the aunt's cooking like?",
      opciones: ["It was dreadful.", "It was delicious.", "It was old-fashioned.", "It was never the same."],
      correcta: 0,
      porque:
        "Quien volvía lo hacía por cariño, “out of love”, no por la comida. Y lo que se contaba de ella no se podía decir delante: era malísima.",
    },
  ],
};
