/*
 * Checks which sound a character makes for its kind, shape, action and picture frame. The
 * constructor writes short files, each with its own loudness, and loads them through C_Sound. Hear
 * then lets CharacterSounds play for one character, and Number turns the measured loudness back
 * into the number of the file. The lists and profiles must be written before the load calls that
 * read them. What was last heard is kept in heard, which Hear resets between cases and the last
 * test leaves alone on purpose.
 */
#include "Sound/CharacterSounds.h"

#include "Listener.h"

namespace {

// Rushes is 6, so Works needs its own 8, and Soars follows as 9.
enum Action { Stands, Walks, Attacks, IsHit, Dies, Runs, Rushes, Works = 8, Soars };

// Every sound has a loudness of its own, by which it is known again.
struct CharacterSoundsTest : SoundTest {
    static constexpr int Npc = 360, Object = 365, Avatar = 380; // effects come before these

    GameData data;
    C_Sound sound{device.get(), files.folder, frame, random, option, switches};
    CharacterSounds sounds{sound, data, frame};
    CharacterSounds::Heard heard;

    CharacterSoundsTest() {
        ByteWriter list;
        // The list starts with 33 bytes and the count. An entry is the number of voices and the
        // name.
        list.zeros(33).i32(329);
        for (int effect = 0; effect < 329; ++effect) {
            auto name = Sprintf("data\\sound\\%d.dat", effect);
            Write(name, effect);
            list.i32(1).shortText(files.folder.Unmask(name));
        }
        files.Write("data\\ext\\SoundLoadingList.dat", list);
        sound.LoadSounds();

        Write("data\\sound\\npca-006.dat", Npc);
        Write("data\\sound\\npcd-006.dat", Npc + 1);
        Write("data\\sound\\npcu-006.dat", Npc + 2);
        // These numbers lead to the three files with 006: 271 counts from 265 and 444 from 438, so
        // both give 6.
        data.npcs.sounds[7] = {6, 271, 444};
        sound.LoadNpcSounds(data.npcs, 7);
        for (int object = 0; object < 8; ++object) {
            Write(Sprintf("data\\sound\\obj-%03d.dat", object), Object + object);
            // Kind 7 is given another number in each round. What was loaded before stays loaded,
            // so eight sounds are ready in the end.
            data.profile.objectSounds[7] = {object, -1, -1};
            sound.LoadObjectSounds(data.profile, 7);
        }
        data.profile.objectSounds[7] = {0, 1, 2};
        int file = 0;
        for (auto* name : {"att-001", "att-002", "att-003", "die-001", "dmg-001", "mov-001", "run-001"})
            Write(Sprintf("data\\sound\\ava_%s.dat", name), Avatar + file++);
        data.avatars.avatars[7] = {.attacks = {1, 2, 3}, .death = 1, .damage = 1, .move = 1, .run = 1};
        sound.LoadAvatarSounds(data.avatars, 7);
    }

    void Write(std::string_view name, int number) {
        constexpr int Samples = Rate / 50;
        ByteWriter wave;
        wave.bytes("RIFF").u32(36 + 2 * Samples).bytes("WAVEfmt ").u32(16).u16(1).u16(1);
        wave.u32(Rate).u32(2 * Rate).u16(2).u16(16).bytes("data").u32(2 * Samples);
        // A constant level makes the loudness exact: sound 0 has level 80 and sound 386, the
        // highest, 30960. A number above 408 would no longer fit into 16 bits.
        for (int i = 0; i < Samples; ++i) wave.i16(80 * (number + 1));
        files.Write(name, wave);
    }

    // Which sound is heard; -1 for none.
    int Number() {
        // Undoes the scaling of Write. Silence gives 0 - 1 = -1. Two sounds at once add up their
        // levels, so a and b are read as a + b + 1.
        auto number = std::lround(Listen(10).both() * 4000 * std::sqrt(2.0) / 80) - 1;
        // The files last 20 ms, so this lets the rest run out before the next measurement.
        Listen(20);
        return static_cast<int>(number);
    }

