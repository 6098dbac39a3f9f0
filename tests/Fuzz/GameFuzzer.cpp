// Looks for packets that harm the client. It plays the whole client in the test world, sends any packet to any
// feature, and clicks, types and waits in between.
//
//     tools/build fuzz GameFuzzer && mkdir -p build/corpus/game
//     xz -dkc tests/Fuzz/packets.pool.xz > build/corpus/packets.pool
//     POOL=build/corpus/packets.pool build/fuzz/tests/GameFuzzer -timeout=60 -rss_limit_mb=4096 build/corpus/game
//
// POOL is a file with the first packets. ACCOUNT is the player's account, and with FRONT=1 the player doesn't enter the
// world. ORDER and PAUSE change the order and the timing of the server's packets, as in tools/in-world. A client gets
// many inputs before a new client starts, so an error may depend on earlier inputs: REPLAY=build/corpus/game.PID
// repeats everything that the client of that process has received.

#include "../Framework/OnlineGame.h"
#include "Platform/FileSystem.h"
#include "Play/Input/InterfaceHooks.h"
#include "Talk/ServiceTable.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <random>
#include <unistd.h>

// Comes from libFuzzer: changes the bytes in place and returns their new number, which is at most
// the last argument.
extern "C" std::size_t LLVMFuzzerMutate(std::uint8_t* data, std::size_t size, std::size_t most);

namespace {

using Octets = std::vector<std::uint8_t>;

// An input is a row of packets: main number, sub number, length (2), body. With 0 as main number the player acts.
struct Packet {
    // The length isn't stored, because the body knows it; Write works it out again.
    std::uint8_t main = 0, sub = 0;
    Octets body;
};
constexpr std::size_t Head = 4, LongestBody = 506, MostPackets = 60;

// Any bytes make a valid row, so no input is refused. The length has its low byte first and is cut
// to what is left and to LongestBody: the bytes 5 1 3 0 9 9 claim a body of 3 and get one of 2.
// Fewer than 4 bytes at the end are dropped.
std::vector<Packet> Parse(std::span<const std::uint8_t> data, std::size_t most = MostPackets) {
    std::vector<Packet> all;
    while (data.size() >= Head && all.size() < most) {
        const auto length =
            std::min({static_cast<std::size_t>(data[2] | data[3] << 8), data.size() - Head, LongestBody});
        const auto body = data.subspan(Head, length);
        all.push_back({data[0], data[1], {body.begin(), body.end()}});
        // Even an empty body moves on by the head, so the loop ends.
        data = data.subspan(Head + length);
    }
    return all;
}
// The counterpart of Parse. It stops before the first packet that doesn't fit as a whole, so the
// result never ends in half a packet. A body of 300 bytes gets the length bytes 44 and 1.
std::size_t Write(const std::vector<Packet>& all, std::span<std::uint8_t> data) {
    std::size_t at = 0;
    for (const auto& [main, sub, body] : all) {
        if (at + Head + body.size() > data.size()) break;
        for (std::size_t value : {std::size_t{main}, std::size_t{sub}, body.size() & 255, body.size() >> 8})
            data[at++] = static_cast<std::uint8_t>(value);
        std::ranges::copy(body, data.begin() + static_cast<std::ptrdiff_t>(at));
        at += body.size();
    }
    return at;
}

// Numbers that the player's deeds are read from; past the end come zeros.
struct Numbers {
    // Only a reference, so the packet must live as long as the deed that reads from it.
    const Octets& bytes;

    int One(std::size_t at) const { return at < bytes.size() ? bytes[at] : 0; }
    int Two(std::size_t at) const { return One(at) | One(at + 1) << 8; }
    // Folds any number into a screen of 800 by 600: the bytes 132 and 3 make 900, which becomes
    // 100.
    Point Place(std::size_t at) const { return {Two(at) % 800, Two(at + 2) % 600}; }
    template <typename List>
    auto& Of(std::size_t at, List& list) const {
        // The list must not be empty, because the remainder of a division by its size is taken.
        return *(std::begin(list) + Two(at) % std::ssize(list));
    }
};

// A client in the test world together with the one who plays it. Hear takes a row of packets and
// either passes each to a connection or acts on it as the player, with a frame after each one.
// When over() is true the client has ended and must be replaced.
class Player : public OnlineGame {
public:
    Player() {
        if (m_front) {
            Load();
            return;
        }
        const auto number = [](const char* name) {
            const char* value = std::getenv(name);
            return value ? std::atoi(value) : 0;
        };
        // The habits are set before the login, so they apply to its packets as well.
        loop.habits = {.order = static_cast<std::uint32_t>(number("ORDER")),
                       .pause = std::chrono::seconds{number("PAUSE")}};
        const char* account = std::getenv("ACCOUNT");
        LogIn(account ? account : "first");
        EnterWorld();
        Wait(30);
    }

