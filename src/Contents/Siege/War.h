#pragma once
// Data about the current siege, and about the hero's role in it. All parts of this feature share one
// object.

#include "Siege/SiegeLog.h"
#include "Siege/SiegeState.h"
#include "Support/At.h"
#include "World/World.h"

struct War : SiegeState {
    explicit War(const World& itsWorld) : world{itsWorld} {}

    const World& world;
    bool runs = false; // while it is false all countdowns show 0
    Deadline ends;
    bool allRows = false; // show all rows of the scoreboard
    std::function<XLog&()> openLog = [this]() -> XLog& { return world.log; };

    void Log(PacketReader in) const {
        WriteSiegeLine(openLog(), in, guild(), [this](int castle) { return NameOf(castle); });
    }
    std::uint16_t guild() const { return world.hero().identity.guild; }
    std::optional<int> field() const { return Castles::OfField(world.zones.number()); }
    std::optional<int> here() const { return Castles::OfZone(world.zones.number()); }
    // The hero's side in the fight for the castle to which the zone belongs.
    Standing HeroHere() const {
        const auto castle = here();
        return castle ? At(StandingOf(guild()), *castle) : Standing{};
    }
    int Left(const Deadline& deadline) const {
        return runs ? static_cast<int>(deadline.Left(world.now()) / 1000) : 0;
    }
    bool blinks() const { return world.now() / 500 % 2 == 1; }
    // The colon blinks.
    std::string Clock(int seconds) const {
        return Sprintf(blinks() ? "%02d$D:$0%02d$D:$0%02d" : "%02d %02d %02d", seconds / 3600,
                       seconds / 60 % 60, seconds % 60);
    }
    std::string NameOf(int castle) const {
        constexpr int first = 4;
        return world.texts.GetGameText(227, first + castle);
    }
};
