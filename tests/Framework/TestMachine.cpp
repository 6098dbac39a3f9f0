#include "TestMachine.h"

#include "Framework/StartUp.h"
#include "Platform/FileSystem.h"
#include "TestWorld/Messages.h"
#include "TestWorld/Sounds.h"
#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"
#include "TestWorld/WritePictures.h"

namespace fs = std::filesystem;

namespace {

// Folders are created for real and only the files become links, so a test can add or replace a
// file in its own folder without changing the source. The iterator names a folder before its
// content, so the parent of each link exists already. A link whose place is taken makes this
// throw.
void LinkFiles(const fs::path& from, const fs::path& to) {
    for (const auto& entry : fs::recursive_directory_iterator{from}) {
        // The path below the source is kept: from/a/b.txt becomes to/a/b.txt. The link itself gets
        // the canonical, absolute target and works from any folder.
        const auto place = to / entry.path().lexically_relative(from);
        if (entry.is_directory())
            fs::create_directories(place);
        else
            fs::create_symlink(fs::canonical(entry.path()), place);
    }
}

} // namespace

// A shell can't escape a quote inside single quotes, so each one ends the quoted part, adds an
// escaped quote and begins a new part: it's becomes 'it'\''s'.
std::string Quoted(std::string path) {
    constexpr std::string_view mark = "'\\''";
    // The search goes on behind the four inserted characters. They contain quotes themselves, and
    // finding those again would never end.
    for (auto at = path.find('\''); at != path.npos; at = path.find('\'', at + mark.size()))
        path.replace(at, 1, mark);
    return "'" + path + "'";
}

// The test world is written once. Each test gets links to its files, which can be replaced. A process that a
// test starts gets the path from its environment.
const fs::path& TestMachine::World() {
    if (const char* made = std::getenv("TEST_WORLD")) {
        static const fs::path given = made;
        return given;
    }
    // Static objects in a function are initialised once, in this order. The folder thus exists
    // before the lambda fills it, and it stays until the process ends.
    static const TestFolder world;
    static const bool written = [] {
        LinkFiles(DrawnWorld(), world.place.path());
        WriteMessages(world.folder);
        WriteGameTables(world.folder);
        WriteSounds(world.folder);
        return true;
    }();
    static const fs::path path = written ? world.place.path() : fs::path{};
    return path;
}

class TestMachine::Screen : public Display {
public:
    explicit Screen(TestMachine& machine) : m_machine{machine} {}
    // The screen writes to the machine's list even while it is destroyed, so the machine must
    // outlive it.
    ~Screen() override { m_machine.shown.push_back("closed"); }

    // Gives at most one input between two waits, so a client that asks until nothing is left still
    // gets on with its frame. NextEvent(0) returns player(0), a second NextEvent(0) returns
    // nothing, and NextEvent(16) moves the clock by 16 ms and returns player(1). A player who
    // returns nothing has used up the turn too.
    std::optional<InputEvent> NextEvent(int waitMs) override {
        if (waitMs > 0) {
            m_machine.clock.Advance(static_cast<Milliseconds>(waitMs));
            m_asked = false;
        }
        if (std::exchange(m_asked, true)) return {};
        return m_machine.player ? m_machine.player(m_frame++) : CloseEvent{};
    }
    void Present(const PixelBuffer& frame) override { m_machine.picture = frame; }
    void SetTitle(const std::string&) override {}
    bool SetFullScreen(bool on) override {
        m_machine.shown.push_back(on ? "full screen" : "window");
        return true;
    }
    void Minimise() override { m_machine.shown.push_back("minimised"); }
    void ShowSystemPointer(bool) override {}
    void MovePointer(Point) override {}
    void BeginTyping(Rect) override {}
    void EndTyping() override {}
    std::string ClipboardText() override { return {}; }
    void SetClipboardText(const std::string&) override {}

private:
    TestMachine& m_machine;
    int m_frame = 0;
    bool m_asked = false;
};

// The callbacks keep a pointer to this object, so it has to stay where it is; its mutex rules out
// copying and moving. The folder is declared before the machine, whose paths are made from it.
TestMachine::TestMachine(ManualClock& time)
    : clock{time}, machine{.gameFolder = folder.path(),
                           .desktop = folder.path() / "Desktop",
                           .clock = clock,
                           .seed = 1,
                           .availableMemory = 0x22600001,
                           .availableDisk = 0x300000,
                           .addresses = {{127, 0, 0, 1}},
                           .openDisplay = [this](const DisplayOptions& options,
                                                 std::string&) -> std::unique_ptr<Display> {
                               shown.push_back(options.fullScreen ? "full screen" : "window");
                               return std::make_unique<Screen>(*this);
                           },
                           .openSound = [] { return std::unique_ptr<SoundDevice>{}; },
                           .showBox =
                               [this](BoxKind, const std::string& caption, const std::string& text) {
                                   // Boxes that open on several threads at once take turns at the
                                   // list.
                                   std::scoped_lock held{m_boxes};
                                   boxes.push_back(caption + ": " + text);
                                   return answer;
                               },
                           .startProgram =
                               [this](const fs::path& program) {
                                   programs.push_back(program.filename());
                                   return true;
                               },
                           .openDocument =
                               [this](const fs::path& document) {
                                   programs.push_back(document.filename());
                                   return true;
                               },
                           .openSocket = [](const std::string&,
                                            std::uint16_t) { return std::unique_ptr<Socket>{}; }} {
    LinkFiles(World(), folder.path());
}

int TestMachine::Run(const std::string& commandLine) { return RunClient(machine, commandLine); }

// The text is compared with the whole path, including that of the temporary folder. If several
// files match, the order of the directory iterator decides, and a match that can't be read is
// passed over.
std::string TestMachine::Text(std::string_view pathContains) const {
    for (const auto& file : fs::recursive_directory_iterator{folder.path()}) {
        if (file.path().string().find(pathContains) == std::string::npos) continue;
        if (const auto bytes = ReadWholeFile(file.path()))
            return {reinterpret_cast<const char*>(bytes->data()), bytes->size()};
    }
    return {};
}

void TestMachine::Write(std::string_view name, std::string_view content) const {
    WriteWholeFile(ResolvePath(folder.path(), name), std::as_bytes(std::span{content}));
}
