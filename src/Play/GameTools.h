#pragma once
// What every feature of the game is handed. Each takes from it what it needs; clock, chance, sounds, tables
// and the log are the world's.

#include "Graphic/Screenshot.h"
#include "Interface/Ui.h"
#include "Network/CFenNetMngr.h"
#include "Places/ClientState.h"
#include "Places/InputState.h"
#include "Places/PlaceHooks.h"
#include "Play/CharacterMenu.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Play/Items/ItemDetail.h"
#include "Play/Items/ItemMoves.h"
#include "Play/NpcServices.h"
#include "Play/PlayController.h"
#include "Play/QuestSteps.h"
#include "Support/ErrorMsg.h"
#include "Support/GameOption.h"

struct GameTools {
    Places& places;
    CFenNetMngr& net;
    World& world;
    Ui& ui;
    CFontMng& fonts;
    const ImgProcess& textures; // by number
    ClientState& state;
    InputState& input;
    GameOption& option;
    ClientExit& exit;
    Screenshots& screenshots;
    PlayController& controller; // the hero's
    HeroTravel& travel;
    ItemRequests& itemRequests;
    ItemDetail& itemDetail;
    CharacterMenu& characterMenu; // on other players
    ItemMoves& moves;
    Invitations& invitations;
    NpcServices& services;
    QuestSteps& quests;
    Overheads& overheads;
    GuildMarks& marks;
    ServerOptions& options;
    Chat& chat;
};
