/*
 * Turns the description of a player or an NPC into a set of pictures with the numbers that go with
 * it, and puts the result on a character. For players a disguise comes before the normal look; for
 * NPCs a copied avatar comes first, then a hero's pictures, then the NPC's own. Wear stores the
 * outcome in the identity and the animation, where the stepping of actions later reads the shape
 * and the intervals.
 */
#include "World/Appearance.h"

#include "Support/Format.h"

namespace {

constexpr std::uint16_t NoCode = 0xFFFF;
// A bit in the code: the rest is the number of an NPC or an avatar.
constexpr std::uint16_t OtherThanHero = 0x8000;

// The look of one of the game's own heroes. The code is ten times the grade plus the hero's number, or a
// shape.
Appearance get_hero_sprite_by_code(int code, SpriteSets& sprites) {
    // Code 23 is hero 3 of grade 2 and gets image 2 * 8 + 3 - 1 = 18. The accepted codes cover
    // images 8 to 47.
    const int grade = code / 10, hero = code % 10;
    if (grade >= 1 && grade <= 5 && hero >= 1 && hero <= 8)
        return {.sprite = sprites.get_hero_image(grade * 8 + hero - 1),
                .pos = static_cast<std::uint32_t>(code)};
    // Codes 84 and 85 give shape 1, 86 and 87 give 2, and 88 to 91 give 3, since the min caps the
    // 4 that 90 and 91 would reach. Other codes have shape 0.
    const int shape = code < 84 || code > 91 ? 0 : std::min((code - 82) / 2, 3);
    return {
        .sprite = sprites.get_hero_image(0), .pos = static_cast<std::uint32_t>(code), .essen_flag = shape};
}

// Nothing when the player has no disguise, or when its pictures can't be read.
std::optional<Appearance> Disguise(const PlayerLook& player, SpriteSets& sprites, const NpcProfile& npcs) {
    if (player.code == 0 || player.code == NoCode) return {};
    // The low twelve bits hold the number: 0x8005 is NPC 5, or the avatar at position 4, because
    // avatars are numbered from 1 in the code.
    const std::uint32_t number = player.code & 0xFFF;
    if (!(player.code & OtherThanHero)) return get_hero_sprite_by_code(player.code, sprites);
    Appearance other;
    other.alt_attack_mode = player.figure;
    other.monster = !player.figure;
    if (player.figure) {
        other.pos = number - 1;
        other.sprite = sprites.load_avatar_image(static_cast<int>(other.pos));
    } else {
        const auto linked = npcs.GetNpcInfoLinkedId(number);
        other.pos = linked ? linked : number;
        other.sprite = sprites.get_npc_image(static_cast<int>(other.pos));
    }
    // Without pictures the result is empty, and AppearanceOf goes on to the player's normal look.
    return other.sprite ? std::optional{std::move(other)} : std::nullopt;
}

} // namespace

// The code and the figure keep their defaults, so AppearanceOf finds no disguise in the result.
PlayerLook LookOf(const char_type& player) {
    const auto& who = player.identity;
    return {.sex = who.sex,
            .form = who.agi,
            .cls = who.cls,
            .grade = who.step,
            .rank = who.rank,
            .special = who.bSpecialChar};
}

Appearance AppearanceOf(const PlayerLook& player, SpriteSets& sprites, const NpcProfile& npcs) {
    if (auto disguise = Disguise(player, sprites, npcs)) return *disguise;
    // Each of the first grades has eight pictures: of men in four classes, and then of women.
    constexpr int lastPlainGrade = 6, classes = 4;
    if (player.grade <= lastPlainGrade) {
        // Grade 3, sex 1 and class 2 give (2 * 2 + 1) * 4 + 2 = 22. Six grades of eight fill 0 to
        // 47, which is why the pairs start at 48.
        const int image = (2 * (player.grade - 1) + player.sex) * classes + player.cls;
        return {.sprite = sprites.get_hero_image(image), .pos = static_cast<std::uint32_t>(image)};
    }
    // Later each rank has a pair of pictures, and so have the special looks.
    constexpr int firstPair = 48, secondSpecial = 92, firstSpecial = 94, firstForm = 84;
    // A special look takes precedence over the rank. Without one, rank 2 gives the pair 52 and 53,
    // the second for sex 1.
    const int pair = player.special == 1   ? firstSpecial
                     : player.special == 2 ? secondSpecial
                                           : firstPair + 2 * player.rank;
    return {.sprite = sprites.get_hero_image(pair + player.sex),
            .pos = static_cast<std::uint32_t>(firstForm + player.form + player.sex),
            .essen_flag = player.rank + 1};
}

