#pragma once
// Words of the chat with which developers try what the game shows: effects, gauges, weather, zones.

#include "Framework/Machine.h"
#include "Play/GameTools.h"
#include "World/Landscape.h"

class GameCommands {
public:
    struct Services {
        const GameTools& game;
        Landscape& landscape;
        const Machine& machine;
        std::function<void(int order)> orderWeather;
    };
    explicit GameCommands(const Services& services);
    GameCommands(const GameCommands&) = delete;

private:
    using Words = CClientCommand::Words;

    void Say(std::string_view text);
    // The one whose number is the word; nothing after it has said that there is none.
    char_type* CharacterBy(const std::string& number);

    void BigLocal(const Words& typed);
    void BigName(const Words& typed);
    void BigPoint(const Words& typed);
    void ChangeZone(const Words& typed);
    void SetCharPState(const Words& typed);
    void SetWeather(const Words& typed);

    const Services m_with;
    World& m_world;
    Ui& m_ui;
    const Hook m_commands;
};
