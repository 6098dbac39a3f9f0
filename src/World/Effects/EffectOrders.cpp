/*
 * Turns the server's packets about effects into calls on the world: new effects, overlays, sounds,
 * or a changed equip value on a character. The constructor ties each pair of packet numbers to a
 * handler, which reads its fields in the order they were sent and looks the character up by its
 * number. When that character isn't known, the packet has no effect apart from a log line. Nothing
 * is remembered here between packets, so a handler that prolongs or replaces something looks for
 * it in Effects first.
 */
#include "World/Effects/EffectOrders.h"

#include "Sound/SoundNumbers.h"
#include "World/Effects/EffectNumbers.h"

#include <array>

using namespace EffectNumber;

EffectOrders::EffectOrders(World& world, CFenNetMngr& net) : m_world{world}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {6, 0, &EffectOrders::RecvManaCutEffect},
        {85, 116, &EffectOrders::RecvCharQuestPredefined},
        {213, 1, &EffectOrders::RecvCharEffectFireflow},
        {213, 3, &EffectOrders::RecvCharEffectEmoticon},
        {215, 1,
         [](EffectOrders& self, PacketReader in) {
             // Reading this byte moves the reader on, so the handler called here starts at the
             // character's number, just as it does for packet 213, 1.
             if (in.u8() == 0) self.RecvCharEffectFireflow(in);
         }},
        {215, 2, &EffectOrders::RecvCharEffect2Sturn},
        {215, 7, &EffectOrders::RecvCharEffect2Script},
        {230, 0, &EffectOrders::RecvEquipItemEffect},
    });
}

namespace {

// The effects at the start and at the end of a quest.
struct QuestSign {
    // The ranges must not overlap, as the search goes on after a match and a second matching row
    // would be played as well.
    int first, last; // range of codes
    // Shorter lists are filled up with 0, which ends them.
    std::array<int, 3> begins;
    std::array<int, 2> ends;
    int grows = 0; // after this many codes the last effect's number grows by one; 0: never
};
constexpr QuestSign QuestSigns[] = {
    {1, 2, {97}, {97}, 1},
    {4, 5, {100}, {100}, 1},
    {12, 18, {316, 111, 112}, {119, 112}, 1},
    {19, 19, {316, 111}, {119}},
    {20, 20, {316, 111, 122}, {119, 122}},
    {21, 21, {316, 111, 112}, {119, 112}},
    {22, 29, {316, 111, 192}, {119, 192}, 2},
    {31, 33, {316, 111, 177}, {119, 177}},
    {34, 36, {316, 111, 196}, {119, 196}},
};

} // namespace

// Codes 3, 6, 10 and 11 are dealt with first and return; the others are looked up in QuestSigns. A
// code that is in no range does nothing.
void EffectOrders::RecvCharQuestPredefined(PacketReader in) {
    enum Code { LeavesMark = 3, LastOfAllPhases = 5, HasSign = 6, Cheers = 10, Sighs = 11 };
    constexpr int begins = 0, vanishes = 2, ends = 3; // phases
    const auto id = in.u32();
    const int code = in.u16(), phase = in.u16();
    auto* character = m_world.characters.find_char_index(id);
    if (!character) return;
    const auto play = [&](int effect) { m_world.effects.spawn_effect({.effect = effect, .on = *character}); };

    if (code == LeavesMark) return PlayMark(*character);
    if (code == HasSign) { // a sign over somebody stays until the server takes it away
        // Any other phase shows the sign, and `repeats` makes Effects::Step start it again at its
        // end.
        if (phase == vanishes) return m_world.effects.RemoveCharEffect(Sign, *character);
        return m_world.effects.spawn_effect({.effect = Sign, .on = *character, .repeats = true});
    }
    if (code == Cheers || code == Sighs) {
        // Stopped for both codes: a sigh cuts off a cheer that still sounds, and a second cheer
        // starts from its beginning.
        m_world.sound.StopSound(SoundNumber::Cheer);
        return m_world.sound.PlaySound(code == Cheers ? SoundNumber::Cheer : SoundNumber::Sigh);
    }
    for (const auto& sign : QuestSigns) {
        if (code < sign.first || code > sign.last) continue;
        const auto show = [&](const auto& effects) {
            // Code 25 in the range from 22, growing after 2 codes, gives (25 - 22) / 2 = 1, so the
            // last effect at the start is 193 instead of 192.
            const int further = sign.grows > 0 ? (code - sign.first) / sign.grows : 0;
            for (std::size_t i = 0; i < effects.size() && effects[i] != 0; ++i) {
                const bool last = i + 1 == effects.size() || effects[i + 1] == 0;
                play(effects[i] + (last ? further : 0));
            }
        };
        // Codes 1, 2, 4 and 5 show their first list whatever the phase is. The later ones need
        // phase 0 or 3 and ignore the rest.
        if (phase == begins || code <= LastOfAllPhases)
            show(sign.begins);
        else if (phase == ends)
            show(sign.ends);
    }
}

