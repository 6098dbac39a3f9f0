#pragma once
// A hero under whose feet, over whose head and on whose map anything at all may happen, whatever the server and
// the files say.
//
//     SkyNoise noise;
//     noise.Hear(bytes); // ends the program where it would harm the client
//
// The first byte picks a file that the rest becomes, or packets: see PacketNoise.h.

#include "Play/Minimap/Minimap.h"
#include "TestScreen/HeroWorld.h"
#include "TestScreen/PacketNoise.h"
#include "World/Effects/EffectPainter.h"
#include "World/Sky/SkyPainter.h"

struct SkyNoise : HeroWorld {
    SkyNoise() : HeroWorld{0, {16, 40}} {
        option.WeatherEffect = option.FogEffect = true;
        inhabitants.weather.OnOrder = [this](int order) { sky.Obey(order); };
        Start();
        state.WorldReady = true;
        for (std::uint32_t id = 1; id < 4; ++id) world.characters.Enter(id)->motion.StandOn({16, 41});
    }

    void Hear(std::span<const std::byte> bytes) {
        if (bytes.empty()) return;
        constexpr std::string_view Files[] = {"data\\ext\\effect.dat", "data\\ext\\martial_04.dat",
                                              "data\\ext\\minimap_info.dat"};
        const auto kind = std::to_integer<std::size_t>(bytes[0]);
        bytes = bytes.subspan(1);
        if (kind < std::size(Files)) {
            files.Write(Files[kind], ByteWriter{}.bytes(bytes));
            places.loading.Run(kind == 2 ? LoadingPlace::GameInterface : LoadingPlace::Effects);
            for (const int effect : {50, 58, 93, 96, 256})
                world.effects.spawn_effect({.effect = effect, .on = world.hero()});
            world.effects.AddCharEffect(world.hero(), 1);
        } else {
            HearPackets(bytes);
        }
        if (!map.visible()) map.ToggleVisible();
        for (int i = 0; i < 3; ++i) {
            Frame(100);
            Render();
        }
        world.effects.Clear();
        server.Heard();
        server.log.lines.clear();
        files.log.lines.clear();
        files.errors.files.clear();
    }

    Minimap map{tools};

private:
    void HearPackets(std::span<const std::byte> bytes) {
        static constexpr NoisyPacket Packets[] = {{6, {0}},    {13, {1, 2, 3, 4}}, {123, {0, 1, 3, 4, 11}},
                                                  {85, {116}}, {213, {1, 3}},      {215, {1, 2, 7}},
                                                  {230, {0}}};
        SayNoise(server, Packets, bytes, [](auto, int) {});
    }

    Sky sky{world, option};
    SkyPainter skyPainter{world, sky, textures, places};
    EffectPainter effectPainter{world, textures, textures, places};
};
