// Two players click, pull and type at random, in two whole clients that share the test world. After each round, when
// nothing is on its way any more, what the clients show is compared with the server's books, and both heroes must be
// able to walk and to open their bags.
//
//     tools/build quick Hands
//     build/quick/tests/Hands 7                                      the run with this number
//     DELAY=1500 ORDER=1 PAUSE=3 build/quick/tests/Hands 1 100       a hundred runs on a line as in tools/in-world
//
// A number always plays the same, so a finding can be repeated. ROUNDS changes the length of a run, and TELL=1000 how many
// of the last deeds and packets a finding shows. ABOUT=9 gives all rounds the same subject: the wish with this number.

#include "Books.h"
#include "Play/ExitMenu.h"
#include "Play/NpcServices.h"
#include "RandomHands.h"
#include "Support/At.h"
#include "TestWorld/Png.h"

#include <cstdio>
#include <cstdlib>

namespace {

int FromEnvironment(const char* name, int usual) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : usual;
}

// What players want, apart from clicking: the server obeys commands, and people in the world have services.
struct Wish {
    const char* says = nullptr;
    NpcService service = NpcService::Count;
    NpcCall call = {};
    int window = 0;
};
const Wish Wishes[] = {
    {}, // turns to the other player
    {},
    {},
    {"/trade"},
    {"/party"},
    {"/post"},
    {"/parcel"},
    {"/letter"},
    {"/friend"},
    {"/market on"},
    {"/market on"},
    {"/market off"},
    {"/merchant"},
    {"/scroll"},
    {"/come"},
    {"/fair"},
    {"/beasts"},
    {"/dice"},
    {"/centres"},
    {"/member"},
    {"/window 175 1"},
    {nullptr, NpcService::Storage, {.argument = 1}},
    {nullptr, NpcService::Storage, {.argument = 1}},
    {nullptr, NpcService::Storage, {.argument = 4}},
    {nullptr, NpcService::PostBox},
    {nullptr, NpcService::Crafting},
    {nullptr, NpcService::BeastFight, {.choice = 4}},
    {nullptr, NpcService::Siege, {.choice = 2}},
    {.window = WindowId::MiniGameCenter},
    {.window = WindowId::UxBuyMCStore},
    {.window = WindowId::CharmsEffectManagementUI},
    {.window = WindowId::BangpaCastleDev},
    {.window = WindowId::SlotMachine},
    {.window = WindowId::cAvatarManagementUI},
};

struct Seat {
    Seat(const std::shared_ptr<OnlineWorld>& world, std::string name, Random& chance, RandomHands::Note note)
        : account{std::move(name)}, game{world}, hands{game, chance, std::move(note)},
          hero{world->servers.game().accounts.Find(account, account)->characters[0]} {}

    bool plays() const { return game.client->state.inGame() && !game.basics->closeRequested; }

    std::string account;
    OnlineGame game;
    RandomHands hands;
    Character& hero;
    struct Order {
        Milliseconds at;
        Sums money; // what the hero had before the order
    };
    std::map<std::string, Order> orders;               // by content
    std::optional<std::pair<std::string, Sums>> again; // an order that was paid before
};

class Run {
public:
    explicit Run(int number) : m_number{number}, m_chance{static_cast<std::uint32_t>(number)} {
        m_world->loop.habits = {.order = static_cast<std::uint32_t>(FromEnvironment("ORDER", 0)),
                                .pause = std::chrono::seconds{FromEnvironment("PAUSE", 0)}};
        for (const char* account : {"first", "second"})
            m_seats.push_back(
                std::make_unique<Seat>(m_world, account, m_chance,
                                       [this, account](const std::string& deed) { Note(account, deed); }));
        // Every run begins at the same moment, however long the clients have loaded.
        constexpr Milliseconds start = 20 * 60'000;
        for (auto& seat : m_seats) seat->game.Load();
        m_world->clock.Advance(start - m_world->clock.Now());
        for (auto& seat : m_seats) {
            seat->game.client->random = Random{static_cast<std::uint32_t>(number)};
            seat->game.LogIn(seat->account);
            constexpr std::uint32_t collar = 13003; // the hero's beast comes along
            BelongingsOf(server(), seat->hero).Give({.ware = &FindWare(collar), .place = Holding::Worn});
            Enter(*seat);
        }
        m_world->loop.line.delay = std::chrono::milliseconds{m_delay};
    }

