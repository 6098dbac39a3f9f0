// The heroes' skills: learning and arranging them, and what happens when one is used. It charges, attacks or
// lasts for a while, and improves with practice.

#include "TestWorld/Skills.h"
#include "Support/Direction.h"
#include "Support/Format.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// In packets about shields and stances this id stands for the client's own hero.
constexpr std::uint32_t Himself = ~0u;
constexpr auto Tick = 250ms;
constexpr auto Lasts = 8s; // for running, glowing and shields

struct Learned {
    const TaughtSkill* skill;
    int level = 1;
    int percent = 0; // progress to the next level
    int sets = 0;    // bits for the sets that contain it: 2, 4 and 8
    // 0 means that the skill isn't paired.
    int pairPlace = 0;

    // A packet with the complete state of one skill. It is sent again after each progress, so the
    // client doesn't have to work out anything itself.
    PacketWriter Record() const {
        return PacketWriter{71, 21}
            .u16(skill->number)
            .u8(level)
            .u8(skill->charge)
            .u8(skill->range)
            .u16(0)
            .u8(percent)
            .u8(sets)
            .u16(skill->mana)
            .u8(0)
            .u8(pairPlace)
            .u8(0)
            .u8(1 + skill->kind % 3)
            .upTo(31);
    }
};

// These values are the indexes of chosen and uses in SkillBook, so Attack must stay 0 and the
// others must follow without gaps. Clients count the same places from 1.
enum Place { Attack, Defence, Other };
Place PlaceOf(const TaughtSkill& skill) {
    if (skill.kind == 4 || skill.kind == 13) return Defence;
    return skill.kind == 5 ? Other : Attack;
}

struct SkillBook {
    std::vector<Learned> learned;
    // A place without a skill holds nullptr.
    std::array<const TaughtSkill*, 3> chosen{};

    // An attack goes through these in order: the first packet starts Charging, Charge leads to
    // Full, a hit to Striking, and a second later it is Idle again.
    enum { Idle, Charging, Full, Striking } strike = Idle;
    int charged = 0;           // in per cent
    std::array<int, 3> uses{}; // number of uses; a skill only ends if it wasn't used again meanwhile

    // The pointer leads into the vector, so it must not be kept while skills are added or removed.
    Learned* Find(int number) {
        const auto found =
            std::ranges::find(learned, number, [](const Learned& one) { return one.skill->number; });
        return found == learned.end() ? nullptr : &*found;
    }
};

class Dojo {
public:
    explicit Dojo(Game& game) : m_game{game} {
        // Where two numbers lead to one method, such as 35 and 37, the method tells them apart
        // with in.sub(): one puts something in, the other takes it out.
        On(31, &Dojo::Appoint);
        On(35, &Dojo::Lay);
        On(37, &Dojo::Lay);
        On(100, &Dojo::Pair);
        On(102, &Dojo::Pair);
        On(104, [](Dojo&, Player& player, PacketReader) { player.Send({71, 105}); });
        On(41, &Dojo::Strike);
        On(42, &Dojo::Shield);
        On(43, &Dojo::Begin);
        On(54, &Dojo::Forget);
        m_game.InWorld(227, 4, [this](Player& player, PacketReader in) { StrikeBoss(player, in); });
    }

    static SkillBook& BookOf(const Player& player) { return player.character->Its<SkillBook>(); }