// For the hero's player the mark is only a sound. Over other characters it is seen, and stays at its place when
// they walk on.
void EffectOrders::PlayMark(char_type& character) {
    if (m_world.characters.IsHero(character)) return m_world.sound.PlaySound(SoundNumber::MarkOfHero);
    // The effect belongs to an object of its own, so it doesn't follow the character.
    // Effects::Forget gives such objects back when their effect ends.
    auto* object = m_world.characters.alloc_local_char(character.motion.at);
    if (!object) return;
    m_world.characters.PlaceOnScreen(*object, character.screen());
    m_world.effects.spawn_effect({.effect = Mark, .on = *object});
    m_world.sound.PlaySound(SoundNumber::MarkOfOther, character.screen());
}

void EffectOrders::RecvCharEffectFireflow(PacketReader in) {
    auto* character = m_world.characters.find_char_index(in.u32());
    const bool chosen = in.u16() != 0;
    const int size = in.u16();
    // The top byte is set to full, so the colour is opaque whatever was sent there.
    const Colour colour = Argb(0xFF000000 | in.u32());
    if (!character) return;
    // A chosen firework of size 0 still gets its size and tint by chance, because PutInTheSky goes
    // by the size.
    if (chosen)
        m_world.effects.spawn_effect(
            {.effect = ColouredFirework, .on = *character, .size = size, .colour = colour});
    else
        m_world.effects.spawn_effect({.effect = Firework, .on = *character});
}

void EffectOrders::RecvCharEffect2Script(PacketReader in) {
    if (auto* character = m_world.characters.find_char_index(in.skip(1).u32()))
        m_world.effects.spawn_effect(
            {.effect = ColouredFirework, .on = *character, .size = 161, .colour = Argb(0xFFFF6666)});
}

void EffectOrders::RecvCharEffectEmoticon(PacketReader in) {
    // The packet counts emoticons from 0 and spawn_emoticon from 1; it refuses numbers that are
    // too high.
    if (const auto* character = m_world.characters.find_char_index(in.u32()))
        m_world.effects.spawn_emoticon(*character, in.u8() + 1);
}

// A further blow makes the character dizzy for longer.
void EffectOrders::RecvCharEffect2Sturn(PacketReader in) {
    const int kind = in.u8();
    const auto id = in.u32();
    const Milliseconds lasts = in.u32();
    if (kind > 1) return;
    // Kind 1 means a monster, whose number is sent without the bit that marks it in the character
    // list.
    auto* character = m_world.characters.find_char_index(kind == 1 ? id | MonsterBit : id);
    if (!character) return;
    // The time is added to the old end, not to now: with 1000 ms left, a blow of 2000 ms leaves
    // 3000.
    if (auto* stars = m_world.effects.FindEffect(Stars, *character))
        stars->ends += lasts;
    else
        m_world.effects.spawn_effect({.effect = Stars, .on = *character, .lasts = lasts});
}

void EffectOrders::RecvEquipItemEffect(PacketReader in) {
    const auto id = in.u32();
    const int type = in.skip(4).u8();
    const bool active = in.u8() != 0;
    m_world.log.Print("RECV::P_EQUIP_ITEM_EFFECT Type %d( Active: %d )", type, active);
    auto* character = m_world.characters.find_char_index(id);
    // Switching off clears the value whichever type is sent, as a character has room for one.
    // Types outside 1 to 9 change nothing.
    if (character && type >= 1 && type <= 9) character->effects.equip = active ? type : 0;
}

void EffectOrders::RecvManaCutEffect(PacketReader in) {
    constexpr int weak = 1, strongMark = 3; // kinds of glow
    const auto id = in.u32();
    in.skip(4);
    const auto type = in.u32(), value = in.u32();
    m_world.log.Print("RECV::P_MANA_CUT_EFFECT Type %d", type);
    auto* character = m_world.characters.find_char_index(id);
    // A type above 16 leaves the present glow as it is, while type 0 or value 0 below takes it
    // away.
    if (!character || type > 16) return;
    // Both kinds go first, so that a new glow replaces the old one even when it changes from weak
    // to strong.
    for (const int kind : {weak, strongMark}) m_world.effects.remove_overlay_kind(id, kind);
    if (type == 0 || value == 0) return;
    const bool strong = type > 6;
    // Types 1 to 6 are levels of the weak kind; 7 to 16 are levels 1 to 10 of the strong one, so
    // type 9 becomes strong level 3.
    m_world.effects.add_overlay_effect(*character, strong ? strongMark : weak,
                                       static_cast<int>(strong ? type - 6 : type));
}
