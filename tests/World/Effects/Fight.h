/*
 * Gives the effect tests a small world that needs no game files. The constructor writes a sound
 * list, one tone and three effect files into a temporary folder, and only then loads them. After
 * that a test starts effects on the two characters or lets the server speak, calls Play to move
 * clock and effects together, and asks Playing what is left.
 */
#pragma once
#include "Support/Format.h"
#include "TestWorld/ServerDouble.h"
#include "TestWorld/SoundTest.h"
#include "World/Effects/EffectOrders.h"

// A file of effects in the newer format, with this many pictures each.
inline ByteWriter Pictures(int effects, int frames) {
    ByteWriter out;
    out.u8(0xFA).zeros(32).i32(effects);
    for (int effect = 0; effect < effects; ++effect) {
        // The first byte is the interval of 80 ms. The number of pictures has to fit into one
        // byte, so 255 is the most.
        out.u8(80).u8(static_cast<std::uint64_t>(frames)).shortText("name");
        for (int frame = 0; frame < frames; ++frame) out.u8(2).u16(1).u16(1).u32(1).u32(0x102030FF);
    }
    return out;
}

// Two characters, with only one sound playing at a time.
struct Fight : SoundTest {
    ServerDouble server;
    GameData data;
    TextDeal texts;
    ImageSource pictures{files.folder, PixelDepth::Rgb888};
    SpriteSets sprites{pictures, 0};
    C_Sound sound{device.get(), files.folder, frame, random, option, switches};
    World world{{pictures, data, sprites, sound, frame, random, files.log, texts}};
    EffectOrders orders{world, server.net};
    // Members are built in the order of their declaration, and these two call Enter, so they have
    // to stay below the world.
    char_type& mei = Enter(7, {100, 300});
    char_type& wolf = Enter(8, {700, 350});

    explicit Fight(int audible = -1) {
        Pass(1000);
        ByteWriter list;
        list.zeros(33).i32(330);
        // One number at most gets the tone; the others name a file that isn't written here. The
        // default of -1 matches no number.
        for (int effect = 0; effect < 330; ++effect)
            list.i32(1).shortText(files.folder.Unmask(effect == audible ? "hit.dat" : "none.dat"));
        files.Write("data\\ext\\SoundLoadingList.dat", list);
        files.Write("hit.dat", EncodeSound(Tone(1000)));
        sound.LoadSounds();
        for (int group : {4, 6, 7})
            files.Write(Sprintf("data\\ext\\martial_0%d.dat", group), Pictures(200, 4));
        world.effects.create_effect(pictures);
    }
    // Test classes must define this before they can be built. Being empty, it lets a TEST create a
    // Fight as a plain variable.
    void TestBody() override {}

    char_type& Enter(std::uint32_t id, Point at) {
        char_type& character = *world.characters.Enter(id);
        world.characters.PlaceOnScreen(character, at);
        return character;
    }
    void Play(int ms) {
        // Effects move after every 20 ms, as in a running game, and not in one leap. Times are
        // rounded up to whole steps: 50 becomes 60, and 0 does nothing.
        for (; ms > 0; ms -= 20) {
            Pass(20);
            world.effects.Move();
        }
    }
    std::vector<int> Playing() {
        std::vector<int> numbers;
        // Entries with the number 0 are left out, as they stand for no effect.
        for (const auto& effect : world.effects.all())
            if (effect.effect != 0) numbers.push_back(effect.effect);
        return numbers;
    }
};
