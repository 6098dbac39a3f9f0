/*
 * Checks which sound a character makes for its kind, action, frame and shape, by listening to what
 * the sound device plays. The constructor writes wave files whose constant level encodes their
 * number, and loads them. A test describes a character with Acting, Put turns this into a record
 * of the table, and Number measures the loudness and turns it back into the file's number. The
 * sound code remembers what it played last, so the order of calls and the time between them are
 * part of each test.
 */
#include "World/CharacterSounds.h"

#include "TestWorld/SoundTest.h"

namespace {

using namespace Action;

// All properties of a character that influence its sounds.
struct Acting {
    // The defaults are an idle swordsman in sight, so a case names only what differs. Designated
    // initialisers must follow the order of these fields; moving one breaks the cases.
    std::uint32_t id = 1;
    int action = Standing, frame = 0, dir = 0;
    int sex = 0, cls = 0, essen_flag = 0, m_lSubAttackAction = 0;
    bool alt_attack_mode = false, monster = false;
    Point at{400, 240};
};

// Each sound has its own volume, by which the test recognises it.
struct CharacterSoundsTest : SoundTest {
    // The ranges must not overlap: effects take 0 to 328, NPC sounds 360 to 362, objects 365 to
    // 372 and avatars 380 to 386.
    static constexpr int Npc = 360, Object = 365, Avatar = 380; // the numbers below these are effects

    GameData data;
    C_Sound sound{device.get(), files.folder, frame, random, option, switches};
    CharacterTable characters;
    CharacterSounds sounds{sound, data, characters, frame};

    CharacterSoundsTest() {
        ByteWriter list;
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
        data.npcs.sounds[7] = {6, 271, 444};
        sound.LoadNpcSounds(data.npcs, 7);
        // Row 7 is borrowed to load all eight files one after another, because the test of worked
        // objects needs each of them. Afterwards the row gets the values that the tests expect.
        for (int object = 0; object < 8; ++object) {
            Write(Sprintf("data\\sound\\obj-%03d.dat", object), Object + object);
            data.profile.objectSounds[7] = {object, -1, -1};
            sound.LoadObjectSounds(data.profile, 7);
        }
        data.profile.objectSounds[7] = {0, 1, 2};
        int file = 0;
        for (auto* name : {"att-001", "att-002", "att-003", "die-001", "dmg-001", "mov-001", "run-001"})
            Write(Sprintf("data\\sound\\ava_%s.dat", name), Avatar + file++);
        // The files were numbered in the order of the list above: attacks are Avatar to Avatar +
        // 2, then come death, damage, walking and running.
        data.avatars.avatars[7] = {.attacks = {1, 2, 3}, .death = 1, .damage = 1, .move = 1, .run = 1};
        sound.LoadAvatarSounds(data.avatars, 7);
    }

    // Writes 20 ms of 16-bit mono sound at the level 80 * (number + 1). The added one keeps number
    // 0 apart from silence. Numbers up to 408 fit into a sample: 80 * 409 is 32720, and the next
    // step would exceed 32767.
    void Write(std::string_view name, int number) {
        constexpr int samples = Rate / 50;
        ByteWriter wave;
        wave.bytes("RIFF").u32(36 + 2 * samples).bytes("WAVEfmt ").u32(16).u16(1).u16(1);
        wave.u32(Rate).u32(2 * Rate).u16(2).u16(16).bytes("data").u32(2 * samples);
        for (int i = 0; i < samples; ++i) wave.i16(80 * (number + 1));
        files.Write(name, wave);
    }

    // The number of the sound that is heard; -1: none.
    int Number() {
        // Each step of 80 in the samples counts as one, and the one added by Write is taken off
        // again, so silence gives -1. Two sounds at once add up: numbers a and b are heard as a +
        // b + 1.
        auto number = std::lround(Listen(10).both() * 4000 * std::sqrt(2.0) / 80) - 1;
        // Lets the rest of the 20 ms run out, or it would be mixed into the next measurement.
        Listen(20);
        return static_cast<int>(number);
    }

