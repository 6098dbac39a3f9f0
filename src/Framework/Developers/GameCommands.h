/*
 * Declares the object that registers the commands and carries them out; the table behind Rows
 * leads from a typed word to one of its private methods.
 */
#pragma once
// Chat commands with which developers try out effects, gauges, weather and zones.

#include "Framework/Machine.h"
#include "Play/Chat/ClientCommands.h"
#include "Play/GameTools.h"
#include "World/Landscape.h"

class GameCommands {
public:
    // These are references, so what they name must outlive the commands.
    struct Services {
        const GameTools& game;
        Landscape& landscape;
        const Machine& machine;
    };
    explicit GameCommands(const Services& services);
    // The registered commands call the object they were made by, so a copy would have hooks that
    // still lead to the first one.
    GameCommands(const GameCommands&) = delete;

private:
    using Words = CClientCommand::Words;
    struct Row;
    static const Row Rows[];

    void Say(std::string_view text);
    // Finds a character by its number. When there is none, says so and returns null.
    char_type* CharacterBy(const std::string& number);

    void ShowBigUsage(const Words&);
    void BigSize(const Words& typed);
    void BigSkill(const Words& typed);
    void BigEffect(const Words& typed);
    void BigLocal(const Words& typed);
    void BigBar(const Words& typed);
    void BigTime(const Words& typed);
    void BigName(const Words& typed);
    void BigPoint(const Words& typed);
    void BigReward(const Words& typed);
    void BigRewardSymbol(const Words& typed);
    void ChangeZone(const Words& typed);
    void ReloadZone(const Words&);
    void ShowMessage(const Words& typed);
    void SetNpcImage(const Words& typed);
    void SetCharPState(const Words& typed);
    void ShowBossBuff(const Words& typed);
    void AddOverlay(const Words& typed);
    void SetWeather(const Words& typed);
    void ListCommands(const Words&);
    // For words that are to be known as commands but have no effect, such as "/action".
    void Nothing(const Words&) {}

    const Services m_with;
    World& m_world;
    Ui& m_ui;
    // One hook for each row. Declared last and so destroyed first, before the members that the
    // commands use.
    std::vector<Hook> m_commands;
};
