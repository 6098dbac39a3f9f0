#include "TestMachine.h"

#include "Framework/GameFiles.h"
#include "Framework/LoadingSteps.h"
#include "Interface/SharedImages.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Everything that the client reads before the front end appears, on the test's own thread.
struct Loading {
    RecordedLog log;
    RecordedErrors errors;
    DataFolder folder;
    LoadingPlaces loading;
    GameFiles files;
    CImageBox images;
    std::vector<std::string> lines;

    explicit Loading(const fs::path& game)
        : folder{game, TestFolder::TextMask, log, errors}, files{{folder, PixelDepth::Rgb888}, {}, loading},
          images{{folder, PixelDepth::Rgb888}} {
        auto shared = loading.Add(LoadingPlace::ButtonSets, [&] { LoadSharedImages(images); });
        files.LoadFirst();
        for (const auto& act : LoadingSteps(loading)) {
            if (const auto* work = std::get_if<std::function<void()>>(&act)) (*work)();
            if (const auto* line = std::get_if<LogLine>(&act)) lines.emplace_back(line->text);
        }
    }
};

struct File {
    std::string_view name;
    enum class Missing { Ends, Ignored } missing = Missing::Ends;
    enum class Cut { Ends, Ignored } cut = Cut::Ends;
};

} // namespace

TEST(LoadingTest, ReadsTheWholeWorld) {
    const TestMachine machine;
    const Loading all{machine.folder.path()};
    EXPECT_THAT(all.errors.texts, ElementsAre());
    EXPECT_THAT(all.log.lines, ElementsAre());
    EXPECT_EQ(all.files.challenges.size(), 2);
    EXPECT_EQ(all.files.challenges[0].texts.size(), 2);
    EXPECT_GT(all.files.itemIcons.count(), 0);
    EXPECT_GT(all.files.worldEntryScreen.count(), 0);
    EXPECT_GT(all.files.data.avatars.count, 0);
}

TEST(LoadingTest, X) {
    const TestMachine machine;
    for (const auto& sub : {"data/ext", "data/ext/sdata", "data/inter"})
    for (const auto& e : fs::directory_iterator{machine.folder.path() / sub}) {
        if (e.is_directory()) continue;
        auto link = fs::read_symlink(e.path());
        fs::remove(e.path());
        auto start = std::chrono::steady_clock::now();
        const Loading all{machine.folder.path()};
        auto ms = std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start).count();
        auto bytes = *ReadWholeFile(link);
        bytes.resize(bytes.size() / 2);
        WriteWholeFile(e.path(), bytes);
        const Loading cut{machine.folder.path()};
        std::printf("%s: missing %zu %s | cut %zu %s %d\n", e.path().filename().c_str(), all.errors.texts.size(), all.log.lines.empty() ? "" : all.log.lines[0].c_str(), cut.errors.texts.size(), cut.log.lines.empty() ? "" : cut.log.lines[0].c_str(), int(ms));
        fs::remove(e.path());
        fs::create_symlink(link, e.path());
    }
}