    // Teaches one skill per call, the first in the order of AllSkills that the hero hasn't
    // learned. If he knows them all, nothing happens.
    void Teach(Player& player) {
        auto& book = BookOf(player);
        for (const auto& skill : AllSkills()) {
            if (book.Find(skill.number)) continue;
            // The first skill of its class is in the first set, so that its key does something.
            constexpr int firstSet = 2;
            // Must be found out before the new skill is added, which would count as one of its own
            // class.
            const bool first = std::ranges::none_of(
                book.learned, [&](const Learned& one) { return PlaceOf(*one.skill) == PlaceOf(skill); });
            player.Send(
                book.learned.emplace_back(Learned{.skill = &skill, .sets = first ? firstSet : 0}).Record());
            player.Send(PacketWriter{71, 11}.u16(skill.number));
            m_game.Tell(*player.character, PacketWriter{71, 12}.u32(player.character->id));
            return;
        }
    }

private:
    template <typename Answer>
    void On(int sub, Answer answer) {
        m_game.InWorld(71, sub, [this, answer](Player& player, PacketReader in) {
            // std::invoke calls member functions and the lambda for 104 in the same way, with the
            // Dojo as first argument.
            std::invoke(answer, *this, player, in);
        });
    }
    // Does nothing when the player has left by then.
    template <typename Does>
    void Later(std::chrono::milliseconds delay, const Player& player, Does does) {
        // The character is captured instead of the player, because the Player may be gone when the
        // time is up. The one who then plays this character is passed on.
        m_game.loop.After(delay, [this, hero = player.character, does] {
            for (auto* there : m_game.players())
                if (there->character == hero) return does(*there);
        });
    }
    void TellAll(Player& player, const PacketWriter& news) {
        player.Send(news);
        m_game.Tell(*player.character, news);
    }

    void Appoint(Player& player, PacketReader in) {
        const int number = in.u16();
        // The client's 1 to 3 become 0 to 2. A 0 becomes -1 and, as an unsigned number, a huge
        // one, so the size check below refuses it too.
        const auto place = static_cast<std::size_t>(in.skip(1).u8() - 1);
        auto& book = BookOf(player);
        if (place >= book.chosen.size()) return;
        const auto* learned = book.Find(number);
        // Number 0 empties the place. Other skills must be learned and belong to the class of the
        // place.
        if (number != 0 && (!learned || static_cast<std::size_t>(PlaceOf(*learned->skill)) != place))
            return player.Send({71, 33});
        book.chosen[place] = learned ? learned->skill : nullptr;
        // A charge that is under way stops with this, since Charge goes on only while the state is
        // Charging. The mana for it is spent.
        if (place == Attack) book.strike = SkillBook::Idle;
        player.Send(PacketWriter{71, 32}.u16(number).u8(0).u8(place + 1));
    }

    // Puts a skill into a set, where it replaces one of its class, or removes it.
    void Lay(Player& player, PacketReader in) {
        constexpr int into = 35;
        const int number = in.u16(), set = in.u8();
        auto& book = BookOf(player);
        auto* learned = book.Find(number);
        const bool good = learned && (set == 2 || set == 4 || set == 8);
        // Clearing the bit for the whole class, the skill itself included, keeps at most one skill
        // of a class in a set. If one attack has sets 6 and another is laid into set 4, the first
        // keeps 2 and the second gets the 4. For taking out, this step is already all.
        if (good)
            for (auto& other : book.learned)
                if (PlaceOf(*other.skill) == PlaceOf(*learned->skill)) other.sets &= ~set;
        if (good && in.sub() == into) learned->sets |= set;
        // The answer has the number after the request's, so 36 or 38. Its last byte is 1 if the
        // request was refused.
        player.Send(PacketWriter{71, in.sub() + 1}.u16(number).u8(set).u8(!good));
    }

    void Pair(Player& player, PacketReader in) {
        constexpr int into = 100;
        const int number = in.u16(), place = in.u8();
        auto* learned = BookOf(player).Find(number);
        if (!learned || PlaceOf(*learned->skill) != Attack) return player.Send({71, 33});
        learned->pairPlace = in.sub() == into ? place : 0;
        player.Send(PacketWriter{71, in.sub() + 1}.u16(number).u8(place));
    }

