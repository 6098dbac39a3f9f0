/*
 * Plays a short game in a data folder where each file that can be spared is cut in half or gone,
 * and where the names are in capitals. After logging in, the hero walks about, every window of the
 * catalogue is opened once, the zone changes and the player returns to the choice of heroes. No
 * message box may appear on the way.
 */
#include "OnlineGame.h"

#include "Data/NeededFiles.h"
#include "Interface/Tables/Catalogue.h"
#include "Play/Invitations.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;

namespace {

// The common sprite sets, the maps and the pictures of items are needed, too.
bool IsNeeded(const std::string& name) {
    return LossOf(name) == Loss::Fatal || name.ends_with(".zon") || name.ends_with("char_001.hero") ||
           name.ends_with("npc_000.npc") || name.ends_with("item_icon.dat");
}

void WriteInCapitals(const fs::path& file) {
    auto name = file.filename().string();
    for (char& c : name) c = static_cast<char>(std::toupper(c));
    fs::rename(file, file.parent_path() / name);
}

// Truncates or removes all files that aren't needed, and changes the letter case of all names.
void Spoil(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator{folder / "data"})
        if (!entry.is_directory()) files.push_back(entry.path());
    // The order in which a folder is listed isn't fixed. Sorting makes the same files lose their
    // content in each run.
    std::ranges::sort(files);
    bool cut = false;
    for (const auto& file : files) {
        auto name = file.lexically_relative(folder).string();
        std::ranges::replace(name, '/', '\\');
        if (!IsNeeded(name)) {
            auto content = ReadWholeFile(file).value();
            content.resize(content.size() / 2);
            fs::remove(file);
            // Flips for each file that isn't needed: the first is written back with half its
            // content, the second stays removed, and so on.
            cut = !cut;
            if (!cut) continue;
            WriteWholeFile(file, content);
        }
        WriteInCapitals(file);
    }
    // Inner folders come first, because renaming "data" before them would make their paths
    // invalid.
    for (const char* part : {"data/ext/sdata", "data/ext", "data/char", "data/inter", "data"})
        WriteInCapitals(folder / part);
}

} // namespace

TEST(DamagedFolderTest, ThePlayerGoesOnWithWhatIsLeft) {
    OnlineGame game{{}, false, Spoil};
    game.LogIn("first");
    game.EnterWorld();
    for (int frame = 0; frame < 120; ++frame) game.Frame(frame % 8 == 0);

    auto& client = *game.client;
    for (const auto& entry : WindowCatalogue()) {
        client.ui.windows.ShowWindow(1, entry.id);
        game.Frame(true);
        client.ui.windows.ShowWindow(0, entry.id);
    }
    const int home = client.world.zones.number();
    client.game.chat.SubmitChatLine("/castle");
    game.Until([&] { return client.world.zones.number() != home; });
    SendRestart(client.net);
    game.UntilScreen(Screen::Heroes);
    EXPECT_THAT(game.machine.boxes, testing::IsEmpty());
}