    // In the world, leaving the game counts as the end too. With FRONT the player was never in it,
    // so only a request to close or quit counts.
    bool over() const {
        return basics->closeRequested || basics->quitRequested || (!m_front && !client->state.inGame());
    }

    void Hear(const std::vector<Packet>& all) {
        for (const auto& [main, sub, body] : all) {
            // With FRONT, these main numbers go to the login connection. Everything else, and
            // these too once the player is in the world, goes to the game's.
            constexpr std::uint8_t ofLogin[] = {88, 220, 231, 236};
            const bool login = m_front && std::ranges::count(ofLogin, main) > 0;
            if (main == 0)
                Act(sub, {body});
            else
                (login ? client->net.login() : client->net.game())
                    .DispatchPacket(PacketWriter{main, sub}.bytes(std::as_bytes(std::span{body})));
            // A frame follows each packet, so the next one meets a client that has already worked
            // with the last.
            Frame(++m_frames % 10 == 0);
            if (over()) return;
        }
        // Gives windows and effects started by the last packet a few frames before the input ends.
        Wait(6);
    }

private:
    void Wait(int frames) {
        // The counter runs down to 0, so the last frame has its flag set however short the wait
        // is: Wait(6) counts from 5 to 0 and sets it once.
        for (int i = frames; i-- > 0 && !over();) Frame(i % 16 == 0);
    }
    void Do(const InputEvent& event) { HandleInput(event, client->ui, client->router); }
    void Press(Point at, MouseButton button = MouseButton::Left, bool twice = false) {
        Do(MouseMoveEvent{at});
        Do(MouseButtonEvent{button, true, twice, at, {}});
        Do(MouseButtonEvent{button, false, false, at, {}});
    }
    void Press(Key key, Modifiers with = {}) {
        if (with.alt && (key == Key::F4 || key == Key::Enter))
            return; // they end the client or fill the screen
        for (const bool down : {true, false}) Do(KeyEvent{key, down, false, with});
    }

    // The sub number chooses the deed and the body supplies its numbers. Bodies may have any
    // length, because Numbers gives zeros past the end.
    void Act(int what, const Numbers& by) {
        constexpr int deeds = 13;
        // Without a ninth byte this reads 0, so a short body presses the right button.
        const auto button = by.One(8) % 4 == 0 ? MouseButton::Right : MouseButton::Left;
        switch (what % deeds) {
        case 0:
            return Press(by.Place(0), button);
        case 1: // pulls something
            Do(MouseMoveEvent{by.Place(0)});
            Do(MouseButtonEvent{MouseButton::Left, true, false, by.Place(0), {}});
            // The frames between press, move and release let the client notice that something is
            // being pulled.
            Frame(false);
            Do(MouseMoveEvent{by.Place(4)});
            Frame(false);
            return Do(MouseButtonEvent{MouseButton::Left, false, false, by.Place(4), {}});
        case 2:
            // The first key number is left out: the result runs from 1 to Count - 1.
            return Press(static_cast<Key>(1 + by.One(0) % (static_cast<int>(Key::Count) - 1)),
                         {(by.One(1) & 1) != 0, (by.One(1) & 2) != 0, (by.One(1) & 4) != 0});
        case 3: {
            std::string text;
            // Makes printable ASCII of any byte, from 32 to 126: 200 leaves 10 and becomes 42, an
            // asterisk.
            for (const auto byte : by.bytes) text += static_cast<char>(32 + byte % 95);
            return Do(TextEvent{text.substr(0, 40)});
        }
        case 4:
            return Do(MouseWheelEvent{by.One(4) % 2 ? 1 : -1, by.Place(0)});
        case 5:
            return Wait(1 + by.One(0) % 40);
        case 6:
            // Moves only the clock, by up to 20 seconds and without frames, so that whatever has
            // waited for its time falls due at once in the next frame.
            return machine.clock.Advance(static_cast<Milliseconds>(1 + by.Two(0) % 20000));
        case 7:
        // Two numbers lead here, so buttons are pressed twice as often as a single deed would be.
        case 8:
            return PressButton(by, button);
        case 9:
            return m_front ? LogInAs(by) : Say(by);
        case 10:
            return PressSomebody(by, button);
        case 11:
            return AskForService(by);
        default:
            return Wait(4);
        }
    }