    int Hear(ActingCharacter character, bool withMoves = false) {
        // An attack is heard again after 400 ms at the earliest. Without this pause and the reset
        // of heard, one case could silence the next.
        Pass(400);
        heard.action = heard.frame = -1;
        character.pos = 7;
        character.screen = {400, 240};
        sounds.play_char_action_sounds(character, heard, withMoves);
        return Number();
    }
};

TEST_F(CharacterSoundsTest, EveryoneSoundsLikeWhatHeIs) {
    // The first hex digit of these ids decides: 8 sounds like an NPC, 1 like an object, and 2 is
    // silent.
    constexpr std::uint32_t Beast = 0x80000001, Thing = 0x10002710, Item = 0x20000001;
    const struct {
        ActingCharacter character;
        int sound;
    } cases[] = {
        {{.id = Beast, .action = Attacks, .frame = 3}, Npc},
        {{.id = Beast, .action = Attacks, .frame = 2}, -1},
        {{.id = Beast, .action = IsHit}, Npc + 1},
        {{.id = Beast, .action = Dies}, Npc + 2},
        {{.id = Thing, .action = IsHit}, Object + 1},
        {{.id = Item, .action = Dies}, -1},
        // A swordsman, a woman of the third calling who looks across the map, and their voices.
        {{.action = Attacks, .frame = 3}, 2},
        {{.action = Attacks, .frame = 3, .dir = 3, .sex = 1, .cls = 2}, 15},
        {{.action = Attacks, .frame = 3, .m_lSubAttackAction = 7}, -1},
        {{.action = IsHit, .sex = 1, .cls = 3}, 153},
        {{.action = Dies, .cls = 1}, 139},
        // In the shape of an animal.
        {{.action = Attacks, .frame = 3, .sex = 1, .essen_flag = 6, .m_lSubAttackAction = 4}, 120},
        {{.action = Attacks, .frame = 3, .essen_flag = 6, .m_lSubAttackAction = 4}, -1},
        {{.action = Attacks, .frame = 3, .essen_flag = 3, .m_lSubAttackAction = 1}, 46},
        {{.action = Attacks, .frame = 3, .sex = 1, .essen_flag = 16, .m_lSubAttackAction = 6}, 39},
        {{.action = Attacks, .frame = 3, .essen_flag = 13}, 2},
        {{.action = IsHit, .sex = 1, .cls = 3, .essen_flag = 9}, 115},
        {{.action = Dies, .essen_flag = 17}, 138},
        // In a bought shape, and as a monster, who dies like himself.
        {{.action = Attacks, .frame = 3, .m_lSubAttackAction = 5, .avatar = true}, Avatar + 2},
        {{.action = Dies, .avatar = true}, Avatar + 3},
        {{.action = IsHit, .avatar = true}, Avatar + 4},
        {{.action = IsHit, .monster = true}, Npc + 1},
        {{.action = Dies, .monster = true}, 138},
    };
    for (auto& [character, expected] : cases)
        EXPECT_EQ(Hear(character), expected) << "case " << &character - &cases[0].character;

    sounds.play_char_sound({.sex = 1, .cls = 2, .essen_flag = 8});
    EXPECT_EQ(Number(), 160);
    sounds.play_char_shout({.essen_flag = 5, .screen = {400, 240}});
    EXPECT_EQ(Number(), 110);
}

TEST_F(CharacterSoundsTest, OnlyTheHerosOwnStepsAreHeard) {
    EXPECT_EQ(Hear({.action = Walks, .frame = 1}), -1);
    // The same step was silent without withMoves. With it, frame 1 is heard and frame 2 isn't.
    EXPECT_EQ(Hear({.action = Walks, .frame = 1}, true), 0);
    EXPECT_EQ(Hear({.action = Walks, .frame = 2}, true), -1);
    EXPECT_EQ(Hear({.action = Runs, .frame = 3, .essen_flag = 2}, true), 18);
    EXPECT_EQ(Hear({.action = Runs, .frame = 3, .avatar = true}, true), Avatar + 6);

    EXPECT_EQ(Hear({.action = Soars}, true), 188);
    EXPECT_EQ(Hear({.action = Rushes}, true), -1);
    // Standing after soaring has a sound of its own, once, even with a rush in between. Hear
    // resets action and frame in heard, so this must be remembered elsewhere.
    EXPECT_EQ(Hear({.action = Stands}, true), 189);
    EXPECT_EQ(Hear({.action = Stands}, true), -1);

    // Two objects heard together are read as the sum of their numbers plus 1, as Number explains:
    // 4 and 5 give 369 + 370 + 1 = 740.
    auto both = [](int one, int other) { return Object + one + Object + other + 1; };
    for (auto [object, expected] :
         {std::pair{4, -1}, {5, both(4, 5)}, {10, both(1, 2)}, {16, Object + 7}, {17, -1}}) {
        sounds.SetWorkedObject(0x10000000u + static_cast<std::uint32_t>(object));
        EXPECT_EQ(Hear({.action = Works}, true), expected) << object;
    }
}

TEST_F(CharacterSoundsTest, AreHeardOnceAMoment) {
    ActingCharacter wolf{.id = 0x80000001, .pos = 7, .action = Attacks, .frame = 3, .screen = {400, 240}};
    auto hear = [&](Milliseconds later) {
        Pass(later);
        sounds.play_char_action_sounds(wolf, heard);
        return Number();
    };
    EXPECT_EQ(hear(0), Npc);
    // 399 ms after the first blow it is still too early. One more makes 400.
    EXPECT_EQ(hear(399), -1);
    EXPECT_EQ(hear(1), Npc);

    // The picture of a hit is shown for many frames.
    wolf.action = IsHit;
    wolf.frame = 0;
    // A hit doesn't wait for the 400 ms. It sounds when frame 0 is newly reached, so staying there
    // is silent and coming back to it is heard.
    EXPECT_EQ(hear(16), Npc + 1);
    EXPECT_EQ(hear(16), -1);
    wolf.frame = 1;
    EXPECT_EQ(hear(16), -1);
    wolf.frame = 0;
    EXPECT_EQ(hear(16), Npc + 1);

    for (Point outside : {Point{1200, 240}, {-400, 240}, {400, 720}, {400, -240}}) {
        // Switching between hit and death makes the action new in each round, so the silence can
        // come from the place alone. The points lie 800 to the side of {400, 240} or 480 above or
        // below it.
        wolf.action = wolf.action == IsHit ? Dies : IsHit;
        wolf.screen = outside;
        EXPECT_EQ(hear(16), -1) << outside.x;
    }
}

} // namespace
