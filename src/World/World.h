#pragma once
// What the client knows of the world that the hero is in. Whoever has to do with it is handed this.

#include "Data/SpriteSets.h"
#include "Data/Tables/GameData.h"
#include "Places/Questions.h"
#include "Support/Format.h"
#include "World/Animator.h"
#include "World/CharacterSounds.h"
#include "World/CharacterTable.h"
#include "World/Effects/Effects.h"
#include "World/Items/Items.h"
#include "World/Items/Jewels.h"
#include "World/Items/TimedBags.h"
#include "World/Notices.h"
#include "World/OwnCharData.h"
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

// What the server tells of the one whom the hero has chosen.
struct TargetGauge {
    std::uint32_t id = NoCharacter;
    std::uint32_t hit = 0, max_hit = 0;
    bool known = false; // the server has told
};

enum class Meal { Hit, Mana }; // which of the two it gives back

struct World : WorldServices { // stays where it is: everything holds it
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
    int soundMode = 0; // 1: a festival has music of its own
    Zones zones{files, data.zones, clock};
    Notices notices{clock};
    Animator animator{data.hugeMobs, clock, random, log};
    CharacterSounds sounds{sound, data, characters, clock};

    // Nobody is left, and nothing known of the hero.
    void Clear() {
        for (char_type& character : characters.all()) characters.reset_char(character);
        own = {};
        items.Clear();
        jewels = {};
        bags.Clear();
        gauge = {};
        soundMode = 0;
    }

    // What happens around him.
    Event<void(const char_type& boss)> OnBoss; // has come
    Event<void(int order)> OnWeather;          // what the sky does next: see Sky

    // What happens to the hero; characters.OnLeave tells who goes.
    Event<void()> OnEntered;    // nothing is missing any more: the game's screen can open
    Event<void()> OnIntroduced; // the server tells of him anew: all that he has comes after it
    Event<void()> OnHero;       // his record has been filled anew
    Event<void()> OnArrived;    // he stands somewhere else: what was open there closes
    Event<void()> OnHealth;     // he has gained or lost some of it
    Event<void()> OnStruck;     // by a beast: it interrupts whatever the player looks at
    Event<void()> OnDeath;      // the server has told him that he dies
    Event<void(Meal)> OnMeal;   // he has eaten
    Event<void()> OnMerit;      // he has gained or lost some of it

    // Tells the player a text of the game, filled with the values. Most say why something doesn't happen.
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
    Milliseconds now() const { return clock.GetElapsedMs(); }

private:
    Hook m_money = ask.money.Add([this] { return own.gold; });
    Hook m_leaving = characters.OnLeave.Add([this](const char_type& character) {
        effects.RemoveEffectsOfOwner(character.id());
        if (auto* zone = zones.current()) zone->restore_object_masks(character.id());
    });
    Hook m_renumbering = characters.OnRenumbered.Add([this](std::uint32_t from, std::uint32_t to) {
        effects.ChangeOwner(from, to);
        if (gauge.id == from) gauge.id = to;
    });
};
