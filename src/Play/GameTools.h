#pragma once
// What every feature of the game is handed. Each takes from it what it needs and includes the header of that;
// clock, chance, sounds, tables and the log are the world's.
//
// This is the only list: start-up and the tests give the GameServices, and GameTools.cpp builds the rest.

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
    const ImgProcess& textures; // by number
    CFenNetMngr& net;
    World& world;
    Ui& ui;
    ClientExit& exit;
    const Clock& calendar;
    bool inHouse = false;
    std::function<void()> saveOptions = [] {};
    std::function<void()> openHomePage = [] {}; // and makes room for it
};

struct GameTools : GameServices {
    explicit GameTools(const GameServices& given);
    GameTools(const GameTools&) = delete;
    ~GameTools();

private:
    // What is built here. It goes in reverse.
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
    PlayController& controller; // the hero's
    ItemDetail& itemDetail;
    ItemMoves& moves;
    CharacterMenu& characterMenu; // on other players
    Chat& chat;
    ScreenTexts& screenTexts;
    EventWords& eventWords;
};