    void Forget(Player& player, PacketReader in) {
        const int number = in.u16();
        auto& book = BookOf(player);
        // The last skill can't be forgotten. The answer says so with a 1.
        const bool last = book.learned.size() < 2;
        if (!last)
            std::erase_if(book.learned, [=](const Learned& one) { return one.skill->number == number; });
        player.Send(PacketWriter{71, 55}.u16(number).u8(last));
    }

    // Each use improves the skill.
    void Practise(Player& player, const TaughtSkill& skill) {
        constexpr int gain = 20, mostLevel = 5;
        auto* learned = BookOf(player).Find(skill.number);
        // The skill may have been forgotten between its use and its end.
        if (!learned || learned->level == mostLevel) return;
        learned->percent += gain;
        if (learned->percent >= 100) {
            learned->percent = 0;
            // The postfix increment sends the level that was just completed; the new one follows
            // in the record below.
            player.Send(PacketWriter{71, 13}.u16(skill.number).u8(learned->level++));
            m_game.Tell(*player.character, PacketWriter{71, 14}.u32(player.character->id));
        }
        player.Send(learned->Record());
    }
    void End(Player& player, const TaughtSkill& skill) {
        player.Send(PacketWriter{71, 81}.u16(skill.number));
        Practise(player, skill);
    }

    // The packet for everybody who sees the cast. The targets are added to it.
    PacketWriter Cast(const Player& player, const TaughtSkill& skill, int charged, int targets = 0) const {
        const auto* learned = BookOf(player).Find(skill.number);
        return PacketWriter{71, 65}
            .u8(0)
            .u32(player.character->id)
            .u8(skill.number % 2)
            .u8(player.character->place.direction)
            .u16(charged)
            .u16(skill.number)
            .u8(learned ? learned->level : 1)
            .u8(targets);
    }

    // The same packet comes twice for one attack: the first time to begin the charge, then with
    // the target. While the skill charges or strikes, it is ignored. Mana is taken at the
    // beginning, not at the hit.
    void Strike(Player& player, PacketReader in) {
        auto& book = BookOf(player);
        const auto* skill = book.chosen[Attack];
        if (!skill) return;
        if (book.strike == SkillBook::Idle) {
            if (!TakeMana(player, skill->mana)) return;
            book.strike = SkillBook::Charging;
            book.charged = 0;
            Charge(player, *skill);
        } else if (book.strike == SkillBook::Full) {
            const bool atPlayer = in.u8() != 0;
            Hit(player, *skill, atPlayer, in.u32());
        }
    }

    // The target is a part of a boss, and the whole boss is hurt.
    void StrikeBoss(Player& player, PacketReader in) {
        auto& book = BookOf(player);
        const auto boss = in.skip(1).u32();
        if (book.chosen[Attack] && book.strike == SkillBook::Full)
            Hit(player, *book.chosen[Attack], false, boss);
    }

    // Takes one step and calls itself again after a tick until the charge is full. It ends
    // silently when another skill was chosen meanwhile.
    void Charge(Player& player, const TaughtSkill& skill) {
        auto& book = BookOf(player);
        if (book.chosen[Attack] != &skill || book.strike != SkillBook::Charging) return;
        // A skill with charge 1 goes 25, 50, 75, 100 and is full after three ticks. With charge 2
        // the step is 12, and the ninth step is cut from 108 to 100. The charge must lie between 1
        // and 25: 0 can't be divided by, and a larger one gives a step of 0 and no end.
        book.charged = std::min(book.charged + 25 / skill.charge, 100);
        TellAll(player, Cast(player, skill, book.charged));
        if (book.charged == 100)
            book.strike = SkillBook::Full; // the client is asked for the target
        else
            Later(Tick, player, [this, &skill](Player& there) { Charge(there, skill); });
    }