    void PressButton(const Numbers& by, MouseButton with) {
        // The buttons are collected first and one is pressed afterwards, since a click may open or
        // close windows. Clicks at random places would seldom hit a button that works.
        std::vector<ButtonRef> seen;
        for (const ButtonRef& button : client->ui.windows.AllButtons())
            if (button->live() && button->state != ButtonState::Disabled && button->onClick)
                seen.push_back(button);
        if (!seen.empty()) Press(by.Of(0, seen)->at + Point{3, 3}, with, by.One(2) % 5 == 0);
    }
    void PressSomebody(const Numbers& by, MouseButton with) {
        std::vector<Point> places;
        for (const char_type& somebody : client->world.characters.all())
            if (somebody.live()) places.push_back(somebody.screen());
        if (places.empty()) return;
        const Point at = by.Of(0, places);
        // The point lies a little above the figure's position and is kept within the screen, even
        // for figures that stand outside the view.
        Press({std::clamp(at.x, 5, 790), std::clamp(at.y - 10, 5, 440)}, with);
    }
    // The test world's server obeys commands that bring what a player would have to wait for.
    void Say(const Numbers& by) {
        // The third byte decides between three kinds of line: with remainder 0 a shop from 0 to
        // 59, with 1 the raw bytes of the body, and with 2 a command from this list.
        constexpr const char* lines[] = {
            "/box",    "/buddy add ", "/camp",  "/castle", "/challenge", "/come",  "/down",   "/drill",
            "/friend", "/ginvite",    "/hall",  "/learn",  "/letter",    "/lost",  "/news",   "/owners",
            "/parcel", "/party",      "/peace", "/post",   "/rich",      "/rooms", "/scroll", "/siege",
            "/time",   "/timer",      "/trade", "/truce",  "/valley",    "/war",   "/won",    "/market on"};
        std::string line = by.Of(0, lines);
        if (by.One(2) % 3 == 0) line = "/shop " + std::to_string(by.One(3) % 60);
        if (by.One(2) % 3 == 1) line.assign(by.bytes.begin(), by.bytes.end());
        client->game.chat.SubmitChatLine(line.substr(0, 80));
        Wait(8);
    }
    void LogInAs(const Numbers& by) {
        constexpr const char* accounts[] = {"first",    "second",   "veteran", "careful",
                                            "newcomer", "punished", "deleted"};
        // Both boxes get the same word, because the same number is read for each.
        for (auto& edit : {0u, 1u}) client->ui.edits[edit].SetText(by.Of(0, accounts));
        for (int i = 0; i < 2; ++i) {
            Press(Key::Enter);
            Wait(60);
        }
        // Three times out of four the player goes on with a click; otherwise the client stays
        // where the login has led.
        if (by.One(2) % 4) Press({390, 170});
        Wait(60);
    }
    // Calls a service directly, without a dialogue. Most random calls would match nothing, so
    // FindOffer is asked first and supplies the argument that belongs to the offer.
    void AskForService(const Numbers& by) {
        NpcCall call{.npc = static_cast<std::uint32_t>(by.One(4)),
                     .picture = static_cast<std::uint32_t>(by.Two(0) % 1000),
                     .choice = by.One(5) % 8};
        if (const auto offer = FindOffer(call)) {
            call.argument = offer->argument;
            client->game.services.Serve(offer->service, call);
        }
    }

