#pragma once
// Everything that a feature of the game can use. Include the headers of the tools that you need. The clock,
// random numbers, sounds, tables and the log are in `world`.
//
// This is the only list: start-up and tests pass in the GameServices, and GameTools.cpp creates the rest.

#include "Interface/Controls.h"
#include "Interface/Ui.h"
#include "Interface/Window.h"
#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/ClientState.h"
#include "Places/InputState.h"
#include "Places/PlaceHooks.h"
#include "World/World.h"

class CharacterMenu;
class Chat;
class Cursors;
class EventWords;
class GuildMarks;
class HeroTravel;
class Inhabitants;
class ItemDetail;
class ItemMoves;
class Invitations;
class ItemRequests;
class Landscape;
class NpcServices;
class Overheads;
class PlayController;
class QuestSteps;
class Screenshots;
class ScreenTexts;
class ServerOptions;
struct GameOption;
struct GameOptionSwitches;
struct InvitationRow;
using Invitation = std::shared_ptr<const InvitationRow>;

struct GameServices {
    Places& places;
    ClientState& state;
    InputState& input;
    GameOption& option;
    GameOptionSwitches& switches;
    Screenshots& screenshots;
    CFontMng& fonts;
    const ImgProcess& textures; // indexed by number
    CFenNetMngr& net;
    World& world;
    Ui& ui;
    ClientExit& exit;
    const Clock& calendar;
    bool inHouse = false;
    std::function<void()> saveOptions = [] {};
    std::function<void()> openShopPage = [] {}; // in the browser, for which it also makes room
};

struct GameTools : GameServices {
    explicit GameTools(const GameServices& given);
    GameTools(const GameTools&) = delete;
    ~GameTools();

private:
    // The tools that are created here, to be destroyed in reverse order.
    std::vector<std::shared_ptr<void>> m_built;
    template <typename T, typename... Arguments>
    T& Build(Arguments&&... arguments);

public:
    Landscape& landscape;
    Inhabitants& inhabitants;
    HeroTravel& travel;
    ItemRequests& itemRequests;
    GuildMarks& marks;
    Overheads& overheads;
    ServerOptions& options;
    Invitations& invitations;
    NpcServices& services;
    QuestSteps& quests;
    Cursors& cursors;
    PlayController& controller; // controls the hero
    ItemDetail& itemDetail;
    ItemMoves& moves;
    CharacterMenu& characterMenu; // the menu on other players
    Chat& chat;
    ScreenTexts& screenTexts;
    EventWords& eventWords;
};