    // False when something was found.
    bool Play() {
        for (m_round = 1; m_round <= FromEnvironment("ROUNDS", 10) && m_findings == 0; ++m_round) {
            Meet();
            for (int frame = 0; frame < 20 * 60; ++frame) {
                for (auto& seat : m_seats)
                    if (seat->plays()) {
                        CloseMenu(*seat);
                        seat->hands.Act();
                        if (seat->game.client->ui.hand.carried() && m_chance.Below(20) == 0) Disturb(*seat);
                        if (m_chance.Below(100) == 0 && (!seat->hands.IsBusy() || m_chance.Below(10) == 0))
                            Want(*seat);
                    }
                Frame();
            }
            WaitForAnswers();
            for (auto& seat : m_seats)
                for (const auto& line : CompareStorage(*seat->game.client, BooksOf(*seat)))
                    Report(*seat, line);
            for (auto& seat : m_seats) {
                CloseWindows(*seat);
                seat->game.client->game.chat.SubmitChatLine("/market off");
            }
            WaitForAnswers();
            for (auto& seat : m_seats) {
                if (!seat->plays()) return m_findings == 0; // the player has left the game
                Check(*seat);
            }
        }
        return m_findings == 0;
    }

private:
    Game& server() { return m_world->servers.game(); }
    Seat& Other(const Seat& seat) { return *m_seats[&seat == m_seats[0].get() ? 1 : 0]; }
    const Belongings& BooksOf(const Seat& seat) { return BelongingsOf(server(), seat.hero); }

    void Note(const std::string& who, const std::string& what) {
        m_diary.push_back(
            Sprintf("%9.2f %-6s %s", static_cast<double>(m_world->clock.Now()) / 1000, who, what));
        if (m_diary.size() > static_cast<std::size_t>(FromEnvironment("TELL", 60))) m_diary.pop_front();
    }
    void Report(Seat& seat, const std::string& what) {
        std::printf("Run %d, round %d, %s: %s\n", m_number, m_round, seat.account.c_str(), what.c_str());
        if (m_findings++ == 0) {
            for (const std::string& line : m_diary) std::printf("    %s\n", line.c_str());
            const std::string picture = Sprintf("hands-%d.png", m_number);
            seat.game.client->frame.Render(RenderTarget{seat.game.client->picture});
            WritePng(picture, seat.game.client->picture);
            std::printf("    The screen is in %s\n", picture.c_str());
        }
        std::fflush(stdout);
    }

    void Frame() {
        m_world->Frame(++m_frames % 16 == 0);
        for (auto& seat : m_seats) CheckPayment(*seat);
    }
    void Wait(Milliseconds time) {
        for (const auto end = m_world->clock.Now() + time; m_world->clock.Now() < end;) {
            for (auto& seat : m_seats) seat->hands.Finish();
            Frame();
        }
    }

    void WaitAfterHands(Seat& seat, Milliseconds time) {
        while (!seat.hands.rest()) Wait(OnlineGame::FrameTime);
        Wait(time);
    }

