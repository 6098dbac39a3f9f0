#pragma once
// A hero in the world, while the server sends random packets about effects, weather and the map, and files
// have random content.
//
//     SkyNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");
//
// If the first byte is the number of a file, the rest is that file's content.

#include "Minimap/Minimap.h"
#include "TestScreen/HeroWorld.h"
#include "TestScreen/PacketNoise.h"
#include "World/Effects/EffectPainter.h"
#include "World/Sky/SkyPainter.h"

struct SkyNoise : HeroWorld {
    static constexpr NoisyPacket Packets[] = {{6, {0}},    {13, {1, 2, 3, 4}}, {123, {0, 1, 3, 4, 11}},
                                              {85, {116}}, {213, {1, 3}},      {215, {1, 2, 7}},
                                              {230, {0}}};

    SkyNoise() : HeroWorld{0, {16, 40}} {
        option.WeatherEffect = option.FogEffect = true;
        Start();
        state.WorldReady = true;
        for (std::uint32_t id = 1; id < 4; ++id) world.characters.Enter(id)->motion.StandOn({16, 41});
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        constexpr std::string_view names[] = {"data\\ext\\effect.dat", "data\\ext\\martial_04.dat",
                                              "data\\ext\\minimap_info.dat"};
        const auto file = bytes.empty() ? std::size(names) : std::to_integer<std::size_t>(bytes[0]);
        if (file < std::size(names)) {
            files.Write(names[file], ByteWriter{}.bytes(bytes.subspan(1)));
            places.loading.Run(file == 2 ? LoadingPlace::GameInterface : LoadingPlace::Effects);
            for (const int effect : {50, 58, 93, 96, 256})
                world.effects.spawn_effect({.effect = effect, .on = world.hero()});
            world.effects.AddCharEffect(world.hero(), Gain::Mana);
        } else {
            SayNoise(*this, bytes, [](auto, int) {});
        }
        if (!map.visible()) map.ToggleVisible();
        for (int i = 0; i < 3; ++i) {
            Frame(100);
            Render();
        }
        const bool tooMany = world.effects.playing() > Effects::Most;
        world.effects.Clear();
        files.errors.files.clear();
        return tooMany ? "Too many effects" : "";
    }

    Minimap map{tools};

private:
    Sky sky{world, option};
    SkyPainter skyPainter{world, sky, textures, places};
    EffectPainter effectPainter{world, textures, textures, places};
};