    const bool m_front = std::getenv("FRONT") != nullptr;
    int m_frames = 0;
};

std::unique_ptr<Player> player;
std::FILE* history;
std::vector<Packet> pool;

// Runs one input on the current client and starts a new one if there is none or it has heard
// enough. The first input of a client isn't counted, so it can get 401 in all.
void Play(std::span<const std::uint8_t> data) {
    constexpr int mostInputs = 400; // what piles up in a client slows it down
    static int heard = 0;
    if (!player || ++heard > mostInputs) {
        // The old client goes before the new one is made, so that two never exist at once.
        player.reset();
        player = std::make_unique<Player>();
        // Registered after the client has created its static objects, so that the player is destroyed before them.
        [[maybe_unused]] static const int atTheEnd = std::atexit([] { player.reset(); });
        heard = 0;
        // Empties the file, since a replay needs only what the current client has received.
        if (history) history = std::freopen(nullptr, "wb", history);
    }
    if (history) {
        // Each record is the size in 4 bytes and then the input. It is written and flushed before
        // the client hears it, because the input that ends the process must be in the file as
        // well.
        const auto size = static_cast<std::uint32_t>(data.size());
        std::fwrite(&size, sizeof size, 1, history);
        std::fwrite(data.data(), 1, data.size(), history);
        std::fflush(history);
    }
    player->Hear(Parse(data));
    if (player->over()) player.reset();
}

Octets Read(const char* name) {
    const auto bytes = ReadWholeFile(name);
    if (!bytes) throw std::runtime_error{std::string{"Can't read "} + name};
    const auto* data = reinterpret_cast<const std::uint8_t*>(bytes->data());
    return {data, data + bytes->size()};
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    const TestMachine drawsTheWorld; // takes long on a busy machine, and -timeout counts from the first input
    // The limit for one input is lifted here, as the pool may hold any number of packets.
    if (const char* name = std::getenv("POOL")) pool = Parse(Read(name), ~std::size_t{});
    if (const char* name = std::getenv("REPLAY")) {
        const Octets all = Read(name);
        std::uint32_t size = 0;
        // The body steps over the size and the loop's last part over the input. A record that was
        // cut off at the end is played as far as it goes.
        for (std::size_t at = 0; at + sizeof size <= all.size(); at += size) {
            std::memcpy(&size, all.data() + at, sizeof size);
            at += sizeof size;
            size = static_cast<std::uint32_t>(std::min<std::size_t>(size, all.size() - at));
            Play({all.data() + at, size});
        }
        // Ends before the history is opened, so a replay writes no record of its own.
        std::exit(0);
    }
    // fopen doesn't create folders, and without this one no history would be kept.
    std::filesystem::create_directories("build/corpus");
    history = std::fopen(("build/corpus/game." + std::to_string(getpid())).c_str(), "wb");
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    Play({data, size});
    return 0;
}

// Whole packets come, go and change places; their numbers become the ones that programs stumble over.
extern "C" std::size_t LLVMFuzzerCustomMutator(std::uint8_t* data, std::size_t size, std::size_t most,
                                               unsigned seed) {
    // The choices follow from the seed alone, apart from the numbers taken from the people in the
    // current client's world.
    std::minstd_rand random{seed};
    // Gives 0 to count - 1. A count of 0 is treated as 1, which avoids a division by zero.
    const auto below = [&](std::size_t count) { return random() % std::max<std::size_t>(count, 1); };
    auto all = Parse({data, size});
    // One place more than there are packets, so that something can also be added at the end.
    const auto somewhere = [&] { return all.begin() + static_cast<std::ptrdiff_t>(below(all.size() + 1)); };
    const auto value = [&]() -> std::uint32_t {
        constexpr std::uint32_t hard[] = {
            0,   1,   2,    3,     7,     8,     10,    16,         50,         100,        127,       128,
            255, 256, 1000, 32767, 32768, 65535, 65536, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFE, 0xFFFFFFFF};
        std::vector<std::uint32_t> people;
        // One time in three the number is that of somebody who is there, because a made-up one
        // would rarely reach the code that deals with people.
        if (player && below(3) == 0)
            for (const char_type& somebody : player->client->world.characters.all())
                if (somebody.live()) people.push_back(somebody.id());
        return people.empty() ? hard[below(std::size(hard))] : people[below(people.size())];
    };
    for (std::size_t times = 1 + below(3); times > 0; --times) {
        // Of 12 ways, 3 add a packet, 4 remove, repeat, swap or shorten one, 3 write a number into
        // it, and 2 leave the body to libFuzzer.
        const auto way = below(12);
        if (all.empty() || way < 3) {
            // With main number 0 the fresh packet is a deed of the player. Its 9 bytes reach the
            // highest position that Act reads for itself, which is 8. If there is a pool, a packet
            // from it takes its place four times out of five.
            Packet fresh{.sub = static_cast<std::uint8_t>(below(16)), .body = Octets(9)};
            for (auto& byte : fresh.body) byte = static_cast<std::uint8_t>(below(256));
            if (!pool.empty() && below(5) != 0) fresh = pool[below(pool.size())];
            all.insert(somewhere(), std::move(fresh));
            continue;
        }
        const auto which = below(all.size());
        // Adding or removing packets can make this reference invalid, so the branches that do so
        // don't use it.
        Octets& body = all[which].body;
        if (way == 3) {
            all.erase(all.begin() + static_cast<std::ptrdiff_t>(which));
        } else if (way == 4) {
            const Packet again = all[which];
            all.insert(somewhere(), again);
        } else if (way == 5) {
            std::swap(all[which], all[below(all.size())]);
        } else if (way == 6) {
            body.resize(below(body.size() + 1));
        } else if (way < 10 && !body.empty()) {
            constexpr std::size_t widths[] = {1, 2, 4, 4};
            // A short body limits the width, so the number stays inside it. If fewer than 4 bytes
            // are copied, a part of the number is lost: on a little-endian machine 1000 becomes
            // 232 in one byte.
            const auto width = std::min(widths[below(4)], body.size());
            const std::uint32_t number = value();
            std::memcpy(body.data() + below(body.size() - width + 1), &number, width);
        } else {
            // Gives libFuzzer at least 8 bytes to work on and 8 more to grow into: a body of 3
            // bytes is offered as 8 in a space of 16. The outer resize then keeps the size that it
            // returns.
            const auto length = std::max<std::size_t>(body.size(), 8);
            body.resize(length + 8);
            body.resize(LLVMFuzzerMutate(body.data(), length, body.size()));
        }
    }
    // The packets own copies of their bodies, so the input can be overwritten. Those that no
    // longer fit are left out at the end.
    return Write(all, {data, most});
}
