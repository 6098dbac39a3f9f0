#pragma once
// Everything the client knows about the world around the hero. Features get a reference to it.

#include "Data/SpriteSets.h"
#include "Data/Tables/GameData.h"
#include "Places/Questions.h"
#include "Support/Format.h"
#include "Support/Moment.h"
#include "World/Animator.h"
#include "World/CharacterSounds.h"
#include "World/CharacterTable.h"
#include "World/Effects/Effects.h"
#include "World/Items/Items.h"
#include "World/Items/Jewels.h"
#include "World/Items/TimedBags.h"
#include "World/Notices.h"
#include "World/OwnCharData.h"
#include "World/ServersChoice.h"
#include "World/WorldView.h"
#include "World/Zones.h"

struct WorldServices {
    ImageSource files;
    const GameData& data;
    SpriteSets& sprites;
    C_Sound& sound;
    const FrameClock& clock;
    Random& random;
    XLog& log;
    const TextDeal& texts;
};

// The health of the character whom the hero has selected.
struct TargetGauge {
    std::uint32_t id = NoCharacter;
    std::uint32_t hit = 0, max_hit = 0;
    bool known = false; // the server has sent it
};

enum class Meal { Hit = 1, Mana }; // which of the two the food restores, in the server's numbers

struct World : WorldServices { // doesn't move in memory, as others keep references to it
    explicit World(const WorldServices& services) : WorldServices{services} {}
    World(const World&) = delete;

    CharacterTable characters;
    OwnCharData own;
    Items items;
    Jewels jewels;
    TimedBags bags;
    Questions ask;
    Effects effects{*this};
    WorldView view;
    TargetGauge gauge;
    ServersChoice choice{*this};
    int soundMode = 0; // 1: a festival is on, with its own music
    Zones zones{files, data.zones, clock};
    Notices notices{clock};
    Animator animator{data.hugeMobs, clock, random, log};
    CharacterSounds sounds{sound, data, characters, clock};

    // Removes all characters and everything known about the hero.
    void Clear() {
        for (char_type& character : characters.all()) characters.reset_char(character);
        own = {};
        items.Clear();
        jewels = {};
        bags.Clear();
        gauge = {};
        choice.Forget();
        soundMode = 0;
    }

    // Events around the hero.
    Event<void(const char_type& boss)> OnBoss; // a boss has appeared
    Event<void(int order)> OnWeather;          // the weather changes; Sky lists the orders
    Event<void(bool fall)> OnPetals;           // petals fall from now on, or no longer

    // Events of the hero. For other characters see characters.OnLeave.
    Event<void()> OnEntered;    // everything is loaded: the game's screen can open
    Event<void()> OnIntroduced; // the server sends all data about the hero again
    Event<void()> OnHero;       // the hero's record was filled again
    Event<void()> OnArrived;    // the hero is at another place: windows that belong to the old one close
    Event<void()> OnHealth;     // health or mana has changed
    Event<void()> OnStruck;     // a beast has hit the hero, which interrupts what the player is reading
    Event<void()> OnMatch;      // a match in an arena begins, or has its result: the player has to see it
    Event<void()> OnDeath;      // the server says that the hero dies
    Event<void(Meal)> OnMeal;   // the hero has eaten
    Event<void()> OnMerit;      // merit was gained or lost

    // Shows the player a text of the game with these values. Most texts say why something isn't possible.
    template <typename... Values>
    void Tell(TextId text, Colour flash = NoticeColour::Red, const Values&... values) {
        if (text.group < 0) return;
        const std::string& words = texts.GetGameText(text);
        if constexpr (sizeof...(values) == 0)
            notices.add_notice_line(words, flash);
        else
            notices.add_notice_line(Sprintf(words, values...), flash);
    }

    char_type& hero() { return characters.hero(); }
    const char_type& hero() const { return characters.hero(); }

    // The present. It also says what the hero does, for questions to the server (Awaited.h).
    Moment now() const { return {clock.GetElapsedMs(), m_turns, m_steps, m_offers > 0}; }
    void BeginTurn() { ++m_turns; } // with a trade, a match or a journey
    void BeginJourney() {
        choice.OnJourney();
        BeginTurn();
    }
    void CountStep() { ++m_steps; }
    // While this lives, what the player asks the server for is something that a person in the world offers.
    class Offer {
    public:
        explicit Offer(World& world) : m_offers{world.m_offers} { ++m_offers; }
        Offer(const Offer&) = delete;
        ~Offer() { --m_offers; }

    private:
        int& m_offers;
    };

private:
    int m_turns = 0, m_steps = 0, m_offers = 0;
    Hook m_money = ask.money.Add([this] { return own.gold; });
    Hook m_match = OnMatch.Add([this] { BeginTurn(); });
    Hook m_leaving = characters.OnLeave.Add([this](const char_type& character) {
        // The gauge keeps the number, as the same character may come back.
        if (gauge.id == character.id()) gauge.known = false;
        effects.RemoveEffectsOfOwner(character.id());
        if (auto* zone = zones.current()) zone->restore_object_masks(character.id());
    });
    Hook m_renumbering = characters.OnRenumbered.Add([this](std::uint32_t from, std::uint32_t to) {
        effects.ChangeOwner(from, to);
        if (auto* zone = zones.current()) zone->ChangeOwner(from, to);
        if (gauge.id == from) gauge.id = to;
    });
};