    void Hit(Player& player, const TaughtSkill& skill, bool atPlayer, std::uint32_t id) {
        Being* target = FindMeant(player, atPlayer ? Meant::Player : Meant::Npc, id);
        // Returning here leaves the state Full, so the player can choose another target without
        // charging or paying again.
        if (!target || !MayFight(m_game, *player.character, *target) ||
            target->place.DistanceTo(player.character->place) > skill.range + 1)
            return;
        auto& book = BookOf(player);
        book.strike = SkillBook::Striking;
        // The hero turns to his target first, because Cast sends his direction.
        player.character->place.direction = UpdateDirection8(
            player.character->place.direction, player.character->place.cell, target->place.cell);
        const int damage = skill.damage + m_game.chance.Below(skill.damage / 2 + 1);
        TellAll(player, Cast(player, skill, 100, 1).u8(!atPlayer).u32(id).u32(damage).u8(2).u8(skill.range));
        Hurt(m_game, *player.character, *target, damage);
        // Until this second is over the state stays Striking, and no new attack can begin. Only
        // then does the use count as practice.
        Later(1s, player, [this, &skill](Player& there) {
            BookOf(there).strike = SkillBook::Idle;
            End(there, skill);
        });
    }

    // A shield for the hero himself or for another player.
    void Shield(Player& player, PacketReader in) {
        const auto id = in.u32();
        const auto* skill = BookOf(player).chosen[Defence];
        if (!skill || !TakeMana(player, skill->mana)) return;
        // The packets below also go to other players, for whom Himself would mean somebody else,
        // so the real id is needed.
        const auto whom = id == Himself ? player.character->id : id;
        // Each use gets its own number. If the shield is used again while it charges, the first
        // timer finds 2 instead of its 1 and gives up, and only the newer use goes on.
        const int use = ++BookOf(player).uses[Defence];
        player.Send(Cast(player, *skill, 20));
        // For a shield the charge is a time in seconds.
        Later(std::chrono::seconds{skill->charge}, player, [this, skill, whom, use](Player& there) {
            if (BookOf(there).uses[Defence] != use) return;
            TellAll(there, PacketWriter{208, 0}.u32(whom).u16(skill->number).u8(3).u8(0));
            Later(Lasts, there, [this, skill, whom, use](Player& later) {
                TellAll(later, PacketWriter{208, 0}.u32(whom).u16(skill->number).u8(255).u8(0));
                // The packet before goes out for each shield that was raised, but only the latest
                // use ends the skill and counts as practice.
                if (BookOf(later).uses[Defence] == use) End(later, *skill);
            });
        });
    }

    void Begin(Player& player, PacketReader) {
        const auto* skill = BookOf(player).chosen[Other];
        if (!skill) return;
        if (!TakeMana(player, skill->mana)) return player.Send(PacketWriter{71, 71}.u8(3));
        const int use = ++BookOf(player).uses[Other];
        TellStance(player, skill->number);
        // A further use within the eight seconds makes this timer void. The stance thus lasts
        // until eight seconds after the last use and is practised once.
        Later(Lasts, player, [this, skill, use](Player& there) {
            if (BookOf(there).uses[Other] != use) return;
            TellStance(there, 0);
            End(there, *skill);
        });
    }
    // Skill 0 ends the stance. The player gets it with Himself as id, the others with the hero's
    // real id.
    void TellStance(Player& player, int skill) {
        const auto stance = [skill](std::uint32_t who) {
            return PacketWriter{206, 0}.u32(who).u16(skill).u8(3);
        };
        player.Send(stance(Himself));
        m_game.Tell(*player.character, stance(player.character->id));
    }

    Game& m_game;
};

} // namespace

void ServeSkills(Game& game) { game.Its<Dojo>(game); }

void TeachNext(Game& game, Player& player) { game.Its<Dojo>(game).Teach(player); }

void ShowSkills(Game& game, Player& player) {
    auto& book = Dojo::BookOf(player);
    for (const auto& learned : book.learned) player.Send(learned.Record());
    // Comes after the loop, because Teach sends the record of the new skill itself and it would
    // otherwise go out twice.
    if (book.learned.empty()) TeachNext(game, player);
}
