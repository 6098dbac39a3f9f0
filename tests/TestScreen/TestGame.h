#pragma once
// The stage for features: a world, the game's screen with the player's hands, and a server, without a window
// or a network.
//
//     TestGame game;                                 // or TestGame game{{{560, {"", "Welcome"}}}} with texts
//     Attendance book{game.tools};
//     game.Start();                                  // the windows are there
//     game.server.Says(PacketWriter{250, 2}.u8(3));
//     game.screen.Click({216, 417});
//     EXPECT_THAT(game.server.Heard(), ElementsAre(...));

#include "Interface/Dialogs/AgreeDialog.h"
#include "Play/Chat/ChatCommands.h"
#include "Play/Chat/Hearing.h"
#include "Play/GameTools.h"
#include "TestScreen/TestScreen.h"
#include "TestWorld/EmptyWorld.h"
#include "TestWorld/ServerDouble.h"
#include "World/Inhabitants.h"
#include "World/Landscape.h"

struct TestGame : EmptyWorld {
    static constexpr Milliseconds FrameTime = 17;

    explicit TestGame(const TestScreen::Texts& said = {})
        : EmptyWorld{PixelDepth::Rgb888}, screen{said, nullptr, this} {
        texts = screen.texts;
        screen.hero = [this] { return LookAtHero(world); };
    }

    TestScreen screen;
    ServerDouble server;
    Places& places = screen.places;
    ClientState& state = screen.state;
    InputState& input = screen.input;
    Ui& ui = screen.ui;
    Screenshots screenshots{screen.texts, files.place.path(), "A game whose long name fills the field"};
    Landscape landscape{world, screen.fonts, places};
    Inhabitants inhabitants{world, server.net, state, places};
    Overheads overheads{world, server.net, input, screen.fonts, places};
    Cursors cursors{clock};
    PlayController controller{{.world = world,
                               .travel = inhabitants.travel,
                               .net = server.net,
                               .input = input,
                               .ui = ui,
                               .cursors = cursors,
                               .places = places}};
    Requests requests{ui, server.net, world};
    QuestSteps quests{server.net, requests, places};
    ItemDetail itemDetail{world, server.net, inhabitants.items.requests, ui};
    CharacterMenu characterMenu{places, ui, screen.fonts, world};
    ItemMoves moves{{.world = world, .requests = inhabitants.items.requests, .ui = ui}};
    ServerOptions options{server.net, option, switches};
    Chat chat{{.places = places,
               .world = world,
               .net = server.net,
               .ui = ui,
               .overheads = overheads,
               .options = options,
               .calendar = time}};
    ChatCommands chatCommands{chat};
    Hearing hearing{chat};
    GameTools tools{.places = places,
                    .net = server.net,
                    .world = world,
                    .ui = ui,
                    .state = state,
                    .input = input,
                    .option = option,
                    .screenshots = screenshots,
                    .controller = controller,
                    .itemRequests = inhabitants.items.requests,
                    .itemDetail = itemDetail,
                    .characterMenu = characterMenu,
                    .moves = moves,
                    .requests = requests,
                    .quests = quests,
                    .overheads = overheads,
                    .options = options,
                    .chat = chat};

    // Once the features are there.
    void Start() {
        ui.windows.CreateWindows();
        AddDialogs(ui);
        server.Heard();
        server.log.lines.clear();
    }

    // One frame: everything moves.
    void Frame(Milliseconds passed = FrameTime) {
        Pass(passed);
        places.move.Run(MoveStretch::InWorld);
    }
    void Render() {
        screen.picture.clear();
        const RenderTarget target{screen.picture};
        places.draw.Run(DrawStretch::World, target.Clipped(GameView));
        places.draw.Run(DrawStretch::Interface, target);
    }
};