    char_type& Put(char_type& character, const Acting& acting) {
        characters.Enter(character, acting.id);
        // Row 7 is the one that the constructor filled for NPCs, objects and avatars alike.
        character.identity.pos = 7;
        character.identity.sex = acting.sex;
        character.identity.cls = acting.cls;
        character.identity.essen_flag = acting.essen_flag;
        character.animation.action = acting.action;
        character.animation.frame = acting.frame;
        character.animation.dir = acting.dir;
        character.animation.m_lSubAttackAction = acting.m_lSubAttackAction;
        character.animation.alt_attack_mode = acting.alt_attack_mode;
        character.animation.monster = acting.monster;
        characters.PlaceOnScreen(character, acting.at);
        return character;
    }
    int Hear(char_type& character, const Acting& acting) {
        // An attack is silent for 400 ms after the last one; with this pause no case is silenced
        // by the case before it.
        Pass(400);
        sounds.play_char_action_sounds(Put(character, acting));
        return Number();
    }
    int Hear(const Acting& acting) {
        // A standing character comes first, because a flinch or death that follows the same action
        // in the same frame would count as already heard.
        Hear(characters[0], {});
        return Hear(characters[0], acting);
    }
    // Doesn't put a standing hero in between, so each call follows on from the one before.
    int HearHero(const Acting& acting) { return Hear(characters.hero(), acting); }
};

TEST_F(CharacterSoundsTest, EveryKindOfCharacterHasItsSounds) {
    constexpr std::uint32_t beast = 0x80000001, thing = 0x10002710, item = 0x20000001;
    // Offsets name the files from the constructor: for NPCs 0 is the attack, 1 dying and 2
    // flinching. An attack is heard at frame 3 and not at frame 2. Shapes 13 and 17 have no sounds
    // of their own for these actions and fall back to the human ones, 2 and 138.
    const struct {
        Acting character;
        int sound;
    } cases[] = {
        {{.id = beast, .action = Attacking, .frame = 3}, Npc},
        {{.id = beast, .action = Attacking, .frame = 2}, -1},
        {{.id = beast, .action = Flinching}, Npc + 2},
        {{.id = beast, .action = Dying}, Npc + 1},
        {{.id = thing, .action = Flinching}, Object + 2},
        {{.id = item, .action = Dying}, -1},
        // A swordsman, a woman of the third class who looks diagonally, and their voices.
        {{.action = Attacking, .frame = 3}, 2},
        {{.action = Attacking, .frame = 3, .dir = 3, .sex = 1, .cls = 2}, 15},
        {{.action = Attacking, .frame = 3, .m_lSubAttackAction = 7}, -1},
        {{.action = Flinching, .sex = 1, .cls = 3}, 153},
        {{.action = Dying, .cls = 1}, 139},
        // Characters in an animal's shape.
        {{.action = Attacking, .frame = 3, .sex = 1, .essen_flag = 6, .m_lSubAttackAction = 4}, 120},
        {{.action = Attacking, .frame = 3, .essen_flag = 6, .m_lSubAttackAction = 4}, -1},
        {{.action = Attacking, .frame = 3, .essen_flag = 3, .m_lSubAttackAction = 1}, 46},
        {{.action = Attacking, .frame = 3, .sex = 1, .essen_flag = 16, .m_lSubAttackAction = 6}, 39},
        {{.action = Attacking, .frame = 3, .essen_flag = 13}, 2},
        {{.action = Flinching, .sex = 1, .cls = 3, .essen_flag = 9}, 115},
        {{.action = Dying, .essen_flag = 17}, 138},
        // A bought avatar, and a character who looks like a monster but keeps the voice for dying.
        {{.action = Attacking, .frame = 3, .m_lSubAttackAction = 5, .alt_attack_mode = true}, Avatar + 2},
        {{.action = Dying, .alt_attack_mode = true}, Avatar + 3},
        {{.action = Flinching, .alt_attack_mode = true}, Avatar + 4},
        {{.action = Flinching, .monster = true}, Npc + 2},
        {{.action = Dying, .monster = true}, 138},
    };
    for (auto& [character, expected] : cases)
        EXPECT_EQ(Hear(character), expected) << "case " << &character - &cases[0].character;

    // These two are called directly, so neither an action nor a frame has to match.
    sounds.play_char_sound(Put(characters[0], {.sex = 1, .cls = 2, .essen_flag = 8}));
    EXPECT_EQ(Number(), 160);
    sounds.play_char_shout(Put(characters[0], {.essen_flag = 5}));
    EXPECT_EQ(Number(), 110);
}

TEST_F(CharacterSoundsTest, OnlyTheHerosOwnStepsAreHeard) {
    EXPECT_EQ(Hear({.action = Walking, .frame = 1}), -1);
    EXPECT_EQ(HearHero({.action = Walking, .frame = 1}), 0);
    // A step belongs to certain frames of the walk; frame 1 has one, frame 2 hasn't.
    EXPECT_EQ(HearHero({.action = Walking, .frame = 2}), -1);
    EXPECT_EQ(HearHero({.action = Running, .frame = 3, .essen_flag = 2}), 18);
    EXPECT_EQ(HearHero({.action = Running, .frame = 5, .alt_attack_mode = true}), Avatar + 6);

    // These four calls are one sequence: the dash starts with 188, rushing on stays silent, and
    // the first standing moment ends it with 189. Standing on adds nothing.
    EXPECT_EQ(HearHero({.action = Dashing}), 188);
    EXPECT_EQ(HearHero({.action = Rushing}), -1);
    EXPECT_EQ(HearHero({.action = Standing}), 189);
    EXPECT_EQ(HearHero({.action = Standing}), -1);

    auto both = [](int one, int other) { return Object + one + Object + other + 1; };
    // Objects 5 to 16 mark the ends of the audible range, while 4 and 17 beside them are silent.
    // Some play two sounds at once, for which both gives the sum that Number measures.
    for (auto [object, expected] :
         {std::pair{4, -1}, {5, both(4, 5)}, {10, both(1, 2)}, {16, Object + 7}, {17, -1}}) {
        sounds.SetWorkedObject(0x10000000u + static_cast<std::uint32_t>(object));
        EXPECT_EQ(HearHero({.action = Working}), expected) << object;
    }
}

TEST_F(CharacterSoundsTest, AreHeardOnceAMoment) {
    Acting wolf{.id = 0x80000001, .action = Attacking, .frame = 3};
    auto hear = [&](Milliseconds later) {
        Pass(later);
        sounds.play_char_action_sounds(Put(characters[0], wolf));
        return Number();
    };
    EXPECT_EQ(hear(0), Npc);
    EXPECT_EQ(hear(399), -1);
    // The silent try at 399 ms didn't start the wait anew, so one more millisecond completes the
    // 400.
    EXPECT_EQ(hear(1), Npc);

    // The hit's picture is shown for many frames, but its sound plays once.
    wolf.action = Flinching;
    wolf.frame = 0;
    // A flinch doesn't wait for the 400 ms after the attack. It is heard on entering frame 0, so
    // leaving that frame and coming back counts as a new hit.
    EXPECT_EQ(hear(16), Npc + 2);
    EXPECT_EQ(hear(16), -1);
    wolf.frame = 1;
    EXPECT_EQ(hear(16), -1);
    wolf.frame = 0;
    EXPECT_EQ(hear(16), Npc + 2);

    for (Point outside : {Point{1200, 240}, {-400, 240}, {400, 720}, {400, -240}}) {
        // Changes the action each time; otherwise the silence could come from repetition and would
        // prove nothing about the place. The points lie 800 to the side of the usual place or 480
        // above and below it.
        wolf.action = wolf.action == Flinching ? Dying : Flinching;
        wolf.at = outside;
        EXPECT_EQ(hear(16), -1) << outside.x;
    }
}

} // namespace
