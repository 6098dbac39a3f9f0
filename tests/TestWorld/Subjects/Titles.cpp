// Titles for merit and fame. Each hero has two of the first kind and wears one.

#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

using namespace std::chrono_literals;

namespace {

constexpr int Main = 144;
// The merit each title needs, in rising order. Title 1 is at index 0 and needs 3000.
constexpr std::array Merits{3000,  5000,  8000,  12000, 15000, 20000, 23000,
                            27000, 30000, 33000, 36000, 40000, 43000, 46000};

struct Title {
    unsigned worn = 1; // 0: none
};

// Titles count from 1, texts from 0. A number beyond the texts throws.
std::string TextOf(unsigned title) {
    constexpr int titles = 384;
    const auto group = std::ranges::find(HeroTexts, titles, &TextGroup::number);
    return title == 0 ? std::string{} : FromUtf8(group->texts.at(title - 1));
}

// The answer names the title worn now, whether or not the wish was granted. With a merit of 8000,
// title 3 is put on, while title 4 needs 12000 and changes nothing. Title 0 merely reports.
void Wear(Player& player, unsigned title) {
    const bool exists = title >= 1 && title <= Merits.size();
    auto& worn = player.character->Its<Title>().worn;
    if (exists && player.character->Its<Wallet>().merit >= Merits.at(title - 1)) worn = title;
    player.Send(PacketWriter{Main, 1}.u8(worn));
}

// Players who see others learn their titles.
void Introduce(const Game& game, Player& player) {
    // Repeated every two seconds, so newcomers and changed titles get through without a message of
    // their own.
    for (const Player* other : game.players()) {
        if (!player.sees.contains(other->character)) continue;
        Character& hero = *other->character;
        player.Send(PacketWriter{Main, 3}.u32(hero.id).name(TextOf(hero.Its<Title>().worn)));
    }
}

void Serve(Game& game) {
    game.entered.push_back([](Player& player) {
        player.Send(PacketWriter{212, 19}.u32(player.character->id).name(FromUtf8("平民")).u8(1));
        Wear(player, 0);
    });
    game.InWorld(Main, 1, [](Player& player, PacketReader in) { Wear(player, in.u8()); });
    // Nothing is sent back here; others get an empty name with the next round of Introduce.
    game.InWorld(Main, 2, [](Player& player, PacketReader) { player.character->Its<Title>().worn = 0; });
    game.loop.Every(2s, [&game] {
        for (Player* player : game.players()) Introduce(game, *player);
    });
}

} // namespace

Subject Titles() { return {.serve = Serve}; }
