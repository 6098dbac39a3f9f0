// Letters and lists of buddies. The commands are "/buddy add", "/buddy del" and "/buddy block" with a name.

#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

namespace {

// The number is the key by which a client reads or deletes a letter, and it is unique within one
// desk. It is not a position, so it stays the same when other letters are deleted.
struct Letter {
    int number = 0;
    std::string sender = {}, text = {};
    bool unread = true;
};

struct WritingDesk {
    static constexpr std::size_t Most = 30;
    // A new desk holds two letters, so the first one written to it gets number 3. Locals have
    // desks of the same kind and start with these letters, too.
    std::vector<Letter> letters = {{1, FromUtf8("小梅"), FromUtf8("欢迎来到青溪村！有空给我回信吧。")},
                                   {2, FromUtf8("阿龙"), FromUtf8("森林里的狼越来越多了，小心点。")}};
    std::vector<std::string> buddies = {FromUtf8("小梅")}, blocked = {};

    // The pointer leads into the vector, so it must not be used after a letter has been added or
    // erased. Null means that no letter has this number.
    Letter* Find(int number) {
        const auto found = std::ranges::find(letters, number, &Letter::number);
        return found == letters.end() ? nullptr : &*found;
    }
};

// Also finds characters who aren't in the world.
Character* FindAnybody(Game& game, std::string_view name) {
    // Somebody in the world is taken first, and the accounts are searched only when neither a
    // player's hero nor a local has the name.
    if (auto* here = FindPerson(game, name)) return here;
    return game.accounts.FindCharacter(name);
}

// Checks the receiver, the space on the desk and the block list in this order, and stores the
// letter only when all three allow it. An unknown name or a full desk is reported to the sender.
void Write(Game& game, Character& from, const std::string& to, const std::string& text) {
    auto* reader = FindAnybody(game, to);
    if (!reader) return TellLine(game, from, Sprintf(FromUtf8("没有人叫%s。"), to));
    auto& desk = reader->Its<WritingDesk>();
    if (desk.letters.size() >= WritingDesk::Most)
        return TellLine(game, from, Sprintf(FromUtf8("%s的信箱满了。"), to));
    // The sender is told nothing here, so a blocked letter looks the same to him as a delivered
    // one.
    if (std::ranges::count(desk.blocked, from.name) > 0) return; // the receiver has blocked the sender
    // Takes the lowest free number: with letters 1 and 3 the new one becomes 2. As fewer than 30
    // letters are there, the number is at most 30 and fits into the single byte of the packets.
    int number = 1;
    while (desk.Find(number)) ++number;
    desk.letters.push_back({number, from.name, text});
    // Tells a connected player that there is a letter, while a local is made to answer it. For a
    // character who isn't in the world nothing is sent, and the letter waits on the desk.
    SendTo(game, *reader, {191, 14});
}

void SendText(Player& player, int number) {
    constexpr std::size_t piece = 60;
    auto* letter = player.character->Its<WritingDesk>().Find(number);
    if (!letter) return;
    letter->unread = false;
    player.Send({191, 6});
    // A text of 130 bytes goes out in pieces of 60, 60 and 10, each with its own length. An empty
    // text sends no piece, just the packets before and after.
    for (std::string_view rest = letter->text; !rest.empty();) {
        const auto part = rest.substr(0, piece);
        player.Send(PacketWriter{191, 7}.u8(number).u8(part.size()).bytes(std::as_bytes(std::span{part})));
        rest.remove_prefix(part.size());
    }
    player.Send(PacketWriter{191, 8}.u8(number));
}

void ListLetters(Player& player) {
    const auto& letters = player.character->Its<WritingDesk>().letters;
    // The count fits into a byte because Write stops at 30 letters.
    player.Send(PacketWriter{191, 9}.u8(letters.size()));
    for (const auto& letter : letters)
        player.Send(PacketWriter{191, 10}.u8(letter.number).u8(letter.unread).name(letter.sender));
    player.Send({191, 11});
}

void ListPeople(Player& player) {
    const auto& desk = player.character->Its<WritingDesk>();
    player.Send({192, 2});
    // Both lists use the same packet, and its first byte tells them apart: 0 for a buddy, 1 for
    // somebody blocked.
    for (const auto& name : desk.buddies) player.Send(PacketWriter{192, 3}.u8(0).name(name));
    for (const auto& name : desk.blocked) player.Send(PacketWriter{192, 3}.u8(1).name(name));
    player.Send({192, 4});
}

// Stores nothing. The lists change when the answer reaches Befriend, from a client by packet 192,
// 7 or from a local by its habit.
void AskToBeBuddies(Game& game, Character& from, Character& who) {
    SendTo(game, who, PacketWriter{192, 6}.u32(from.id).name(from.name));
}

// Here who is the one that answers, and asked is the id of the one that wanted the friendship. If
// the latter has left the world, the answer is dropped.
void Befriend(Game& game, Character& who, std::uint32_t asked, bool yes) {
    auto* from = FindPerson(game, asked);
    if (!from) return;
    if (!yes) return TellLine(game, *from, Sprintf(FromUtf8("%s不想和你做好友。"), who.name));
    // Runs once for each side, so that both get the other's name and a message. A name that is
    // already in the list isn't added again.
    for (const auto& [one, other] : {std::pair{from, &who}, {&who, from}}) {
        auto& buddies = one->Its<WritingDesk>().buddies;
        if (std::ranges::count(buddies, other->name) == 0) buddies.push_back(other->name);
        TellLine(game, *one, Sprintf(FromUtf8("%s是你的好友了。"), other->name));
    }
}

} // namespace

