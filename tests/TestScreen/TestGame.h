#pragma once
// A game for testing features: a world, the game's screen with the player's input, and a server, all without
// a window or a network.
//
//     TestGame game;                                 // or TestGame game{{{560, {"", "Welcome"}}}} with texts
//     Attendance book{game.tools};
//     game.Start();                                  // creates the windows
//     game.server.Says(PacketWriter{250, 2}.u8(3));
//     game.screen.Click({216, 417});
//     EXPECT_THAT(game.server.Heard(), ElementsAre(...));

#include "Graphic/Screenshot.h"
#include "Interface/Dialogs/AgreeDialog.h"
#include "Play/GameTools.h"
#include "TestScreen/TestScreen.h"
#include "TestWorld/EmptyWorld.h"
#include "TestWorld/ServerDouble.h"

struct TestStage : EmptyWorld {
    explicit TestStage(const TestScreen::Texts& said)
        : EmptyWorld{PixelDepth::Rgb888}, screen{said, nullptr, this} {
        texts = screen.texts;
        screen.hero = [this] { return LookAtHero(world); };
        screen.ui.hearsServer = [this] { return server.net.isPolling(); };
    }

    RecordedExit exit;
    TestScreen screen;
    ServerDouble server;
    ImgProcess textures;
    Screenshots screenshots{screen.texts, files.place.path(), "A game whose long name fills the field"};
};

struct TestGame : TestStage, GameTools {
    static constexpr Milliseconds FrameTime = 17;

    explicit TestGame(const TestScreen::Texts& said = {})
        : TestStage{said}, GameTools{{.places = screen.places,
                                      .state = screen.state,
                                      .input = screen.input,
                                      .option = TestStage::option,
                                      .switches = TestStage::switches,
                                      .screenshots = TestStage::screenshots,
                                      .fonts = screen.fonts,
                                      .textures = TestStage::textures,
                                      .net = server.net,
                                      .world = TestStage::world,
                                      .ui = screen.ui,
                                      .exit = TestStage::exit.exit,
                                      .calendar = time}} {}

    const GameTools& tools = *this;
    using TestStage::exit, TestStage::option, TestStage::screenshots, TestStage::switches,
        TestStage::textures, TestStage::world;

    // Call it after the features were created.
    void Start() {
        ui.windows.CreateWindows();
        AddDialogs(ui);
        server.Heard();
        server.log.lines.clear();
    }

    // Runs one frame.
    void Frame(Milliseconds passed = FrameTime) {
        Pass(passed);
        places.move.Run(MoveStretch::InWorld);
    }
    // Puts an item into the bag.
    void Give(int slot, equip_data thing) {
        if (thing.serial == 0) thing.serial = 40'000 + static_cast<std::uint32_t>(thing.id);
        thing.amount = std::max(thing.amount, 1);
        thing.name = "Thing";
        (void)world.items.Put({ItemContainer::Inventory, slot}, thing);
    }
    // Returns the newest notice and removes all of them.
    std::string TakeNotice() {
        const auto lines = world.notices.lines();
        world.notices.clear_notice_lines();
        return lines.empty() ? "" : lines.back();
    }
    void Render() {
        screen.picture.clear();
        const RenderTarget target{screen.picture};
        places.draw.Run(DrawStretch::World, target.Clipped(GameView));
        places.draw.Run(DrawStretch::Interface, target);
    }
};
