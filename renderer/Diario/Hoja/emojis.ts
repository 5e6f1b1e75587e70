const juntos = (lista: string): readonly string[] => lista.split(" ");

export const GRUPOS_DE_EMOJIS = [
  { nombre: "Cómo fue", emojis: juntos("😄 🙂 😌 🥳 😅 🙃 😐 🫤 🙁 😞 😭 😤 🥹 🫠 🫥 🫨 😰 😳 🤯 😑 🥱 😶") },
  { nombre: "El día", emojis: juntos("☀️ 🌤️ ☁️ 🌧️ ⛈️ ❄️ 🌈 🌙 ⭐ 🌅 🌇 🕐 📅 ⏳ 🔔 💧 🍂 🌸") },
  { nombre: "Estudio", emojis: juntos("📚 📖 ✏️ 📝 📄 🗂️ 🔖 📌 🎓 🧠 💡 🔬 🧪 🩺 🦴 🩻 ❤️‍🩹 📊 🧮 💻 🖊️ 🗣️") },
  { nombre: "Cómo salió", emojis: juntos("✅ ❌ ⚠️ 🔥 🎯 📈 📉 💪 🐢 🚀 🧩 🔁 ❓ ✨ 🏁 🥇 💯 🫡") },
  { nombre: "Gente", emojis: juntos("👩 👨 👩‍⚕️ 👩‍🏫 👥 👋 🤝 🫂 🫶 🫰 💬 📞 💌 ❤️ 🩷 🩵 🩶 🏠 🐕 🐈") },
  { nombre: "Cuerpo", emojis: juntos("🛌 😴 🚿 🥗 🍎 ☕ 🍫 🥤 💊 🩹 🏃 🧘 🚶 🚲 🪫 🧴 🦷 👀") },
  { nombre: "Cosas", emojis: juntos("🎵 🎧 📺 🎬 🎮 📷 🚗 🚌 🛒 💶 🎁 🌱 🌻 🪴 🪩 🫧 🛜 🪼 🧸 🕯️") },
] as const;
