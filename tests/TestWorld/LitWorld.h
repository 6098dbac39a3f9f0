/*
 * Adds moving effects, weather and their painters to a filled world. `Frame` first moves
 * characters, effects and sky, then rebuilds the draw list, draws the world and runs the screen
 * effects over the finished picture. The painters share `places` with `Draw`.
 */
#pragma once
// FilledWorld with effects and weather.
//
//     LitWorld village{0};
//     village.world.effects.spawn_effect({.effect = 54, .on = somebody});
//     village.Pass(200);
//     village.Frame();

#include "TestWorld/FilledWorld.h"
#include "World/Effects/EffectPainter.h"
#include "World/OtherCharacters.h"
#include "World/Sky/SkyPainter.h"

struct LitWorld : FilledWorld {
    explicit LitWorld(int zone, int cores = 4) : FilledWorld{zone, cores} {
        option.WeatherEffect = option.FogEffect = true;
        // The body runs after all members are built, so `lights` is ready here.
        world.effects.create_effect(lights);
    }

    // Moves all characters and draws the world.
    void Frame() {
        others.update_other_chars();
        world.effects.Move();
        sky.Move();
        build_draw_list(list, world);
        Draw();
        places.draw.Run(DrawPlace::ScreenEffects, RenderTarget{picture});
    }

    // Members are built in this order, and the later ones need the earlier: `lights` reads from
    // `drawn`, the textures come from `lights`, and the painters take the textures.
    DataFolder drawn{DrawnWorld(), 0, files.log, files.errors};
    ImageSource lights{drawn, PixelDepth::Rgb888};
    // A missing file makes `value` throw, so the test stops here and not while drawing.
    ImgProcess textures = load_data(lights, "data\\ext\\texture.dat").value();
    ImgProcess particles = load_data(lights, "data\\ext\\particle_sprite.dat").value();
    OtherCharacters others{world};
    Sky sky{world, option};
    SkyPainter skyPainter{world, sky, textures, places};
    EffectPainter effectPainter{world, textures, particles, places};
};
