/*
 * Builds the shared parts of the game inside one struct, from top to bottom. `with` takes the
 * caller's services, the parts below receive those services and parts built before them, and
 * `tools` gathers both at the end. The order of the members is the order of construction, and
 * destruction runs backwards, so a part may use only what stands above it. The services are mostly
 * references, and what they refer to must outlive the core.
 */
#pragma once
// What the game's features stand on: the zone and who is in it, the hero, chat, questions, how items move.
// The client and the tests build it alike, and hand its `tools` to every feature.

#include "Play/Chat/ChatCommands.h"
#include "Play/Chat/EventWords.h"
#include "Play/Chat/Hearing.h"
#include "Play/Chat/ScreenTexts.h"
#include "Play/GameTools.h"
#include "World/Inhabitants.h"
#include "World/Landscape.h"

struct GameServices {
    Places& places;
    ClientState& state;
    InputState& input;
    GameOption& option;
    GameOptionSwitches& switches;
    Screenshots& screenshots;
    CFontMng& fonts;
    const ImgProcess& textures;
    CFenNetMngr& net;
    World& world;
    Ui& ui;
    ClientExit& exit;
    const Clock& calendar;
    bool inHouse = false;
    // The default does nothing, so it can be called without a test when the caller has nowhere to
    // save.
    std::function<void()> saveOptions = [] {};
};

struct GameCore {
    explicit GameCore(GameServices given) : with{std::move(given)} {}
    // This rules out moving as well, so the core keeps one address. screenTexts relies on that,
    // since its hooks hold its own address.
    GameCore(const GameCore&) = delete;

    // Must stay first: the initialisers below read it and would otherwise use an object that isn't
    // built yet.
    const GameServices with;

    Landscape landscape{with.world, with.fonts, with.places};
    // Lends its `travel` to the controller and its item requests to itemDetail and moves, so it
    // has to stand above all three.
    Inhabitants inhabitants{with.world, with.net, with.state, with.places};
    GuildMarks marks{with.world, with.net, with.ui.images, with.places};
    Overheads overheads{with.world, with.net, with.input, with.fonts, marks, with.places};
    // invitations takes the options and quests takes the invitations, which fixes the order of
    // these members.
    ServerOptions options{with.net, with.option, with.switches};
    Invitations invitations{with.ui, with.net, with.world, with.places, options};
    NpcServices services{with.world.log};
    QuestSteps quests{with.net, invitations, with.places};
    Cursors cursors{with.world.clock};
    PlayController controller{{.world = with.world,
                               .travel = inhabitants.travel,
                               .net = with.net,
                               .input = with.input,
                               .ui = with.ui,
                               .cursors = cursors,
                               .places = with.places}};
    ItemDetail itemDetail{with.world, with.net, inhabitants.items.requests, with.ui};
    ItemMoves moves{{.world = with.world, .requests = inhabitants.items.requests, .ui = with.ui}};
    CharacterMenu characterMenu{with.places, with.ui, with.fonts, with.world};
    // Needs overheads, marks and options from above, and is itself needed by the four members that
    // follow.
    Chat chat{{.places = with.places,
               .world = with.world,
               .net = with.net,
               .ui = with.ui,
               .overheads = overheads,
               .marks = marks,
               .options = options,
               .calendar = with.calendar,
               .inHouse = with.inHouse,
               .saveOptions = with.saveOptions}};
    // These four aren't handed on through `tools`. hearing and screenTexts, for example, are
    // driven by the packets they register for.
    ChatCommands chatCommands{chat};
    Hearing hearing{chat};
    ScreenTexts screenTexts{chat, with.fonts};
    EventWords eventWords{chat};

    // Stays last because it names parts from the whole struct. A new part must be added above and
    // entered here before a feature can reach it through `tools`.
    const GameTools tools{.places = with.places,
                          .net = with.net,
                          .world = with.world,
                          .ui = with.ui,
                          .fonts = with.fonts,
                          .textures = with.textures,
                          .state = with.state,
                          .input = with.input,
                          .option = with.option,
                          .exit = with.exit,
                          .screenshots = with.screenshots,
                          .controller = controller,
                          .travel = inhabitants.travel,
                          .itemRequests = inhabitants.items.requests,
                          .itemDetail = itemDetail,
                          .characterMenu = characterMenu,
                          .moves = moves,
                          .invitations = invitations,
                          .services = services,
                          .quests = quests,
                          .overheads = overheads,
                          .marks = marks,
                          .options = options,
                          .chat = chat};
};
