import type { PreguntasDeUnNivel } from "./tipos.ts";

export const C1: PreguntasDeUnNivel = {
  gramatica: [
    {
      enunciado: "Hardly ___ down when the phone rang.",
      opciones: ["we had sat", "had we sat", "we have sat", "have we sat"],
      correcta: 1,
      porque:
        "Cuando la frase empieza por “hardly”, el auxiliar va delante del sujeto, como en una pregunta: “hardly had we sat down”.",
    },
    {
      enunciado: "If I had accepted that job, I ___ in Berlin now.",
      opciones: ["would have lived", "had been living", "would be living", "will be living"],
      correcta: 2,
      porque:
        "La condición es del pasado, pero la consecuencia es de ahora, “now”: por eso “would be living”, y no “would have lived”.",
    },
    {
      enunciado: "___ the report twice, she still could not find the mistake.",
      opciones: ["After read", "Have read", "To have read", "Having read"],
      correcta: 3,
      porque:
        "“Habiendo leído” es “having read”: lo primero que hizo, antes de lo demás. Detrás de “after” iría “reading”: “after reading”.",
    },
  ],
  vocabulario: [
    {
      enunciado: "The film lasts three hours, but it never ___: I didn't look at my watch once.",
      opciones: ["pulls", "hauls", "drags", "tows"],
      correcta: 2,
      porque:
        "Todas son tirar o arrastrar, pero sólo “drag” se dice de lo que se hace largo: “the film drags” es que se hace eterna.",
    },
    {
      enunciado: "The new evidence ___ doubt on his story.",
      opciones: ["casts", "puts", "gives", "makes"],
      correcta: 0,
      porque: "Poner algo en duda es “cast doubt on” algo. “Put”, “give” y “make” no se juntan así con “doubt”.",
    },
    {
      enunciado: "His excuse was so ___ that nobody believed it.",
      opciones: ["skinny", "flimsy", "faint", "mild"],
      correcta: 1,
      porque:
        "Una excusa que no se sostiene es “flimsy”. “Skinny” es flaco; “faint” se dice de un sonido o una luz débiles, y “mild”, de un sabor o un clima suaves.",
    },
  ],
  lectura: [
    {
      texto:
        "The committee praised the plan's ambition, its elegance and its author, and then asked, almost in passing, whether anyone had worked out who would pay.",
      enunciado: "What did the committee think of the plan?",
      opciones: [
        "It overlooked something basic.",
        "It ought to be more ambitious.",
        "It deserved to go ahead at once.",
        "It was the work of a beginner.",
      ],
      correcta: 0,
      porque:
        "Tras los elogios llega lo importante, dicho como de paso, “in passing”: nadie ha pensado quién lo paga. Falta lo más básico.",
    },
    {
      texto:
        "Critics who dismiss the novel as old-fashioned miss the point. Its author borrows the manners of another century precisely to show how little we have changed.",
      enunciado: "Why does the author write in an old style?",
      opciones: [
        "To win over the critics",
        "To suggest people are still the same",
        "To show that life used to be better",
        "To make fun of an earlier century",
      ],
      correcta: 1,
      porque:
        "“How little we have changed” es lo poco que hemos cambiado: el estilo antiguo sirve para que nos reconozcamos en él.",
    },
    {
      texto:
        "I would not go so far as to call the trip a disaster. We did, after all, get there, and most of our luggage eventually joined us.",
      enunciado: "How did the trip go?",
      opciones: [
        "Much as they had planned",
        "Well, apart from the weather",
        "Badly, though they arrived",
        "So badly that they turned back",
      ],
      correcta: 2,
      porque:
        "Lo dice quitándole hierro: llegaron, pero las maletas tardaron, y no todas aparecieron, “most of our luggage”. Fue mal.",
    },
  ],
};
