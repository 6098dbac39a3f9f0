// The heroes' storages, their passwords, and the price of more room.

#include "Support/At.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"

namespace {

// 30 times 86,400 is 2,592,000 seconds.
constexpr int Month = 30 * 86'400; // in seconds
constexpr int LineSlots = 5, MostLines = 6;

// The same price as in the designers' script.
std::uint64_t PriceOf(int line) { return std::uint64_t{250} << (line - 1); }

// Kept per character. The password guards the storages whose place comes before OwnStorage, and
// only if the player has switched the lock on.
struct Lockers {
    // Setting values are indexes into this array. The last entry, index 11, is the lock, which is
    // off at first; the others start as allowed.
    std::array<std::uint8_t, 12> options{1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 0};
    std::string password = "1234"; // until the player changes it
    bool opened = false;           // the password was typed since the hero has entered the world
    bool mayChange = false;

    bool locked() const { return options.back() == 1 && !opened; }
};

Lockers& LockersOf(Player& player) { return player.character->Its<Lockers>(); }

class Storages {
public:
    // Registers all handlers. Under 125 and 126 the commands 1 to 3 serve the normal storage and 4
    // to 6 the paid one; under 251 and 252 only 1 to 3 are used, for the hero's own storage.
    explicit Storages(Game& game) : m_game{game} {
        for (int main : {125, 126, 251, 252}) {
            const bool ofCharacter = main < 200;
            const int normal = ofCharacter ? Holding::Storage : Holding::OwnStorage;
            Serve(main, 1, normal);
            if (ofCharacter) Serve(main, 4, Holding::PaidStorage);
        }
        for (int main : {125, 126})
            m_game.InWorld(main, 8, [this](Player& player, PacketReader in) {
                auto& lockers = LockersOf(player);
                lockers.opened = IsRight(player, in.text(9));
                player.Send(PacketWriter{125, 8}.u8(lockers.opened));
            });
        m_game.InWorld(125, 9, [this](Player& player, PacketReader in) {
            auto& lockers = LockersOf(player);
            // Changing the password takes two packets: this one proves the old password, and
            // command 10 brings the new one.
            lockers.mayChange = IsRight(player, in.text(9));
            player.Send(PacketWriter{125, 9}.u8(lockers.mayChange));
        });
        m_game.InWorld(125, 10, [](Player& player, PacketReader in) {
            auto& lockers = LockersOf(player);
            if (lockers.mayChange) lockers.password = in.text(9);
            // The exchange reports whether the password was changed and uses up the permission, so
            // another change needs the old password again.
            player.Send(PacketWriter{125, 10}.u8(std::exchange(lockers.mayChange, false)));
        });
        for (int main : {251, 252}) {
            m_game.InWorld(main, 15, [this, main](Player& player, PacketReader in) {
                enum { ForMoney = 2, TooPoor, NoMore = 6 };
                const int line = in.u8();
                // The order of the tests matters: PriceOf shifts by the line number, which comes
                // from the client as a byte up to 255. IsNext turns down lines of 6 and more
                // before the price is worked out.
                const int answer = !IsNext(player, line) ? NoMore : CanPay(player, line) ? ForMoney : TooPoor;
                player.Send(PacketWriter{main, 16}.u8(line).u8(answer));
            });
            m_game.InWorld(main, 17, [this, main](Player& player, PacketReader in) {
                enum { Done = 2, Refused = 3 };
                const int line = in.u8();
                // The question in command 15 reserves nothing, so line and gold are checked again
                // before paying.
                const bool next = IsNext(player, line) && CanPay(player, line);
                if (next) {
                    player.character->Its<Wallet>().gold -= PriceOf(line);
                    TellWallet(player);
                    Size(player, Holding::OwnStorage) += LineSlots;
                }
                player.Send(PacketWriter{main, 18}.u8(line).u8(next ? Done : Refused));
            });
        }
        Serve(45, 1, Holding::Storeroom);
        m_game.InWorld(45, 4, [this](Player& player, PacketReader) {
            player.Send(PacketWriter{45, 4}
                            .u16(Size(player, Holding::Storeroom))
                            .u8(0)
                            .u8(MayFillStoreroom(m_game, player))
                            .u8(0));
        });
        // The client sends all options at once, in the order in which TellStorages writes them.
        m_game.InWorld(165, 0, [](Player& player, PacketReader in) {
            for (auto& option : LockersOf(player).options) option = in.u8();
        });
    }

private:
    // The client shows no message of its own for a wrong password.
    bool IsRight(Player& player, std::string_view password) {
        const bool right = password == LockersOf(player).password;
        if (!right) TellLine(m_game, *player.character, FromUtf8("密码不对。"));
        return right;
    }

    Belongings& BooksOf(Player& player) { return BelongingsOf(m_game, *player.character); }
    // The sizes are stored from Holding::Storage on, so the place number is turned into an index
    // by subtracting it. A place before Storage has no size here.
    int& Size(Player& player, int place) {
        return At(BooksOf(player).storageSizes, place - Holding::Storage);
    }
    bool IsNext(Player& player, int line) {
        return line < MostLines && line == Size(player, Holding::OwnStorage) / LineSlots;
    }

    bool CanPay(Player& player, int line) { return player.character->Its<Wallet>().gold >= PriceOf(line); }

    // Each tab has three commands: put in, take out, and list.
    void Serve(int main, int first, int place) {
        const auto moves = [&](int sub, int from, int to) {
            // The handler runs long after Serve has returned, so it captures from and to by value.
            m_game.InWorld(main, sub, [this, from, to](Player& player, PacketReader in) {
                const auto id = in.u32();
                const int amount = static_cast<int>(in.u32());
                auto& books = BooksOf(player);
                books.Store({id, amount, from, to}, m_game.loop.Now(),
                            [&](const PacketWriter& packet) { player.Send(packet); });
                TellWeight(player, books);
            });
        };
        moves(first, Holding::Inventory, place);
        moves(first + 1, place, Holding::Inventory);
        m_game.InWorld(main, first + 2, [this, place](Player& player, PacketReader) { Tell(player, place); });
    }

    void Tell(Player& player, int place) {
        constexpr int notOpen = 15;
        // The comparison relies on the order of the place numbers: everything before OwnStorage is
        // under the lock, and the hero's own storage and later places are listed without a
        // password.
        if (place < Holding::OwnStorage && LockersOf(player).locked()) return player.Send({125, notOpen});
        BooksOf(player).TellStored(place, [&](const PacketWriter& packet) { player.Send(packet); });
    }

    Game& m_game;
};

} // namespace

bool Allows(Character& who, Setting setting) { return At(who.Its<Lockers>().options, setting) == 1; }

void TellStorages(Player& player) {
    auto& lockers = LockersOf(player);
    // Whoever enters the world has to type the password again, even if it was typed during the
    // last stay.
    lockers.opened = false;
    PacketWriter options{165, 0};
    for (const auto option : lockers.options) options.u8(option);
    player.Send(options);
    player.Send(PacketWriter{251, 7}.u32(Month).u16(0).u8(0));
}

// The constructor of Storages registers the handlers, so nothing else has to be called.
void ServeStorages(Game& game) { game.Its<Storages>(game); }
