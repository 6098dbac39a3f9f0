/*
 * Turns a celebration word that the player types into one of its answers, or drops the line, and
 * shows a firework over a character who is heard saying such an answer. Type handles the typed
 * line and Hear the spoken ones; both compare with the game's texts through Says.
 */
#include "Play/Chat/EventWords.h"

#include "World/Effects/EffectNumbers.h"
#include "World/SpecialZones.h"

namespace {

constexpr int WeddingWords = 284, WeatherWords = 285;
constexpr int Typed = 2; // the first texts of a group can be typed; the answers follow
// So the wedding's answer is text 2, and those for the weather are texts 2 to 6.
constexpr int WeatherAnswers = 5;

} // namespace

EventWords::EventWords(Chat& chat) : m_chat{chat} {
    m_hooks = {
        chat.steps.Add(ChatStep::Events, [this](std::string& line) { return Type(line); }),
        chat.OnHeard.Add([this](char_type& speaker, std::string_view text) { Hear(speaker, text); }),
    };
}

bool EventWords::Says(int group, int first, int count, std::string_view line) const {
    for (int i = first; i < first + count; ++i)
        if (const auto& word = m_chat.Text(group, i); !word.empty() && line == word) return true;
    return false;
}

// True when the line isn't sent.
bool EventWords::Type(std::string& line) {
    const auto& world = m_chat.world;
    const auto* zone = world.zones.current();
    const bool atWedding =
        world.ask.wedding() && zone && IsWeddingPlace(zone->AreaOf(world.hero().motion.at));
    const int group = atWedding && Says(WeddingWords, 0, Typed, line)                       ? WeddingWords
                      : world.ask.celebratedWeather() && Says(WeatherWords, 0, Typed, line) ? WeatherWords
                                                                                            : 0;
    if (group == 0) return false;
    // Below gets a larger bound the more players are in view, so in a crowd fewer lines get
    // through.
    if (world.random.Below(PlayersInView()) != 0) return true;
    line = m_chat.Text(group, Typed + (group == WeatherWords ? world.random.Below(WeatherAnswers) : 0));
    // Clears the last line in FloodGuard, so that a word that was heard doesn't count towards the
    // mute.
    m_chat.AllowRepeat();
    return false;
}

void EventWords::Hear(char_type& speaker, std::string_view text) const {
    const auto& ask = m_chat.world.ask;
    if ((ask.wedding() && Says(WeddingWords, Typed, 1, text)) ||
        (ask.celebratedWeather() && Says(WeatherWords, Typed, WeatherAnswers, text)))
        m_chat.world.effects.spawn_effect({.effect = EffectNumber::Firework, .on = speaker});
}

int EventWords::PlayersInView() const {
    // The hero counts too, so the bound in Type is at least 1.
    int players = 1;
    for (const char_type& other : m_chat.world.characters.others())
        players += IsPlayer(other.id()) && other.placed() && GameView.contains(other.screen());
    return players;
}