Appearance AppearanceOf(std::uint32_t proto, SpriteSets& sprites, const NpcProfile& npcs) {
    // The tables are searched by the NPC's own kind, not by the linked one. If the pictures of an
    // avatar or a hero can't be had, the search goes on to the next source.
    if (auto copy = npcs.copyAvatars.find(proto); copy != npcs.copyAvatars.end())
        if (auto figure = sprites.load_avatar_image(copy->second - 1))
            return {.sprite = std::move(figure),
                    .pos = static_cast<std::uint32_t>(copy->second - 1),
                    .alt_attack_mode = true};
    const NpcInfo* info = npcs.FindNpcInfo(proto);
    const std::uint32_t image = info && info->linkedId ? info->linkedId : proto;
    if (auto hero = npcs.monsterizing.find(proto); hero != npcs.monsterizing.end())
        if (auto sprite = sprites.get_hero_image(hero->second.image))
            return {.sprite = std::move(sprite), .pos = image, .essen_flag = hero->second.shape};
    return {.sprite = sprites.get_npc_image(static_cast<int>(image)), .pos = image};
}

void Wear(char_type& character, Appearance appearance) {
    if (appearance.sprite) {
        const auto& layout = appearance.sprite->layout;
        character.anchor = {layout[0], layout[1]};
        character.box = {layout[2], layout[4], layout[3], layout[5]};
    }
    character.identity.pos = appearance.pos;
    character.identity.essen_flag = appearance.essen_flag;

    auto& look = character.animation;
    // The move empties the appearance's pointer, so the layout has to be read before this.
    look.sprite = std::move(appearance.sprite);
    look.alt_attack_mode = appearance.alt_attack_mode;
    look.monster = appearance.monster;
    look.intervals = {300, 100, 110, 150, 50, 150, 150}; // in the order of Animation::Timer
    constexpr std::uint32_t fastCreature = 288;
    if (appearance.pos == fastCreature) look.intervals[char_type::Animation::Attack] = 50;
    // This comes last and wins: a shape of 1 or more attacks at 90 whatever its picture number.
    // The SpecialAttack interval stays untouched.
    if (appearance.essen_flag >= 1) look.intervals[char_type::Animation::Attack] = 90;
}

// The pictures depend on the sex in the identity, so that must be set first. If they can't be had,
// the costume number becomes 0 too, and the two fields agree.
void WearCostume(char_type& character, int costume, SpriteSets& sprites) {
    auto& look = character.animation;
    look.sprite_alt = costume ? sprites.get_premium_image(character.identity.sex, costume) : nullptr;
    look.avatar = look.sprite_alt ? costume : 0;
}

std::string ShownName(std::string_view name, std::string_view guild, int colours) {
    // Colours 0x2F put $F$2 before the name: the low four bits come first.
    const std::string coloured = Sprintf("$%X$%X%s", colours & 15, colours >> 4, name);
    return guild.empty() ? coloured : Sprintf("$8%s$G%s", guild, coloured);
}

// The step must not be negative, as the tables check only their upper end. Grade 9 with step 4
// gives 9 + 1 - 4 = 6, and grade 11 with step 3 or more gives 11 + 12 - 4 = 19.
std::optional<int> GetRankStepLevel(int grade, int step) {
    if (grade < 8) return {};
    constexpr int ninth[] = {0, 0, 0, 0, 1, 2, 2}, tenth[] = {2, 3, 4, 5, 6, 7, 8, 9},
                  eleventh[] = {9, 10, 11};
    int offset = 0;
    if (grade == 9 && step < 7) offset = ninth[step];
    if (grade == 10 && step < 8) offset = tenth[step];
    if (grade == 11) offset = step < 3 ? eleventh[step] : 12;
    return grade + offset - 4;
}