    void Enter(Seat& seat) {
        seat.game.EnterWorld();
        for (::Player* player : server().players())
            if (player->character == &seat.hero)
                player->overhear = [this, &seat](ServerClient::Way way, std::span<const std::byte> packet) {
                    Overhear(seat, way, packet);
                };
        // What was meant for a window must not fall to the ground because the window has closed meanwhile.
        auto& drop = seat.game.client->ui.hand.dropOutside;
        drop = [this, &seat, usual = drop](const Carried& what, Point at) {
            if (seat.hands.aimsAtSlot())
                Report(seat, "a thing that was meant for a window falls to the ground");
            usual(what, at);
        };
        Wait(2000);
        seat.hands.Begin();
    }
    // Both players stand beside somebody who may have something to offer.
    void Meet() {
        std::vector<Spot> places;
        for (const Being* being : server().beings())
            if (dynamic_cast<const Native*>(being) && being->place.zone == Home.zone && !being->fighter)
                places.push_back(being->place);
        const Spot place =
            places.at(static_cast<std::size_t>(m_chance.Below(static_cast<int>(places.size()))));
        for (auto& seat : m_seats) {
            Bring(server(), seat->hero, place);
            seat->hero.Its<Wallet>() = {.gold = 5'000'000,
                                        .points = 50'000,
                                        .merit = 50'000,
                                        .spirit = 30'000,
                                        .medals = 600,
                                        .arena = 1'000,
                                        .ki = 30'000};
        }
        for (::Player* player : server().players()) TellWallet(*player);
        Wait(1000);
        const int about = FromEnvironment("ABOUT", 0);
        m_subject = about > 0 ? &At(Wishes, about) : &AnyWish();
        for (auto& seat : m_seats) Want(*seat);
    }
    // Mostly what this round is about.
    void Want(Seat& seat) {
        const auto& [says, service, call, window] = m_chance.Below(3) == 0 ? AnyWish() : *m_subject;
        Client& client = *seat.game.client;
        if (says) {
            Note(seat.account, Sprintf("says %s", says));
            client.game.chat.SubmitChatLine(says);
        } else if (window != 0) {
            Note(seat.account, Sprintf("opens window %d", window));
            client.game.chat.SubmitChatLine(Sprintf("/window %d 1", window));
        } else if (service != NpcService::Count) {
            Note(seat.account, Sprintf("wants service %d", static_cast<int>(service)));
            client.game.services.Serve(service, call);
        } else {
            if (const char_type* whom = client.world.characters.find_char_index(Other(seat).hero.id))
                seat.hands.Ask(whom->screen() - Point{0, 15});
        }
    }
    // The other player asks this one for a party, or leaves it.
    void Disturb(Seat& seat) {
        Party& party = Other(seat).game.client->contents.party;
        party.members().empty() ? party.Invite(seat.hero.id) : party.Leave();
    }
    const Wish& AnyWish() { return Wishes[m_chance.Below(std::size(Wishes))]; }

    void Overhear(Seat& seat, ServerClient::Way way, std::span<const std::byte> packet) {
        // Steps, what others do nearby, and what the server says again and again.
        constexpr int dull[] = {3, 4, 5, 6, 11, 40, 41, 87, 91, 95, 96, 97, 100, 144, 161, 162, 177, 246};
        constexpr CPacketKey alsoDull[] = {{23, 8}, {85, 116}, {212, 19}};
        const auto byte = [&](std::size_t at) { return std::to_integer<std::uint8_t>(packet[at]); };
        if (std::ranges::count(dull, byte(4)) > 0 ||
            std::ranges::count(alsoDull, CPacketKey{byte(4), byte(5)}) > 0)
            return;
        std::string line =
            Sprintf("%s %d/%d", way == ServerClient::FromClient ? "->" : "<-", byte(4), byte(5));
        for (std::size_t at = 6; at < std::min<std::size_t>(packet.size(), 40); ++at)
            line += Sprintf(" %02x", byte(at));
        Note(seat.account, line);
        if (way == ServerClient::FromClient) CheckOrder(seat, line);
    }
    // An order is paid once, even when the player clicks twice or presses again while the answer is on its way.
    void CheckOrder(Seat& seat, const std::string& order) {
        const auto patience = std::max<Milliseconds>(500, 2 * m_delay);
        CheckPayment(seat);
        const auto now = m_world->clock.Now();
        const auto money = MoneyOf(seat.hero);
        const auto last = seat.orders.find(order);
        if (last != seat.orders.end() && now < last->second.at + patience &&
            IsLess(money, last->second.money))
            seat.again.emplace(order, money);
        seat.orders.insert_or_assign(order, Seat::Order{now, money});
    }
    void CheckPayment(Seat& seat) {
        if (!seat.again) return;
        const auto [order, money] = *std::exchange(seat.again, {});
        if (IsLess(MoneyOf(seat.hero), money)) Report(seat, "paid twice: " + order);
    }
    static bool IsLess(const Sums& now, const Sums& before) {
        return !std::ranges::equal(now, before, std::greater_equal{});
    }

    void WaitForAnswers() {
        for (auto& seat : m_seats) WaitAfterHands(*seat, 0);
        Wait(2 * m_delay + static_cast<Milliseconds>(m_world->loop.habits.pause.count()) + 3000);
    }
    // Nobody leaves the game. False when there is no menu.
    static bool CloseMenu(Seat& seat) {
        const Client& client = *seat.game.client;
        const int menu = client.state.exitMenu;
        if (menu == ExitMenu::Closed) return false;
        constexpr int accept = 89, stay = 94;
        const auto button = client.ui.table.at(menu == ExitMenu::Restart ? stay : accept);
        if (seat.hands.rest()) seat.hands.Click(button->at + Point{5, 5});
        return true;
    }
    // As a player does who wants to go on.
    void CloseWindows(Seat& seat) {
        for (int tries = 0; tries < 60 && seat.plays(); ++tries) {
            if (CloseMenu(seat)) {
            } else if (!seat.hands.IsBusy()) {
                return;
            } else if (tries > 10 && tries % 2) {
                constexpr Point target{400, 250}; // some games go on with a click anywhere
                seat.hands.Click(seat.hands.ButtonOfWindow().value_or(target));
            } else {
                seat.hands.Tap(m_chance.Below(3) == 0 ? Key::Enter : Key::Escape);
            }
            WaitAfterHands(seat, 700);
        }
    }

    void Check(Seat& seat) {
        const Client& client = *seat.game.client;
        if (client.ui.routing.input.pressing()) Report(seat, "a button is still held down");
        if (seat.game.client->ui.hand.carried()) Report(seat, "the hand isn't empty");
        for (const auto& line : CompareAll(client, BooksOf(seat), seat.hero)) Report(seat, line);

        bool opens = false;
        for (int tries = 0; tries < 3 && !opens; ++tries) { // somebody may just have asked him something
            CloseWindows(seat);
            seat.hands.Tap(Key::F10);
            WaitAfterHands(seat, 300);
            opens = client.ui.windows.IsShown(WindowId::Inventory);
        }
        if (!opens) Report(seat, "the bag doesn't open");
        const Cell from = client.world.hero().motion.at;
        for (int tries = 0; tries < 12 && client.world.hero().motion.at == from; ++tries) {
            CloseWindows(seat); // the last click may have met a button, or a person
            seat.hands.Click({250 + m_chance.Below(300), 150 + m_chance.Below(200)});
            WaitAfterHands(seat, 1200);
        }
        if (client.world.hero().motion.at == from) Report(seat, "the hero doesn't walk");
    }

    const int m_number;
    const Milliseconds m_delay = static_cast<Milliseconds>(FromEnvironment("DELAY", 0));
    Random m_chance;
    std::shared_ptr<OnlineWorld> m_world = std::make_shared<OnlineWorld>();
    std::deque<std::string> m_diary;
    std::vector<std::unique_ptr<Seat>> m_seats;
    const Wish* m_subject = nullptr;
    int m_round = 0, m_findings = 0, m_frames = 0;
};

} // namespace

int main(int count, char** words) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0); // so that a file shows a finding before the last run ends
    const int first = count > 1 ? std::atoi(words[1]) : 1, last = count > 2 ? std::atoi(words[2]) : first;
    int bad = 0;
    for (int number = first; number <= last; ++number) {
        try {
            bad += !Run{number}.Play();
        } catch (const std::exception& error) {
            std::printf("Run %d: %s\n", number, error.what());
            ++bad;
        }
    }
    std::printf("%d of %d runs have found something\n", bad, last - first + 1);
    return bad != 0;
}