const std::vector<std::string>& BuddiesOf(Character& hero) { return hero.Its<WritingDesk>().buddies; }

// True means that the line was one of these commands, even if it had no effect; false leaves the
// line to others.
bool KnowSomebody(Game& game, Player& player, std::string_view line) {
    auto& self = *player.character;
    auto& desk = self.Its<WritingDesk>();
    constexpr std::string_view add = "/buddy add ", forget = "/buddy del ", block = "/buddy block ";
    for (const auto word : {add, forget, block}) {
        if (!line.starts_with(word)) continue;
        const std::string name{line.substr(word.size())};
        // Deleting works on the bare name and clears it from both lists, so it also lifts a block
        // and doesn't need the character to be found.
        if (word == forget) {
            std::erase(desk.buddies, name);
            std::erase(desk.blocked, name);
            return true;
        }
        auto* who = FindAnybody(game, name);
        // Naming oneself gets the same reply as a name that nobody has.
        if (!who || who == &self)
            TellLine(game, self, Sprintf(FromUtf8("没有人叫%s。"), name));
        else if (word == add)
            AskToBeBuddies(game, self, *who);
        else if (std::ranges::count(desk.blocked, name) == 0)
            desk.blocked.push_back(name);
        return true;
    }
    return false;
}

void ServeLetters(Game& game) {
    game.InWorld(191, 2, [&game](Player& player, PacketReader in) {
        // Read in a statement of its own, because the order in which arguments are evaluated isn't
        // fixed and the name comes before the text.
        const auto to = in.skip(4).name();
        Write(game, *player.character, to, in.text(98));
    });
    game.InWorld(191, 4, [](Player& player, PacketReader in) { SendText(player, in.u8()); });
    game.InWorld(191, 5, [](Player& player, PacketReader) { ListLetters(player); });
    game.InWorld(191, 12, [](Player& player, PacketReader in) {
        // The number is read once, when the lambda is made, and then compared with each letter.
        std::erase_if(player.character->Its<WritingDesk>().letters,
                      [number = in.u8()](const Letter& letter) { return letter.number == number; });
    });
    game.InWorld(192, 1, [](Player& player, PacketReader) { ListPeople(player); });
    game.InWorld(192, 7, [&game](Player& player, PacketReader in) {
        const auto asked = in.u32();
        Befriend(game, *player.character, asked, in.u8() == 1);
    });

    auto& locals = LocalsOf(game);
    // Empties the desk before answering, so no letter is answered twice and the desk doesn't fill
    // up. Letters from locals are dropped without a reply, otherwise two locals would write to
    // each other for ever.
    locals.On(191, 14, [&game](Local& local, PacketReader) { // a local answers letters
        for (const auto& letter : std::exchange(local.Its<WritingDesk>().letters, {}))
            if (!LocalsOf(game).Find(letter.sender))
                Write(game, local, letter.sender,
                      Sprintf(FromUtf8("谢谢你的信！%s"), FromUtf8(local.life.secret)));
    });
    // Locals accept everybody. The id is the first value that AskToBeBuddies writes.
    locals.On(192, 6, [&game](Local& local, PacketReader in) { Befriend(game, local, in.u32(), true); });
    locals.OnWish("/friend",
                  [&game](Local& local, Player& player) { AskToBeBuddies(game, local, *player.character); });
    locals.OnWish("/letter", [&game](Local& local, Player& player) {
        Write(game, local, player.character->name, FromUtf8("你好！今天村里有集市，来逛逛吧。"));
    });
}
